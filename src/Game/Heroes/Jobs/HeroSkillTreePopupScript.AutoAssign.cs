namespace Vellumbra.Heroes.Jobs;

/// <summary>Spends the player's books on the present mastery tree, with a stat to begin with in each tier.</summary>
public sealed partial class HeroSkillTreePopupScript
{
    public void AutoAssignCurrentLevel()
    {
        var dialog = MultipleChoiceVerticalDialog.Instance.Show("Priority Stat");
        foreach (var stat in hero!.GetMasteryTree(Job.MasteryLevel).SkillNodes.Values.OfType<StatSkillTreeNode>().Select(node => node.StatType).Distinct().Order())
        {
            dialog.AddButton(UiUtils.SplitCamelCase($"{stat}"), () => AskAutoAssignCurrentLevel(stat));
        }
    }

    private void AskAutoAssignCurrentLevel(StatType priorityStat) => YesNoDialog.Instance.Show(
        "This action will use as many Skill Books as possible to upgrade the current Mastery Level."
            + $"\n\n{UiUtils.SplitCamelCase($"{priorityStat}")} nodes will be prioritized. Extra points will be assigned randomly.\n\nContinue?",
        () => DoAutoAssignCurrentLevel(priorityStat));

    private void DoAutoAssignCurrentLevel(StatType priorityStat)
    {
        var spent = Learn(priorityStat, ItemManager.Instance.GetItemCount(ItemHelper.SKILL_BOOK_ITEM_ID));
        ItemManager.Instance.RemoveItem(ItemHelper.SKILL_BOOK_ITEM_ID, spent);
        hero!.Refresh();
        HeroManager.Instance.NotifyHeroesChanged();
        ShowPage();

        // Item boxes show no 0, and one book without a number looks like one that has gone.
        var info = "Skill books consumed during auto assign" + (spent == 0 ? ": 0" : "");
        LootRewardPopup.Instance.ShowItems([ItemHelper.CreateItemStack(ItemHelper.SKILL_BOOK_ITEM_ID, spent)], null, "Items Consumed", info, showOwnedCount: false);
    }

    /// <summary>Learns level by level until the tree is full or the next one can't be paid, and tells how many books that takes.</summary>
    private double Learn(StatType priorityStat, double books)
    {
        var masteryLevel = Job.MasteryLevel;
        var nodes = hero!.GetMasteryTree(masteryLevel).SkillNodes.Values.OfType<StatSkillTreeNode>().ToList();
        var levels = Job.MasteryTreeNodeLevelsByMasteryLevel.GetOrAdd(masteryLevel, () => []);
        var spent = 0.0;
        while (Job.GetMasteryPoints(masteryLevel) < SkillTreeHelper.PointsRequired)
        {
            var tier = SkillTreeHelper.GetCurrentTier(hero, masteryLevel);
            var open = nodes.FindAll(node => node.NodeTier == tier && levels.GetValueOrDefault(node.Id) < node.NumberOfLevels);
            var node = open.Find(node => node.StatType == priorityStat) ?? RandomGenerator.Random(open);
            var level = levels.GetValueOrDefault(node.Id);
            var cost = SkillTreeHelper.GetNodeUpgradeCost(node, level, masteryLevel);
            if (spent + cost > books)
            {
                break;
            }

            levels[node.Id] = level + 1;
            spent += cost;
        }

        return spent;
    }
}
