/*
 * Fills the reward part of the popup: boxes for items and blueprints, gains per hour that count
 * up, and the rating of a ranked fight. ShowRewards reads the result, decides which containers are
 * seen and starts two tweens, which write GoldPerHour and ExpPerHour and through them the labels.
 * SpawnBoostPickups comes later, when Leave is about to close the popup, and goes by the rows that
 * are active then.
 */
namespace Vellumbra.Levels;

public sealed partial class StageCompletePopup
{
    private const float CountUpSeconds = 2;
    private const float CountUpDelay = 0.5f;

    /// <summary>So many rewards find room in a line of large boxes.</summary>
    private const int MostLargeBoxes = 6;

    private double goldPerHour;
    private double expPerHour;

    /// <summary>Rewards, as far as there are any.</summary>
    public SceneObject LootObject { get; set; }

    public ItemDisplayGridScript RewardItemGrid { get; set; }

    public Template RewardBoxPrefab { get; set; }

    public Template SmallRewardBoxPrefab { get; set; }

    public SceneObject OfflineLootContainer { get; set; }

    public SceneObject OfflineGoldBoostObject { get; set; }

    public SceneObject OfflineExpBoostObject { get; set; }

    public Label GoldAmount { get; set; }

    public Label ExpAmount { get; set; }

    /// <summary>A league's result shows the rating in place of the gains.</summary>
    public SceneObject ELOContainer { get; set; }

    /// <summary>What the fight has changed of the rating.</summary>
    public Label RatingLabel { get; set; }

    /// <summary>The rating after the fight.</summary>
    public Label RankLabel { get; set; }

    /// <summary>What the battle adds to the gold that an hour away earns, as far as it has been counted up.</summary>
    public double GoldPerHour
    {
        get => goldPerHour;
        // Stores the value and writes the label in one go. Set the property and not the field, or
        // the label falls behind.
        private set => GoldAmount.Text = PerHour(goldPerHour = value);
    }

    public double ExpPerHour
    {
        get => expPerHour;
        private set => ExpAmount.Text = PerHour(expPerHour = value);
    }

    private static string PerHour(double amount) => $"+{UiUtils.AbbreviateNumber(amount, 2)}/hr";

    private void ShowRewards()
    {
        // Loot and rating are independent of each other. A ranked fight with loot shows its item
        // boxes, but not the gains per hour.
        var (loot, isRanked) = (result.Loot, result.Rating != null);
        LootObject.Active = loot != null;
        ELOContainer.Active = isRanked;
        OfflineLootContainer.Active = loot != null && !isRanked;
        // Matches only when there is a rating, so the labels keep their old text otherwise; their
        // container is hidden then.
        if (result.Rating is var (rating, change))
        {
            RatingLabel.Text = change > 0 ? UiUtils.GreenText($"{change}") : change < 0 ? UiUtils.OrangeText($"{change}") : "0";
            RankLabel.Text = $"{rating}";
        }

        if (loot == null)
        {
            return;
        }

        (RewardItemGrid.ItemDisplayBoxPreFab, RewardItemGrid.ItemGrid.Cell) = loot.Items.Count + loot.Blueprints.Count > MostLargeBoxes
            ? (SmallRewardBoxPrefab, new Vector2(117, 140))
            : (RewardBoxPrefab, new Vector2(156, 140));
        // Template and cell size are chosen just before the grid is filled. Items and blueprints
        // count together: six still get large boxes, seven get small ones.
        RewardItemGrid.Set(loot.Items, item => ItemInfoPopup.Instance.Show(item, showActions: false), loot.Blueprints);
        OfflineGoldBoostObject.Active = loot.OfflineGoldBoost > 0;
        OfflineExpBoostObject.Active = loot.OfflineExpBoost > 0;
        // The labels are used again for each result. A tween still running from the last one would
        // go on writing its own amounts over the new count, so both are stopped before the values
        // return to 0.
        Engine.Tweens.StopAll(GoldAmount);
        Engine.Tweens.StopAll(ExpAmount);
        (GoldPerHour, ExpPerHour) = (0, 0);
        // Bound to the label, which is how StopAll finds it again. The amount passes through a
        // float, so a very large gain may be shown slightly rounded.
        Tween.Value(GoldAmount, 0, (float)loot.OfflineGoldBoost, CountUpSeconds, amount => GoldPerHour = amount).Delay(CountUpDelay);
        Tween.Value(ExpAmount, 0, (float)loot.OfflineExpBoost, CountUpSeconds, amount => ExpPerHour = amount).Delay(CountUpDelay);
    }

    /// <summary>The gains fly to the counters.</summary>
    private void SpawnBoostPickups()
    {
        Fly(OfflineGoldBoostObject, GoldAmount, "coin_00000", CollectibleType.Gold);
        Fly(OfflineExpBoostObject, ExpAmount, "Exp", CollectibleType.Exp);

        static void Fly(SceneObject row, Label from, string template, CollectibleType kind)
        {
            // A row is active only if its gain was above 0, so nothing flies for a gain that the
            // battle didn't bring. Leave calls this before Close, while the rows still stand as
            // they were shown.
            if (row.IsActive)
            {
                SceneObjectUtils.SpawnCollectibles(from.Object.Position, PrefabFactory.Instance.GetGamePrefab(template)!, kind, 5, 10);
            }
        }
    }
}
