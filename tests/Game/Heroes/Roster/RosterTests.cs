/*
 * Tests the roster's model without touching a screen: the heroes, their gear and the formations
 * they stand in. A test changes state through the fixture's Heroes, Items and FirstHero, then
 * reads it back from Player.HeroFormations, from Heroes.GetFormation or from
 * FormationManager.Instance, which answers for the formation now in force. Restart loads the game
 * again, so what is asserted after it must have been stored. A formation maps positions 0 to 8,
 * three by three, to hero ids; the first hero has id 0.
 */
namespace Vellumbra.Tests.Heroes.Roster;

public class RosterTests : PlayerFixture
{
    [Fact]
    public void The_first_hero_stands_in_the_middle_also_after_a_restart()
    {
        // The asserts run once on a new game and once after Restart, so a default formation that
        // was made but not stored, or made twice, would fail in the second pass.
        for (var start = 0; start < 2; start++)
        {
            var formation = Player.HeroFormations![FormationKey.PVE_1];
            // Position 4 is the middle of the nine places, and 0 is the hero's id, not a count.
            Assert.Equal([KeyValuePair.Create(4, 0)], formation.HeroIdByPosition);
            Assert.Equal([0], formation.HeroIdsOfActiveSpells);
            Assert.Equal([4], FormationManager.Instance.GetActiveFormationHeroes(true).Keys);
            Restart();
        }
    }

    [Fact]
    public void A_stored_formation_is_left_as_it_is()
    {
        // Hero 0 stands at 1 instead of the default 4, and hero 55 is an id that the roster does
        // not have.
        OfflineGame.LogIn(new()
        {
            PlayerInfo = new()
            {
                PlayerId = "me",
                HeroFormations = new() { [FormationKey.PVE_1] = new() { HeroIdByPosition = new() { [1] = 0, [2] = 55 }, HeroIdsOfActiveSpells = [55] } },
            },
        });

        // Hero 0 stays at 1 and is not moved to the middle, but the entry of the unknown hero 55
        // is gone, both from the places and from the active spells.
        Assert.Equal([KeyValuePair.Create(1, 0)], Player.HeroFormations![FormationKey.PVE_1].HeroIdByPosition);
        Assert.Empty(Player.HeroFormations[FormationKey.PVE_1].HeroIdsOfActiveSpells);
    }

    [Fact]
    public void Heroes_items_and_formations_come_back_as_they_were()
    {
        var sword = Wear(FirstHero, EquipmentSlot.RightHand, 7001);
        FirstHero.AddLevels(11);
        Hire("Archer");
        Items.AddItem(ItemHelper.SCROLL_ITEM_ID, 2.5, notify: false);
        // Saved with save: true because it has to outlive the restart. Hero 1 is the archer hired
        // above.
        Heroes.SaveFormation(FormationKey.PVE_2, new() { HeroIdByPosition = new() { [0] = 1, [4] = 0 }, RuneIdByPosition = [] }, save: true);
        // PVE_1 names the kind of battle here and PVE_2 the formation chosen for it, so the choice
        // has to survive along with the formation itself.
        Heroes.SetActiveFormationKey(FormationKey.PVE_1, FormationKey.PVE_2);
        // The numbers have to include the sword, the levels and the new place before they are
        // noted down for comparison.
        FirstHero.Refresh();
        // ToList takes the values now. A lazy query would be read only in the assert, after the
        // restart, and would no longer hold the earlier state.
        var before = Heroes.Heroes.Select(hero => (hero.Id, hero.Name, hero.Level, hero.PowerRating)).ToList();
        Restart();

        Assert.Equal(before, Heroes.Heroes.Select(hero => (hero.Id, hero.Name, hero.Level, hero.PowerRating)));
        Assert.Equal(sword.Id, FirstHero.EquippedItems[EquipmentSlot.RightHand].Id);
        Assert.Equal(2.5, Items.GetItemCount(ItemHelper.SCROLL_ITEM_ID));
        // Keys 0 and 4 belong to PVE_2; the default PVE_1 would give 4 alone.
        Assert.Equal([0, 4], FormationManager.Instance.GetActiveFormationHeroes(false).Keys);
    }

