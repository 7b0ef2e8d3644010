/*
 * Shows one tree node and lets the hero buy its next level. Show stores the node, the hero and the
 * caller's verdict, and Rebuild writes the whole window from them. LevelUp leaves the purchase to
 * HeroManager and, if it succeeds, runs Rebuild again, so that level, price and button follow the
 * hero's new state. The kind of node decides the text, the price rule and whether the tier must be
 * the current one.
 */
using Vellumbra.Drawing;

namespace Vellumbra.Heroes.Jobs;

/// <summary>One node of a tree: what it gives at each level, and the books for the next one.</summary>
public sealed class SkillTreeNodePopup : Popup<SkillTreeNodePopup>
{
    private ISkillTreeNode? node;
    private JobBasedHeroViewModel? hero;
    /// <summary>
    /// The caller's verdict from Show. Rebuild doesn't work it out again, but only narrows it by
    /// the node's level and, in a mastery tree, by the current tier.
    /// </summary>
    private bool canLevelUp;
    private int masteryLevel;

    public Sprite ShroudSprite { get; set; }

    public Sprite Icon { get; set; }

    public Label NameLabel { get; set; }

    public Label SmallDescriptionLabel { get; set; }

    public Label DescriptionLabel { get; set; }

    public ItemNeedScript UpgradeItemDisplay { get; set; }

    public Button LevelUpButton { get; set; }

    public Label LevelUpButtonLabel { get; set; }

    /// <summary>Stands in the button's place, and tells why the hero can't learn here.</summary>
    public Label ObstacleLabel { get; set; }

    public Particles LevelUpEffect { get; set; }

    /// <param name="node">A node of the hero's skill tree, or of its mastery tree of that mastery level.</param>
    /// <param name="canLevelUp">The hero may learn here, and has come so far in the tree.</param>
    public SkillTreeNodePopup Show(ISkillTreeNode node, JobBasedHeroViewModel hero, bool canLevelUp, int masteryLevel, Action onClosed)
    {
        (this.node, this.hero, this.canLevelUp, this.masteryLevel, WhenClosed) = (node, hero, canLevelUp, masteryLevel, onClosed);
        // Needs the fields set above, since Rebuild reads node and hero without a null check.
        Rebuild();
        return Open();
    }

    public void LevelUp()
    {
        // On false nothing has been learnt as far as this window goes: no redraw, no effect, no
        // sound.
        if (!HeroManager.Instance.LevelUpNode(node!, hero!, masteryLevel))
        {
            return;
        }

        // The hero is refreshed before the listeners and Rebuild read from it.
        hero!.Refresh();
        HeroManager.Instance.NotifyHeroesChanged();
        Rebuild();
        LevelUpEffect.Play();
        // Read after the purchase, so the step from 4 to 5 of 5 already counts as full and gets
        // the grander sound.
        var isFull = hero.ActiveJob.GetNodeLevel(node!, masteryLevel) == node!.NumberOfLevels;
        UIUpdater.Instance.PlayOneOf(isFull ? SFXCollection.Instance.PromoteClips : SFXCollection.Instance.LevelUpClips);
    }

    protected override void Rebuild()
    {
        var level = hero!.ActiveJob.GetNodeLevel(node!, masteryLevel);
        ShroudSprite.Colour = UiUtils.GetSkillTreeNodeColor(node!, level, isUnlocked: true);
        Icon.Picture = PrefabFactory.Instance.GetSkillIconSprite(node!.SpriteIconName ?? "");
        SmallDescriptionLabel.Text = $"{level}/{node.NumberOfLevels}";
        (NameLabel.Text, var lines) = node switch
        {
            StatSkillTreeNode stat => ("Stat Increase", Levels(i => $"{UiUtils.SplitCamelCase($"{stat.StatType}")} {stat.IncrementsByLevel[i]:P2}")),
            AutoAttackSkillTreeNode attack => ("Passive Skill", Levels(i => Describe(attack.IncrementsByLevel![i], "Auto Attack", "by"))),
            ActiveSkillUpdateNode update => ("Enhance Skill", Levels(_ => Describe(GetImprovement(update), NameOf(update.ActiveSkillNodeId), "to"))),
            ActiveSkillTreeNode skill => ("Active Skill", DescribeSkill(skill, level)),
            _ => throw new NotSupportedException($"{node.GetType().Name} has no description."),
        };
        // DescribeSkill is an iterator, so its body runs only in this Join. That is why its
        // summary replaces the level count written to SmallDescriptionLabel above.
        DescriptionLabel.Text = string.Join('\n', lines);
        // A mastery node of tier 2 with 5 levels, at level 1, has a base cost of (6 - 5) * 2 * (2
        // + 1 + 1) = 8, plus the share for the mastery level. Other nodes cost by the cube of
        // their tier, whatever their level.
        var price = SkillTreeHelper.GetNodeUpgradeCost(node, level, masteryLevel);
        UpgradeItemDisplay.Set(ItemHelper.SKILL_BOOK_ITEM_ID, price);
        // Too few books change only the look of the button; whether it is there is decided below
        // without them.
        UiUtils.SetGolden(LevelUpButton, LevelUpButtonLabel, ItemManager.Instance.HasItemStack(ItemHelper.SKILL_BOOK_ITEM_ID, price));
        // Mastery nodes can be learnt in the current tier only: with 9 of the 10 points of tier 1,
        // a node of tier 2 has no button.
        LevelUpButton.Object.Active = canLevelUp && level < node.NumberOfLevels
            && (node is not StatSkillTreeNode || node.NodeTier == SkillTreeHelper.GetCurrentTier(hero, masteryLevel));
        // A hero that isn't among HeroManager's heroes gets neither button nor reason when
        // canLevelUp is false.
        ObstacleLabel.Text = LevelUpButton.Object.Active || !HeroManager.Instance.Heroes.Contains(hero) ? "" : GetObstacle(level);
    }

