namespace Vellumbra.Items.Core;

/// <summary>The runes that stand in formations: slots 0 to 2 for the rows, 3 to 5 for the columns.</summary>
public sealed class RuneManager : Single<RuneManager>, IKeepsRecords
{
    private StateLootData? state;

    public event Action? RunesChanged;

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Runes;

    void IKeepsRecords.LoadRecords(LoadedGameData data) => SetState(data.LootData);

    public void SetState(StateLootData record)
    {
        state = record;
        RunesChanged?.Invoke();
    }

    /// <summary>The player's runes from the time before each formation had its own.</summary>
    public Dictionary<int, int> GetEquippedRunes() => state?.EquippedRunes ?? [];

    /// <summary>The runes with these ids, by slot; none where the player has no such rune any more.</summary>
    public Dictionary<int, OwnedItem?> GetRunes(string playerId, Dictionary<int, int>? runeIdBySlot) =>
        (runeIdBySlot ?? []).ToDictionary(slot => slot.Key, slot => ItemManager.Instance.GetItem(slot.Value, playerId));

    public static List<int> GetRunesUsedInAnyFormation() =>
        [.. (ServerManager.Instance.PlayerInfo.HeroFormations ?? []).Values.SelectMany(formation => formation.RuneIdByPosition?.Values.AsEnumerable() ?? []).Distinct()];
}
