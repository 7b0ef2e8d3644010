namespace Vellumbra.Unreached;

/// <summary>
/// Mines that pay gold at the end of each of their cycles, more with each level. They end with the game, and with them all that was
/// paid for them, so no button leads here.
/// </summary>
public sealed class FactoryManager : Single<FactoryManager>
{
    private const float Step = 0.1f;

    private static readonly string[] Names =
    [
        "Begging for Scrap Metal", "Scrap Metal Recycler", "Scrap Metal Dealer",
        "Shanty Tin Mine", "Small Tin Mine", "Productive Tin Mine", "Ludicrous Tin Mine",
        "Shanty Silver Mine", "Small Silver Mine", "Productive Silver Mine", "Ludicrous Silver Mine",
        "Shanty Gold Mine", "Small Gold Mine", "Productive Gold Mine", "Ludicrous Gold Mine",
        "Shanty Platinum Mine", "Small Platinum Mine", "Productive Platinum Mine", "Ludicrous Platinum Mine",
        "Shanty Diamondium Mine", "Small Diamondium Mine", "Productive Diamondium Mine", "Ludicrous Diamondium Mine",
    ];

    /// <summary>Each takes longer, pays more and costs more than the one before.</summary>
    public List<FactoryBuilding> Factories { get; } =
    [
        .. Names.Select((name, id) => new FactoryBuilding
        {
            Id = id,
            Name = name,
            CycleSeconds = (id + 1) * (id + 1),
            AmountPerLevel = (id + 1) * (id + 1) * (id + 1),
            CostPerLevel = (id + 1) * (id + 1) * (id + 1),
            UnlockCost = (id * id * 100) + 1,
            Level = 1,
        }),
    ];

    /// <summary>Unlocks the factory or raises its level. False when the gold is too little.</summary>
    public bool UpgradeFactory(FactoryBuilding factory)
    {
        if (!CurrencyManager.Instance.TrySpend(CurrencyType.Gold, factory.IsUnlocked ? factory.UpgradeCost : factory.UnlockCost))
        {
            return false;
        }

        if (factory.IsUnlocked)
        {
            factory.Level++;
        }
        else
        {
            if (!Factories.Exists(one => one.IsUnlocked))
            {
                StartRoutine(nameof(ProduceGold), ProduceGold());
            }

            factory.IsUnlocked = true;
        }

        return true;
    }

    private IEnumerator<Wait> ProduceGold()
    {
        while (true)
        {
            yield return Wait.Seconds(Step);
            foreach (var factory in Factories.Where(factory => factory.IsUnlocked))
            {
                factory.Elapsed += Step;
                if (factory.Elapsed >= factory.CycleSeconds)
                {
                    CurrencyManager.Instance.AddGold(factory.Reward);
                    factory.Elapsed = 0;
                }
            }
        }
    }
}
