namespace Vellumbra.Heroes.Jobs;

/// <summary>
/// What a hero can learn in its job, on two pages: the skill tree, which opens with the mastery level, and a mastery tree for
/// each level of mastery. Only the player's own heroes learn here; the trees of others can be looked at.
/// </summary>
public sealed partial class HeroSkillTreePopupScript : Popup<HeroSkillTreePopupScript>
{
    private const float TierHeight = 190;

    private JobBasedHeroViewModel? hero;
    private int displayedMasteryLevel;

    public Toggle MasteryTreeButton { get; set; }

    public Label TitleLabel { get; set; }

    public Label CurrentMasteryTreeLabel { get; set; }

    public ScrollView ScrollView { get; set; }

    /// <summary>What scrolls: the lines, the nodes and the lock.</summary>
    public Area Tree { get; set; }

    public TreeLines LineContainer { get; set; }

    public SceneObject SkillTreeGrid { get; set; }

    public Template SkillNodePrefab { get; set; }

    /// <summary>Lies below the last open tier and tells what opens the next.</summary>
    public SceneObject TierLock { get; set; }

    public Label UnlockLabel { get; set; }

    public ItemNeedScript SkillBooksItemDisplay { get; set; }

    public ProgressBar MasteryBar { get; set; }

    public Label MasteryLevelText { get; set; }

    public Label MasteryExpText { get; set; }

    /// <summary>Only the mastery page has these.</summary>
    public SceneObject MasteryButtons { get; set; }

    public Button PrevMasteryTree { get; set; }

    public Button NextMasteryTree { get; set; }

    public Grid FootGrid { get; set; }

    public SceneObject MasteryOrbButton { get; set; }

    private HeroJobViewModel Job => hero!.ActiveJob;

    /// <summary>The tree on the mastery page waits for a higher level of mastery.</summary>
    private bool IsTreeLocked => MasteryTreeButton.Value && Job.MasteryLevel < displayedMasteryLevel;

    /// <summary>From the upper edge to the middle of the first tier, with room for the lock of a whole tree.</summary>
    private float FirstTier => IsTreeLocked ? 126 : 86;

    private bool IsEditable => HeroManager.Instance.Heroes.Contains(hero!);

    public HeroSkillTreePopupScript Show(JobBasedHeroViewModel hero)
    {
        this.hero = hero;
        MasteryTreeButton.Set(on: true, notify: false);
        Open();
        ShowCurrentMasteryTree();
        return this;
    }

    /// <summary>Begins where the hero learns now.</summary>
    public void ShowPage()
    {
        Rebuild();
        ScrollToLock();
    }

    public void ShowPrevMasteryTree() => ShowMasteryTree(displayedMasteryLevel - 1);

    public void ShowNextMasteryTree() => ShowMasteryTree(displayedMasteryLevel + 1);

    public void ShowMasteryOrbPopup() => MasteryOrbPopup.Instance.Show(hero!);

    protected override void Rebuild()
    {
        var isMastery = MasteryTreeButton.Value;
        TitleLabel.Text = Job.Job.Name;
        MasteryButtons.Active = isMastery;
        MasteryOrbButton.Active = !hero!.IsPreview;
        if (isMastery)
        {
            ShowMasteryNodes();
        }
        else
        {
            ShowSkillNodes();
        }

        ShowMasteryMeter();
        FootGrid.Reposition();

        // Books come in while the player looks on.
        Every(1, ShowPrices);
    }

    private void ShowCurrentMasteryTree()
    {
        displayedMasteryLevel = Job.MasteryLevel;
        ShowPage();
    }

    /// <summary>The view stays where it is.</summary>
    private void ShowMasteryTree(int masteryLevel)
    {
        displayedMasteryLevel = masteryLevel;
        Rebuild();
    }

    private void ShowSkillNodes()
    {
        var openTiers = Job.MasteryLevel + 1;
        var tree = hero!.GetSkillTree();
        CurrentMasteryTreeLabel.Text = "(Skill Tree)";
        ShowNodes(tree, SkillTreeLayout.InStrands(tree), node => SkillTreeHelper.IsSkillNodeOpen(Job, node));
        ShowLock(openTiers, openTiers < SkillTreeHelper.HighestMasteryLevel ? $"unlock mastery level {openTiers} to advance" : null);
    }

    private void ShowMasteryNodes()
    {
        var tier = SkillTreeHelper.GetCurrentTier(hero!, displayedMasteryLevel);
        var tree = hero!.GetMasteryTree(displayedMasteryLevel);
        CurrentMasteryTreeLabel.Text = $"(Mastery Level {displayedMasteryLevel})";
        PrevMasteryTree.CanUse = displayedMasteryLevel > 0;
        NextMasteryTree.CanUse = displayedMasteryLevel < SkillTreeHelper.HighestMasteryLevel;
        ShowNodes(tree, SkillTreeLayout.InRows(tree), node => !IsTreeLocked && node.NodeTier == tier);
        if (IsTreeLocked)
        {
            ShowLock(0, $"Complete Mastery Level {displayedMasteryLevel - 1} to unlock");
            return;
        }

        var missing = SkillTreeHelper.PointsRequiredPerTier.GetValueOrDefault(tier) - tree.SkillNodes.Values.Where(node => node.NodeTier == tier).Sum(LevelOf);
        ShowLock(tier, tier < SkillTreeHelper.PointsRequiredPerTier.Count ? $"level up {missing} more to advance" : null);
    }

    private void ShowNodes(SkillTree tree, Dictionary<int, float> columns, Predicate<ISkillTreeNode> isOpen)
    {
        var nodes = tree.SkillNodes;
        UiUtils.SetHeight(Tree, FirstTier + (nodes.Values.Max(node => node.NodeTier) * TierHeight) - (TierHeight / 2));
        SceneObjectUtils.ClearChildren(SkillTreeGrid);
        var tiles = new Dictionary<int, Widget>();
        foreach (var node in nodes.Values)
        {
            var isUnlocked = isOpen(node);
            var tile = SceneObjectUtils.AddChild(SkillTreeGrid, SkillNodePrefab);
            tile.LocalPosition = new(columns[node.Id] * Tree.Size.X / SkillTreeLayout.Columns, HeightOf(node.NodeTier));
            tile.Get<SkillTreeNodeScript>()!.Set(
                node, _ => SkillTreeNodePopup.Instance.Show(node, hero!, isUnlocked && IsEditable, displayedMasteryLevel, MarkChanged), LevelOf(node), isUnlocked);
            tiles[node.Id] = tile.Get<Widget>()!;
        }

        LineContainer.Join(tiles, id => nodes[id].RequiredNodeIds, id => LevelOf(nodes[id]) > 0);
    }

    private void ShowLock(int lastOpenTier, string? text)
    {
        TierLock.Active = text != null;
        TierLock.LocalPosition = new(0, HeightOf(lastOpenTier) - (TierHeight / 2));
        UnlockLabel.Text = text ?? "";
    }

    /// <summary>The tiers further up are done.</summary>
    private void ScrollToLock()
    {
        ScrollView.ResetPosition();
        ScrollView.Reveal(ScrollView.Object.ToLocal(TierLock.Position), new(0, 2 * TierHeight));
    }

    private float HeightOf(int tier) => (Tree.Size.Y / 2) - FirstTier - ((tier - 1) * TierHeight);

    private int LevelOf(ISkillTreeNode node) => Job.GetNodeLevel(node, displayedMasteryLevel);
}
