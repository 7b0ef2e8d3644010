/*
 * Checks the text that describes an item, with its colours, order and number format, for
 * definitions made up in the tests.
 */
using static ZorvaneServer.Model.Model.Item.ItemProperties;

namespace Vellumbra.Tests.Items.Equipment;

public class ItemTextTests : PlayerFixture
{
    /// <summary>
    /// Amounts of zero, below zero or as small as 0.001 get no line, and the order in Properties is
    /// not the order of the text.
    /// </summary>
    [Fact]
    public void An_item_is_described_at_its_level_in_a_fixed_order() => Assert.Equal(
        "[FF5F00]Fire[-]\n1,200 Health\n[00FF00]+6.00% Armor[-]\n[00FF00]+1.50% Ice Resist[-]\n[00FF00]+3.00% Stun Resist[-]",
        Describe(new EquipmentItem
        {
            ElementType = ElementType.Fire,
            Properties = new()
            {
                [STUN_RESIST_ABS] = 1,
                [RESIST_ICE_ABS] = 0.5,
                [RESIST_ARCANE_ABS] = 0.001,
                [STATBONUS_VAMP_ABS] = -1,
                [STATBONUS_ARMOR_REL] = 0.5,
                [STATBONUS_HEALTH_ABS] = 600,
                [STATBONUS_DAMAGE_ABS] = 0,
            },
        }));

    [Theory]
    [InlineData(0, "")]
    [InlineData(1, "\n[00FF00]+12.00% Damage[-]")]
    public void Runes_have_no_element(double damage, string text) =>
        Assert.Equal(text, Describe(new RuneItem { Properties = new() { [STATBONUS_DAMAGE_REL] = damage } }));

    /// <summary>
    /// SetState puts this definition into the item index, so that the description can look it up.
    /// Level 30 and upgrade 10 raise the raw amounts, such as 600 health to 1,200.
    /// </summary>
    private static string Describe(ItemBase definition)
    {
        Items.SetState([definition], [], []);
        return ItemHelper.GetItemDescription(ItemHelper.CreateOwnedItem(definition, 30, 10), withElement: true);
    }
}
