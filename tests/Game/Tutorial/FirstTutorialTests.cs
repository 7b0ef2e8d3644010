/*
 * Plays the opening tutorials in one run, with defeats, wins and a restart between them. Follow
 * returns the names of what was tapped, in order, so each comparison pins a whole route, and an
 * empty list means that the player is left to himself.
 */
namespace Vellumbra.Tests.Tutorial;

/// <summary>A new player who reads what he is told and taps what he is shown.</summary>
public class FirstTutorialTests : TutorialFixture
{
    private static readonly string[] IntoBattle = ["HexTile", "StageEnterButton", "BattleSetupToBattleButton"];

    [Fact]
    public void A_new_player_is_led_through_his_first_zones_past_defeats_and_a_restart()
    {
        Begin();
        Assert.Equal(["ZoneEnterButton", .. IntoBattle], Follow());
        End(win: false);
        Tap("Return to Map");
        Assert.Empty(Follow());

        Begin();
        // The defeat has completed nothing, so the route starts again from the zone button.
        Assert.Equal(["ZoneEnterButton", .. IntoBattle], Follow());
        End(win: true);
        Tap("Return to Map");
        Assert.Equal(IntoBattle, Follow());
        End(win: false);
        Tap("Return to Map");
        Assert.Empty(Follow());
        // After the second defeat nobody points the way any more, so the test finds its own way
        // back into battle.
        Tap("StageEnterButton");
        Tap("To Battle");
        End(win: true);

        CurrencyManager.Instance.AddGold(20);
        Assert.Equal(
            ["StageCompleteNextZoneButton", "HeroesButton", "CharLevelUpButton", "HeroEquipButton", "HeroEquipRightHandButton", "ItemDisplayBox", "EquipItemSelectButton", .. Learning],
            Follow());
        Assert.Equal((2, 7235), (FirstHero.Level, FirstHero.EquippedItems[EquipmentSlot.RightHand].ItemId));

        Tap("Map");
        Assert.Equal(["LootBagButton", "LootBagPotionsButton", "ItemDisplayBox", "ItemUseButton"], Follow());
        Assert.Equal([0, 1, 7, 12], Player.CompletedTutorialIds);
        // The last tap used a potion: the zone now has its GameSpeed bonus, and nine of the item
        // are left.
        Assert.Equal((BonusType.GameSpeed, 9), (Assert.Single(Stages.CurrentZoneProgress!.BonusEffects).BonusType, Items.GetItemCount(500000)));
    }
}