    /// <summary>Battle heroes are built from what the heroes are now, not from the last save.</summary>
    [Fact]
    public void The_next_battle_knows_every_change()
    {
        FirstHero.ChangeJob(FindJob("Woodcutter"));
        FirstHero.AddLevels(9);
        var axe = Wear(FirstHero, EquipmentSlot.RightHand, 8001);
        // Activating comes after the changes, with no save between them, so the fighter can only
        // know the job, levels and axe from the live hero.
        FormationManager.Instance.ActivateFormation(FormationKey.PVE_1);

        var fighter = FormationManager.Instance.GetActiveFormationHeroes(true)[4];
        // Level 10 is the starting level 1 and the 9 added.
        Assert.Equal(("Woodcutter", 10, axe), (fighter.ActiveJob.Job.Name, fighter.Level, fighter.EquippedItems[EquipmentSlot.RightHand]));
        Assert.Equal(FirstHero.Health, fighter.Health);
    }

    [Fact]
    public void What_an_editor_moves_is_stored_only_when_saved()
    {
        var edited = new HeroFormation { HeroIdByPosition = new() { [4] = 0 }, RuneIdByPosition = [] };
        Heroes.SaveFormation(FormationKey.PVE_1, edited, save: false);
        // The edit is made after the call, on the very object that was passed in. The formation in
        // force follows it, so the hero stands at 8 at once, while GetFormation still answers 4
        // because it does not share this object's places.
        edited.HeroIdByPosition.Remove(4);
        edited.HeroIdByPosition[8] = 0;

        Assert.Equal(8, FormationManager.Instance.GetFormationPosition(FirstHero));
        Assert.Equal([4], Heroes.GetFormation(FormationKey.PVE_1).HeroIdByPosition.Keys);
    }

    [Fact]
    public void A_formation_never_made_is_a_copy_of_the_first()
    {
        // Seven places, 0 to 6, each holding the hero id equal to its position.
        Heroes.GetFormation(FormationKey.PVE_1).HeroIdByPosition = Enumerable.Range(0, 7).ToDictionary(position => position);
        // Asking for a formation that does not exist yet makes it from PVE_1. Removing one place
        // leaves 6 there and 7 in PVE_1, which shows that the dictionary is not shared.
        Heroes.GetFormation(FormationKey.CLASSIC_PVP_2).HeroIdByPosition.Remove(0);

        Assert.Equal(7, Heroes.GetFormation(FormationKey.PVE_1).HeroIdByPosition.Count);
        Assert.Equal(6, Heroes.GetFormation(FormationKey.CLASSIC_PVP_2).HeroIdByPosition.Count);
        // The five against five formation takes over just 5 of the 7 places.
        Assert.Equal(5, Heroes.GetFormation(FormationKey.ELO_5V5_PVP_DEFENCE).HeroIdByPosition.Count);
    }

    [Fact]
    public void A_hero_who_leaves_leaves_all_formations_and_their_spells()
    {
        var other = Hire("Archer");
        // One object is saved under two keys, so the removal below has to clean both formations,
        // in their places and in their spells.
        HeroFormation both = new() { HeroIdByPosition = new() { [0] = 0, [1] = other.Id }, RuneIdByPosition = [], HeroIdsOfActiveSpells = [other.Id, 0] };
        Heroes.SaveFormation(FormationKey.PVE_2, both, save: false);
        Heroes.SaveFormation(FormationKey.PVE_3, both, save: false);
        Assert.Equal([FormationKey.PVE_2, FormationKey.PVE_3], FormationManager.GetFormationsWithHero(other.Id));

        FormationManager.Instance.RemoveHeroFromAllFormations(other.Id);
        Assert.Empty(FormationManager.GetFormationsWithHero(other.Id));
        Assert.Equal([0], Player.HeroFormations![FormationKey.PVE_3].HeroIdsOfActiveSpells);
        // Position 0, not the default 4, shows that saving had made one of these formations the
        // active one.
        Assert.Equal([0], FormationManager.Instance.GetActiveFormationHeroes(false).Keys);
    }

