/*
 * Checks how CharacterAppearanceBuilder turns worn items into a look and a look into a body.
 * MergeEquippedItems lays the items over a basic look, Build and BuildUI make the body, and the
 * Figure below it tells what it wears, how tall it is and what it draws. A borrowed look is named
 * by the id of an item the player owns, so those tests first add one to the stock.
 */
using Vellumbra.Drawing;
using Vellumbra.Figures;

namespace Vellumbra.Tests.Factories;

public sealed class AppearanceTests : PlayerFixture
{
    private static readonly CharEquipment Look = new() { Weapons = ["sword"], WeaponType = "Melee1H", Shield = "kite", Armor = "farmer", Cape = "knight" };

    /// <summary>
    /// An empty hand keeps what the basic look holds. A two-handed axe drops the shield, and a
    /// weapon in the left hand alone pairs with the basic sword, with the right hand named first.
    /// </summary>
    [Theory]
    [InlineData("", "Melee1H", "kite", "sword")]
    [InlineData("RightHand:8001", "Melee2H", null, "axe")]
    [InlineData("RightHand:7001", "Melee1H", "kite", "notched")]
    [InlineData("RightHand:7001 LeftHand:7235", "MeleePaired", "kite", "notched,sword")]
    [InlineData("LeftHand:7001", "MeleePaired", "kite", "sword,notched")]
    public void What_the_hands_hold_decides_the_weapon(string worn, string type, string? shield, string weapons)
    {
        // "RightHand:7001 LeftHand:7235" becomes two slots with their item ids. An empty text
        // gives no entries at all, since empty parts are removed.
        var items = worn.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(one => one.Split(':'))
            .ToDictionary(one => Enum.Parse<EquipmentSlot>(one[0]), one => new OwnedItem { ItemId = int.Parse(one[1]) });
        var merged = CharacterAppearanceBuilder.MergeEquippedItems(items, Look);
        Assert.Equal((type, shield, weapons, "farmer"), (merged.WeaponType, merged.Shield, string.Join(",", merged.Weapons!), merged.Armor));
        // The basic look is shared by the tests, so merging must leave it unchanged.
        Assert.Equal(["sword"], Look.Weapons!);
    }

    [Fact]
    public void An_item_may_wear_the_look_of_another()
    {
        Items.AddItem(3401, 1, notify: false);
        // The new item is the last in the list. Its own Id is what a transmog refers to, not the
        // 3401 of its kind.
        var plate = Items.PlayerItems[^1];
        var tunic = new OwnedItem { ItemId = 3001, TransmogItemId = plate.Id };
        Assert.Equal("knight", CharacterAppearanceBuilder.GetItemLookSpriteName(tunic));
        // Zero means that no look is borrowed, and the tunic shows its own again.
        tunic.TransmogItemId = 0;
        Assert.Equal("farmer", CharacterAppearanceBuilder.GetItemLookSpriteName(tunic));
    }

    [Theory]
    [InlineData(105102, 105103, "plain-cloak", 105103)]
    [InlineData(105101, 105103, "plain-cloak", 105103)]
    [InlineData(105102, 105401, "royal-cloak", null)]
    public void A_cloak_that_wears_the_look_of_another_has_its_colour(int cloak, int look, string cape, int? coloured)
    {
        Items.AddItem(look, 1, notify: false);
        var worn = new OwnedItem { ItemId = cloak, TransmogItemId = Items.PlayerItems[^1].Id };
        var merged = CharacterAppearanceBuilder.MergeEquippedItems(new Dictionary<EquipmentSlot, OwnedItem> { [EquipmentSlot.Back] = worn }, Look);
        // The colour comes from the item whose look is worn, not from the cloak itself. The royal
        // cloak gives none, so the expected colour is null.
        Assert.Equal((cape, coloured is { } id ? ((EquipmentItem)Items.ItemIndex[id]).Colour : null), (merged.Cape, merged.CapeColour));
    }

    [Fact]
    public void Nothing_of_the_former_wearer_stays_on_a_body()
    {
        var template = Game.Templates.Find("Hero");
        var body = new CharBodyParts { Head = "human", Hair = "short", Body = "human", Eyes = "eyes-round" };
        var knight = CharacterAppearanceBuilder.Build(template, body, new() { Helmet = "knight[FullHair]", Cape = "knight", Armor = "knight", Boots = "farmer" }, "Default");
        var figure = knight.GetBelow<Figure>(true)!;
        Assert.Equal(
            ("hero_equipment/knight.armor/Torso", "hero_equipment/farmer.armor/Leg", "hero_equipment/knight.cape"),
            (figure.WornIn("Armor/Torso")?.Name, figure.WornIn("Armor/Leg")?.Name, figure.WornIn("Cape")?.Name));

        Game.Pools.Return(knight);
        var farmer = CharacterAppearanceBuilder.Build(template, body, new() { Helmet = "knight[FullHair]", Cape = "knight" }, null, "Default", hideHelmet: true, hideBack: true);
        // The pool must hand out the same body, or the test would prove nothing about leftovers.
        // It also keeps the figure found above valid.
        Assert.Same(knight, farmer);
        // The new look has no armour, and helmet and cape are hidden, so all three places must
        // have been cleared.
        Assert.Equal((null, null, null), (figure.WornIn("Armor/Torso"), figure.WornIn("Helmet"), figure.WornIn("Cape")));
    }

    [Fact]
    public void No_hair_rises_above_a_helmet()
    {
        float Height(string? hair) => CharacterAppearanceBuilder
            .BuildUI(new() { Head = "human", Hair = hair, Body = "human" }, new() { Helmet = "guard[FullHair]" }, 0)
            .GetBelow<Figure>(true)!.Height;
        // Without hair the height is that of the helmet on the head, and each hairstyle must fit
        // below it.
        var helmet = Height(null);
        Assert.All(PrefabFactory.Instance.HeroHairSpriteNames, hair => Assert.Equal(helmet, Height(hair)));
    }

    [Fact]
    public void A_skull_gets_no_human_face()
    {
        var skeleton = CharacterAppearanceBuilder.BuildUI(new() { Head = "skeleton", Eyes = "skeleton", Body = "skeleton" }, new(), 0).GetBelow<Figure>(true)!;
        // Counts the draw commands for one expression; a human face laid over the skull would
        // change the number.
        int PicturesOf(string expression)
        {
            var list = new DrawList();
            skeleton.Expression = expression;
            skeleton.Draw(list);
            return list.Commands.Length;
        }

        var all = PicturesOf(Figure.DefaultExpression);
        Assert.All(["Stunned", "Angry", "Dead"], expression => Assert.Equal(all, PicturesOf(expression)));
    }
}
