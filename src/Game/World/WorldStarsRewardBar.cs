namespace Vellumbra.World;

/// <summary>The stars that the player has won in a world, and the rewards for them. Whoever sees it gets what is due.</summary>
public sealed class WorldStarsRewardBar : Single<WorldStarsRewardBar>
{
    /// <summary>Equipment and runes are the better the further away they are, also from world to world.</summary>
    private const int LevelsPerReward = 40;
    private const int LevelsPerWorld = 100;

    public ScrollView RewardScrollView { get; set; }

    public Grid RewardGrid { get; set; }

    public Template RewardStepPrefab { get; set; }

    public ProgressBar StarsProgressBar { get; set; }

    public Label StarsProgressBarText { get; set; }

    public void Set(WorldDefinition world, WorldProgressionData progress)
    {
        var (collected, total) = (GameDefinitions.GetCollectedStarsForWorld(progress), GameDefinitions.GetTotalStarsForWorld(world));
        List<(int Stars, ClientItemStack Reward)> rewards = [.. (world.RewardStarsByItemId ?? [])
            .Select((entry, i) => (entry.Key, GetReward(ItemHelper.GetItemBase(entry.Value)!, i, world.Id)))];
        Collect(rewards.FindAll(reward => reward.Stars <= collected && !progress.CollectedRewardStars.Contains(reward.Stars)), world, progress);

        RewardGrid.Fill(rewards, RewardStepPrefab, (RewardStepScript step, (int Stars, ClientItemStack Reward) reward) =>
            step.Set($"{reward.Stars}", reward.Reward, progress.CollectedRewardStars.Contains(reward.Stars)));
        if (rewards.FindIndex(reward => reward.Stars > collected) is >= 0 and var next)
        {
            RewardScrollView.CentreOn(RewardGrid.Object.Children[next]);
        }

        StarsProgressBarText.Text = $"{collected}/{total}";
        (StarsProgressBar.Steps, StarsProgressBar.Value) = (total, (float)collected / total);
    }

    private static ClientItemStack GetReward(ItemBase item, int place, int worldId) =>
        ItemHelper.CreateItemStack(item, 1, item is EquipmentItem or RuneItem ? (LevelsPerReward * (place + 1)) + (LevelsPerWorld * worldId) : 1, 0);

    /// <summary>The mark that a reward is taken is saved along with it, or it would be given again after a crash.</summary>
    private static void Collect(List<(int Stars, ClientItemStack Reward)> due, WorldDefinition world, WorldProgressionData progress)
    {
        if (due.Count == 0)
        {
            return;
        }

        progress.CollectedRewardStars.AddRange(due.Select(one => one.Stars));
        LootRewardPopup.Give([.. due.Select(one => one.Reward)], "Reward", $"{world.Name} - {due[^1].Stars} stars");
    }
}
