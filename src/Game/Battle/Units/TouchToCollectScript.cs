/*
 * Pays out a chest and gives it back to the pool. LateFrame watches the held pointer and calls
 * DoCollect, which pays gold or, failing that, crystals through CollectCrystals and Pay.
 * CollectCrystals may replace the chest's own crystals with a larger or smaller ad reward, guarded
 * by a flag in PickUpsManager that the whole batch shares. The spawner has to fill in the amounts
 * before the chest is touched.
 */
namespace Vellumbra.Battle.Units;

/// <summary>A treasure chest on the battlefield, which pays when it is touched.</summary>
public sealed class TouchToCollectScript : Component
{
    private static readonly Colour GemTextColour = new(0.5f, 0.75f, 1);

    public Template? CollectPrefab { get; set; }

    public Template FloatingTextPrefab { get; set; }

    public Template CoinPrefab { get; set; }

    public Template GemPrefab { get; set; }

    public CurrencyType ResourceType { get; set; }

    public double GoldAmount { get; set; }

    /// <summary>A chest whose template says less than 1 never pays any.</summary>
    public int CrystalAmount { get; set; }

    public bool IsConsumed { get; private set; }

    /// <param name="auto">Collected at the end of the battle, not by a touch: an ad chest then pays without asking.</param>
    public void DoCollect(bool auto)
    {
        // LateFrame tests this flag, but DoCollect itself doesn't, so whoever calls it directly
        // must check first.
        IsConsumed = true;
        var place = Object.Position;
        // Gold goes before crystals, and a chest never pays both. With neither amount above 0 it
        // still opens, counts in the statistics and goes back to the pool.
        if (GoldAmount > 0)
        {
            SceneObjectUtils.SpawnCollectibles(Engine.Camera, place, CoinPrefab, CollectibleType.Gold, 10, 15);
            SceneObjectUtils.ShowGoldText(FloatingTextPrefab, place, GoldAmount);
            CurrencyManager.Instance.AddCurrency(CurrencyType.Gold, GoldAmount, countAsEarned: true);
        }
        else if (CrystalAmount > 0)
        {
            CollectCrystals(place, auto);
        }

        if (CollectPrefab != null)
        {
            var opened = SceneObjectUtils.Spawn(CollectPrefab, place);
            opened.Active = true;
            SceneObjectUtils.PlaySound(opened, SFXCollection.OneOf(SFXCollection.Instance.LootOpenClips));
        }

        GameStats.IncrementStatistic(PlayerStatistic.LootChestsCollected, 1);
        Engine.Pools.Return(Object);
    }

    /// <summary>
    /// Without this a chest reused from the pool would ignore every touch.
    /// </summary>
    protected override void Reset() => IsConsumed = false;

    /// <summary>Also a pointer that slides onto the chest collects it, but none that was pressed on a panel in front of it.</summary>
    protected override void LateFrame()
    {
        if (IsConsumed || !Engine.Input.IsHeld || Engine.Input.IsOnInterface || Engine.Input.Pointer is not { } pointer)
        {
            return;
        }

        if (Get<Collider>()!.Contains(Engine.Camera.ToField(pointer)))
        {
            DoCollect(false);
        }
    }

    private void CollectCrystals(Vector2 place, bool auto)
    {
        var balance = GameStats.Configuration;
        var batch = PickUpsManager.Instance;
        var isFree = auto || ItemManager.Instance.HasAdRemovalItem;
        // The ad reward needs the batch's flag, a way to grant it (free, or an ad at hand) and a
        // lucky draw: with a chance of 0.25 the draw must exceed 0.75. The draw comes last, so it
        // is made only when the rest holds.
        if (!batch.AdChestAvailable || !(isFree || Engine.One<AdManager>()?.HasBattleChestAd == true) || !(1 - balance.AdChestChance < Chance.Game.DoubleValue))
        {
            Pay(place, CrystalAmount, CrystalAmount, CrystalAmount);
            return;
        }

        // Cleared before the player answers, so declining uses up the batch's offer too, and then
        // neither these gems nor the chest's own crystals are paid.
        batch.AdChestAvailable = false;
        // The + 1 lets the maximum itself be drawn.
        var gems = Chance.Game.Range(balance.AdChestGemMin, balance.AdChestGemMax + 1);
        if (isFree)
        {
            Pay(place, gems, 5, 10);
            // A touch by an owner of the ad removal item counts as a viewed ad, automatic
            // collection doesn't.
            if (!auto)
            {
                GameStats.IncrementStatistic(PlayerStatistic.AdsViewed, 1);
            }

            return;
        }

        // The chest itself is gone by the time of the answer.
        YesNoDialog.Instance.Show(
            $"Do you want to watch a short ad to earn {gems} Gems?",
            () => AdManager.Instance.ShowBattleChestAd(() =>
            {
                GameStats.IncrementStatistic(PlayerStatistic.AdsViewed, 1);
                Pay(place, gems, 5, 10);
                Report("LootChest_AdPopup_Accept", gems);
            }),
            () => Report("LootChest_AdPopup_Decline", gems));
    }

    /// <summary>
    /// The last two numbers only bound how many gems fly: a reward of 40 with 5 and 10 still
    /// credits 40.
    /// </summary>
    private void Pay(Vector2 place, int gems, int fewestFlying, int mostFlying)
    {
        CurrencyManager.Instance.AddCurrency(CurrencyType.Crystal, gems, countAsEarned: true);
        SceneObjectUtils.SpawnCollectibles(Engine.Camera, place, GemPrefab, CollectibleType.Gem, fewestFlying, mostFlying);
        SceneObjectUtils.ShowFloatingNumber(FloatingTextPrefab, place, gems, GemTextColour);
    }

    private static void Report(string name, int gems) => AnalyticsEvents.CustomEvent(name, longs: new() { ["Gems"] = gems });
}