    private string GetObstacle(int level)
    {
        // A mastery tree opens at its own level, a skill node one below its tier, as in
        // IsSkillNodeOpen: tier 3 opens at mastery level 2.
        var opensAt = node is StatSkillTreeNode ? masteryLevel : node!.NodeTier - 1;
        // The first reason that holds wins. A full node must come first, or one in a finished tier
        // would read as merely done.
        return level == node.NumberOfLevels ? "Learned in full."
            : opensAt > hero!.ActiveJob.MasteryLevel ? $"Opens at mastery level {opensAt}."
            : node is not StatSkillTreeNode ? "First learn what leads here."
            : node.NodeTier < SkillTreeHelper.GetCurrentTier(hero, masteryLevel) ? "This tier is done."
            : "First complete the tiers above.";
    }

    /// <summary>
    /// Callers pass "to" for nodes that improve a skill, because Apply replaces the skill's value
    /// instead of adding to it.
    /// </summary>
    private static string Describe(Dictionary<SkillNodeType, float> values, string of, string by) =>
        string.Join(", ", values.Select(value => $"{UiUtils.SplitCamelCase($"{value.Key}")} of {of} {by} {Write(value.Key, value.Value)}"));

    /// <summary>
    /// P2 multiplies by 100, so 0.15 is written as 15 percent with two decimals; seconds, metres
    /// and counts stay as they are.
    /// </summary>
    private static string Write(SkillNodeType what, float value) => what switch
    {
        SkillNodeType.ReduceCooldown or SkillNodeType.IncreaseStunDuration => $"{value}s",
        SkillNodeType.IncreaseRange => $"{value}m",
        SkillNodeType.IncreaseTargetCount => $"{value}",
        _ => $"{value:P2}",
    };

    /// <summary>
    /// Passes the index from 0, which fits the arrays: index 0 is level 1. Stat and auto attack
    /// nodes thus need an entry for each of their levels.
    /// </summary>
    private IEnumerable<string> Levels(Func<int, string> describe) => Enumerable.Range(0, node!.NumberOfLevels).Select(i => $"Level {i + 1}: {describe(i)}");

    /// <summary>As the node alone makes the skill, without what improves it.</summary>
    private IEnumerable<string> DescribeSkill(ActiveSkillTreeNode skill, int level)
    {
        // At level 0 no increments apply, so the summary shows the skill's base values. At the
        // last level there is no next.
        var (now, next) = (At(level), level < skill.NumberOfLevels ? At(level + 1) : null);
        SmallDescriptionLabel.Text = UiUtils.GetSummary(now, $" ({level}/{skill.NumberOfLevels})");
        if (level > 0)
        {
            yield return $"Current: {now.GetDescription()}{Cooldown(now)}";
        }

        if (next != null)
        {
            yield return $"Next: {next.GetDescription()}{Cooldown(next)}";
        }

        if (skill.MutuallyExclusiveNodeIds is { Length: > 0 } others)
        {
            yield return UiUtils.OrangeText($"Cannot be equipped at the same time as {string.Join(',', others.Select(NameOf))}.");
        }

        // Some levels bring nothing else.
        string Cooldown(SkillViewModel one) => level > 0 && next != null && next.BaseCoolDown != now.BaseCoolDown ? $" Cooldown: {one.BaseCoolDown}s." : "";

        // Without updates, and on a copy, so the tree's own definition stays unchanged.
        SkillViewModel At(int level) => UnitFactory.Build(SkillTreeHelper.GetUpgradedSkillModel(skill, [], level));
    }

    /// <summary>What the node makes of its skill at the level that the skill has.</summary>
    private Dictionary<SkillNodeType, float> GetImprovement(ActiveSkillUpdateNode update) =>
        update.IncrementsByLevel![Math.Max(1, hero!.ActiveJob.SkillTreeNodeLevels.GetValueOrDefault(update.ActiveSkillNodeId)) - 1];

    /// <summary>
    /// The id must belong to an active skill in the hero's skill tree; the cast fails for another
    /// kind of node.
    /// </summary>
    private string NameOf(int nodeId) => ((ActiveSkillTreeNode)hero!.GetSkillTree().SkillNodes[nodeId]).ActiveSkillModel.Name;
}
