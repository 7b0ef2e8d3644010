namespace Vellumbra.Unreached;

/// <summary>
/// Upgrades of the whole account, which the player buys from a shelf: the more he has of a kind, the dearer it becomes. Nothing in
/// the game has an effect by them yet, so no button leads here.
/// </summary>
public sealed class GlobalUpgradesManager : Single<GlobalUpgradesManager>
{
    private const int ShelfSize = 6;
    private const int BaseCost = 50;

    private static readonly Dictionary<GlobalUpgradeType, string> IconNames = new()
    {
        [GlobalUpgradeType.Health] = "Icon_heart",
        [GlobalUpgradeType.Damage] = "Icon_skull",
        [GlobalUpgradeType.GoldDropAmount] = "Icon_coin",
    };

    /// <summary>One of a kind at most.</summary>
    public List<GlobalUpgradeModelBase> GlobalUpgradesOwned { get; private set; } = [];

    /// <summary>In the order in which they are shown.</summary>
    public List<GlobalUpgradePurchaseModel> GlobalUpgradesForSale { get; private set; } = [];

    public void SetState(StateGlobalUpgradesData? record)
    {
        (GlobalUpgradesOwned, GlobalUpgradesForSale) = (record?.GlobalUpgradesOwned ?? [], record?.GlobalUpgradesForSale ?? []);
        while (GlobalUpgradesForSale.Count < ShelfSize)
        {
            GlobalUpgradesForSale.Add(GenerateUpgradeForSale());
        }
    }

    public void SaveState() => ServerManager.Instance.SaveGlobalUpgradesData(GlobalUpgradesOwned, GlobalUpgradesForSale);

    /// <summary>A share: 0.1 is ten per cent.</summary>
    public float GetUpgradePercentage(GlobalUpgradeType type) => Find(type)?.Percentage ?? 0;

    /// <summary>Pays for the offer and puts a new one in its place. False when the gems are too few.</summary>
    public bool TryBuy(GlobalUpgradePurchaseModel offer)
    {
        if (!CurrencyManager.Instance.TrySpend(CurrencyType.Crystal, double.Parse(offer.GemCost)))
        {
            return false;
        }

        if (Find(offer.Type) is { } owned)
        {
            owned.Percentage += offer.Percentage;
        }
        else
        {
            GlobalUpgradesOwned.Add(new() { Type = offer.Type, IconSpriteName = offer.IconSpriteName, Percentage = offer.Percentage });
        }

        GlobalUpgradesForSale.Remove(offer);
        GlobalUpgradesForSale.Add(GenerateUpgradeForSale());
        SaveState();
        return true;
    }

    private GlobalUpgradeModelBase? Find(GlobalUpgradeType type) => GlobalUpgradesOwned.Find(upgrade => upgrade.Type == type);

    private GlobalUpgradePurchaseModel GenerateUpgradeForSale()
    {
        var type = RandomGenerator.Random<GlobalUpgradeType>();
        var percentage = Chance.Game.Range(1, 11) / 10f;
        return new()
        {
            Type = type,
            IconSpriteName = IconNames[type],
            Percentage = percentage,
            GemCost = $"{MathF.Round(GetUpgradePercentage(type) * (percentage * BaseCost)) + BaseCost}",
        };
    }
}