    /// <summary>Runes of the row and the column, and orbs of the whole party, count in the hero's numbers.</summary>
    [Fact]
    public void The_place_in_the_formation_counts()
    {
        var alone = FirstHero.Damage;
        Items.AddItem(700004, 1, 200, notify: false);
        // The item added last stands at the end of the list. Formations refer to runes by this
        // item id, not by the id of their definition.
        var rune = Items.PlayerItems[^1].Id;
        // The hero at 4 stands in the second row and the second column, so slots 1 and 4 reach him
        // while 0 and 3 serve other lines.
        foreach (var (slot, counts) in new[] { (0, false), (1, true), (3, false), (4, true) })
        {
            Heroes.SaveFormation(FormationKey.PVE_1, new() { HeroIdByPosition = new() { [4] = 0 }, RuneIdByPosition = new() { [slot] = rune } }, save: false);
            // The hero's numbers are worked out anew here; without it Damage could still be that
            // of the previous slot.
            FirstHero.RecalculateStats();
            Assert.Equal(counts, FirstHero.Damage > alone);
        }
    }

    /// <summary>An orb of the party reaches everybody, one of the row behind only those who stand there. Only the job that is followed has its orbs.</summary>
    [Fact]
    public void Orbs_reach_the_others_in_the_formation()
    {
        // The known definitions are passed along with the two new orbs, so that the heroes' other
        // items can still be looked up. Ids 11 and 12 are the player's own pieces, and these go
        // into the orb slots below.
        Items.SetState(
            [
                .. Items.ItemIndex.Values,
                new PartyStatMultiplierOrb { Id = 2_000_001, StatMultipliers = new() { [StatType.Health] = 0.5 } },
                new FormationStatMultiplierOrb { Id = 2_000_002, FormationPositionOffset = FormationPositionOffset.RowBehind, StatMultipliers = new() { [StatType.Health] = 1 } },
            ],
            [new() { Id = 11, ItemId = 2_000_001 }, new() { Id = 12, ItemId = 2_000_002 }],
            null);
        var (holder, behind, far) = (FirstHero, Hire("Archer"), Hire("Mage"));
        // The hero at 3 stands in the row behind position 1, the one at 8 does not.
        Heroes.SaveFormation(FormationKey.PVE_1, new() { HeroIdByPosition = new() { [1] = holder.Id, [3] = behind.Id, [8] = far.Id }, RuneIdByPosition = [] }, save: false);
        var before = Healths();
        (holder.ActiveJob.MasteryOrbs[0], holder.ActiveJob.MasteryOrbs[1]) = (11, 12);
        // The bonuses add up: 1 + 0.5 for the whole party gives 1.5, and the hero behind has 1 +
        // 0.5 + 1 = 2.5, not 1.5 times 2.
        Assert.Equal([1.5, 2.5, 1.5], Grown());

        // The orbs stay with the job he leaves, so the others fall back to 1. The holder is
        // skipped because the new job changes his own health.
        holder.ChangeJob(FindJob("Woodcutter"));
        Assert.Equal([1, 1], Grown().Skip(1));

        List<double> Healths()
        {
            // Orbs work across heroes, so the whole formation is refreshed before the healths are
            // read.
            FormationManager.Instance.RefreshActiveFormation();
            return [.. FormationManager.Instance.GetActiveFormationHeroes(false).Values.Select(hero => hero.Health)];
        }

        IEnumerable<double> Grown() => Healths().Zip(before, (now, then) => Math.Round(now / then, 1));
    }

    [Fact]
    public void The_players_power_is_that_of_a_full_formation()
    {
        Hire("Archer");
        Hire("Mage").AddLevels(20);
        Heroes.Heroes.ForEach(hero => hero.Refresh());
        // At this captain level a full formation has room for one hero, so the strongest counts
        // alone, even though the mage was not put into the formation.
        Assert.Equal(Heroes.Heroes.Max(hero => hero.PowerRating), Heroes.GetPlayerPowerIncludingInactive(false));
        Assert.Equal("Mage", Heroes.GetAvatarHero().ActiveJob.Job.Name);

        // Level 40 gives room for at least three, and the power becomes the sum of the roster.
        Player.CaptainLevel = 40;
        Assert.Equal(Heroes.Heroes.Sum(hero => hero.PowerRating), Heroes.GetPlayerPowerIncludingInactive(false));
    }
}
