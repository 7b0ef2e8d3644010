/*
 * Runs the mastery meter, the prices, the step to the next mastery level and the two resets. The
 * public handlers only ask, and the Do methods act once the player has agreed, then redraw the
 * page. Rebuild calls ShowMasteryMeter and has ShowPrices repeated, because the books owned can
 * change while the popup is open. MasteryTreeButton tells which page is in view, and with it what
 * a reset means.
 */
using Vellumbra.Drawing;

namespace Vellumbra.Heroes.Jobs;

/// <summary>Mastery rises with each full tree. Whoever wants to learn something else forgets first, for an item.</summary>
public sealed partial class HeroSkillTreePopupScript
{
    public Button MasteryUpgradeButton { get; set; }

    public Label MasteryUpgradeCost { get; set; }

    public Button ResetButton { get; set; }

    public Label ResetButtonLabel { get; set; }

    public Label ResetItemCost { get; set; }

    public SceneObject AutoAssignButton { get; set; }

    public Particles LevelUpEffect { get; set; }

    /// <summary>
    /// The price of the level to come: at level 2 it is that of level 3. It is worked out at each
    /// read, so it changes as soon as MasteryLevel rises.
    /// </summary>
    private ClientItemStack MasteryLevelUpCost => GameDefinitions.GetMasteryLevelUpCost(Job.MasteryLevel + 1);

    public void LevelUpMastery() =>
        YesNoDialog.Instance.Show($"Are you sure you want to upgrade {hero!.Name}'s Mastery to level {Job.MasteryLevel + 1}?", DoLevelUpMastery);

    public void ResetCurrentTree()
    {
        // Question and action are chosen together when the dialog opens, so a yes does what was
        // asked.
        var (question, reset) = MasteryTreeButton.Value
            ? ($"Are you sure you want to reset and reroll {hero!.Name}'s mastery trees? Mastery trees will be randomized.", (Action)DoResetMasteryTrees)
            : ($"Are you sure you want to reset {hero!.Name}'s skill tree?", DoResetSkillTree);
        YesNoDialog.Instance.Show($"{question} 90% of the items used will be returned.", reset);
    }

    /// <summary>What the hero would gain by learning all mastery trees.</summary>
    public void ShowMasteryStatsPopup()
    {
        // Stats that the trees don't raise are left out. P2 turns a fraction into a percentage:
        // 0.125 reads as 12.50 percent.
        var stats = SkillTreeHelper.GetMaxMasteryStats(hero!, Job.MasteryTreeSeed)
            .Where(stat => stat.Value > 0)
            .Select(stat => $"{UiUtils.SplitCamelCase($"{stat.Key}")}: {stat.Value:P2}");
        OkayDialog.Instance.Show(string.Join('\n', stats)).SetTitle("Total Available Stats");
    }

    private void ShowMasteryMeter()
    {
        // Points of the job's own mastery level, even while the tree of another level is
        // displayed.
        var points = Job.GetMasteryPoints(Job.MasteryLevel);
        var isFull = points >= SkillTreeHelper.PointsRequired;
        MasteryBar.Value = (float)points / SkillTreeHelper.PointsRequired;
        MasteryLevelText.Text = $"Mastery Level {Job.MasteryLevel}";
        MasteryExpText.Text = $"{points}/{SkillTreeHelper.PointsRequired}";
        MasteryUpgradeButton.Object.Active = IsEditable && Job.MasteryLevel < SkillTreeHelper.HighestMasteryLevel;
        MasteryUpgradeButton.CanUse = isFull;

        var isMastery = MasteryTreeButton.Value;
        // Auto assign spends on the tree of the job's present level, so it is offered only while
        // that tree is in view and not yet full.
        AutoAssignButton.Active = isMastery && IsEditable && !isFull && displayedMasteryLevel == Job.MasteryLevel;
        ResetButton.Object.Active = IsEditable;
        // Mastery can be reset with nothing learnt, because that also rerolls the trees. A skill
        // tree needs at least one node above level 0.
        ResetButton.CanUse = isMastery || Job.SkillTreeNodeLevels.Values.Any(level => level > 0);
        ResetButtonLabel.Text = isMastery ? "Reset Mastery" : "Reset Skills";
    }

    private void ShowPrices()
    {
        var cost = MasteryLevelUpCost;
        SkillBooksItemDisplay.Set(ItemHelper.SKILL_BOOK_ITEM_ID);
        UiUtils.ShowPrice(MasteryUpgradeCost, ItemNeedScript.GetText(cost.Item.ItemId, cost.Count));
        UiUtils.ShowPrice(ResetItemCost, ItemNeedScript.GetText(ItemHelper.SKILL_RESET_ITEM_ID, 1));
    }

    private void DoLevelUpMastery()
    {
        // The cost is taken before the level rises; read afterwards, it would be that of the level
        // after next.
        var (next, cost) = (Job.MasteryLevel + 1, MasteryLevelUpCost);
        var missing = SkillTreeHelper.PointsRequired - Job.GetMasteryPoints(Job.MasteryLevel);
        // Comes before TryPay, so that nothing is paid while points are missing.
        if (missing > 0)
        {
            OkayDialog.Instance.Show($"{missing} more points required to unlock Mastery Level {next}");
        }
        else if (UiUtils.TryPay([cost]))
        {
            // Has to precede ShowCurrentMasteryTree, which picks the tree to display from this
            // level.
            Job.MasteryLevel = next;
            HeroManager.Instance.NotifyHeroesChanged();
            ShowCurrentMasteryTree();
            LevelUpEffect.Play();
            UIUpdater.Instance.PlayOneOf(SFXCollection.Instance.PromoteClips);
        }
    }

    private void DoResetSkillTree()
    {
        HeroManager.Instance.ResetHeroSkillTree(hero!);
        ShowPage();
    }

    /// <summary>
    /// ShowCurrentMasteryTree rather than ShowPage, because it also brings displayedMasteryLevel
    /// back to the job's own level.
    /// </summary>
    private void DoResetMasteryTrees() => HeroManager.Instance.ResetHeroMasteryTrees(hero!, ShowCurrentMasteryTree, MarkChanged);
}
