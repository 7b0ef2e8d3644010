namespace Vellumbra.Items.Core;

/// <summary>For developers who need something in the bag, whatever it is.</summary>
public partial class ItemManager
{
    /// <summary>One of every item of this kind and rarity.</summary>
    public void AddAllEquipmentItemsTest<T>(Rarity rarity) where T : ItemBase
    {
        foreach (var item in ItemIndex.Values.OfType<T>().Where(item => item.Rarity == rarity))
        {
            AddItem(item.Id, 1, notify: false);
        }

        NotifyItemsChanged();
    }

    public void AddRandomAccessoryTest() => AddRandom<EquipmentItem>(item => item.EquipmentType == EquipmentType.Accessory);

    public void AddRandomNeckTest() => AddRandom<EquipmentItem>(item => item.EquipmentType == EquipmentType.Neck);

    public void AddRandomLootBoxItemTest() => AddRandom<RandomLootBoxItem>();

    public void AddRandomBuffItemTest() => AddRandom<BuffItem>();

    /// <summary>A piece of equipment and a rune.</summary>
    public void AddRandomEquipmentTest()
    {
        AddRandom<EquipmentItem>();
        AddRandom<RuneItem>();
    }

    public void AddRandomOrbTest() => AddRandom<MasteryOrbBase>();

    private void AddRandom<T>(Func<T, bool>? isWanted = null) where T : ItemBase =>
        AddItem(RandomGenerator.Random(ItemIndex.Values.OfType<T>().Where(isWanted ?? (_ => true))).Id, 1);
}
