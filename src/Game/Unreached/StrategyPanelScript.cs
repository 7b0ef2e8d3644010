/*
 * Lets the player spread heroes over three lanes and shows how full each lane is. HeroLanes holds
 * the assignments, and the labels are counted from it. A drop travels from SmallHeroWidgetScript
 * to OnHeroMoved, which either records the lane or sends the hero back. Show and Cancel both begin
 * again from empty lanes through ClearLanes, while Apply leaves HeroLanes as it is and only ends
 * the state of unsaved changes.
 */
namespace Vellumbra.Unreached;

/// <summary>Sends heroes to the three lanes: the player drags them there from the list below. Nothing asks for the lanes yet.</summary>
public sealed class StrategyPanelScript : Popup<StrategyPanelScript>
{
    private bool hasChanges;

    public int MaxHerosPerLane { get; set; } = 5;

    public SceneObject LeftLaneHeroDropContainer { get; set; }

    public SceneObject MiddleLaneHeroDropContainer { get; set; }

    public SceneObject RightLaneHeroDropContainer { get; set; }

    public Grid LeftLaneGrid { get; set; }

    public Grid MiddleLaneGrid { get; set; }

    public Grid RightLaneGrid { get; set; }

    public Label LeftLaneHeroCountLabel { get; set; }

    public Label MiddleLaneHeroCountLabel { get; set; }

    public Label RightLaneHeroCountLabel { get; set; }

    /// <summary>Those without a lane.</summary>
    public Grid HeroGrid { get; set; }

    public Template HeroPrefab { get; set; }

    public SceneObject ApplyButton { get; set; }

    public SceneObject CancelButton { get; set; }

    public Dictionary<JobBasedHeroViewModel, Lane> HeroLanes { get; } = [];

    public bool HasChanges
    {
        get => hasChanges;
        // The flag and both buttons change together, so the buttons are active just while there is
        // something to apply or cancel.
        private set => hasChanges = ApplyButton.Active = CancelButton.Active = value;
    }

    /// <summary>
    /// Ties each lane to its container, grid and label. Drops, clearing and counting all go through
    /// this table, so a further lane needs a row here.
    /// </summary>
    private IEnumerable<(Lane Lane, SceneObject Container, Grid Grid, Label Count)> Lanes =>
    [
        (Lane.Left, LeftLaneHeroDropContainer, LeftLaneGrid, LeftLaneHeroCountLabel),
        (Lane.Middle, MiddleLaneHeroDropContainer, MiddleLaneGrid, MiddleLaneHeroCountLabel),
        (Lane.Right, RightLaneHeroDropContainer, RightLaneGrid, RightLaneHeroCountLabel),
    ];

    public StrategyPanelScript Show()
    {
        ClearLanes();
        HasChanges = false;
        return Open();
    }

    public void Apply() => HasChanges = false;

    public void Cancel()
    {
        ClearLanes();
        HasChanges = false;
    }

    /// <summary>Asked when a hero is dropped.</summary>
    /// <returns>False when he has to go back.</returns>
    public bool OnHeroMoved(JobBasedHeroViewModel hero, SceneObject target)
    {
        // Refuses a drop outside the lanes, and one on a full lane: with a limit of 5, the sixth
        // hero goes back.
        if (GetLaneOfDropTarget(target) is not { } lane || HeroLanes.Values.Count(taken => taken == lane) >= MaxHerosPerLane)
        {
            return false;
        }

        // Overwrites an earlier entry, so a hero holds one lane at most and moving him frees his
        // former place.
        HeroLanes[hero] = lane;
        HasChanges = true;
        RefreshLaneCounts();
        return true;
    }

    protected override void Created() => Engine.One<HeroManager>()?.HeroesChanged += OnHeroesChanged;

    protected override void Destroyed() => Engine.One<HeroManager>()?.HeroesChanged -= OnHeroesChanged;

    private void OnHeroesChanged(IReadOnlyList<JobBasedHeroViewModel> heroes)
    {
        // A closed panel can wait, because Show rebuilds the list anyway. An open one drops all
        // assignments, as they may name heroes who are gone.
        if (IsOpen)
        {
            ClearLanes();
        }
    }

    /// <summary>
    /// The cast to a nullable makes FirstOrDefault return null for a foreign target; without it the
    /// result would be the enum's zero value.
    /// </summary>
    private Lane? GetLaneOfDropTarget(SceneObject target) => Lanes.Where(one => one.Container == target).Select(one => (Lane?)one.Lane).FirstOrDefault();

    private void ClearLanes()
    {
        HeroLanes.Clear();
        foreach (var (_, _, grid, _) in Lanes)
        {
            SceneObjectUtils.ClearChildren(grid.Object);
            grid.Reposition();
        }

        SceneObjectUtils.ClearChildren(HeroGrid.Object);
        foreach (var hero in HeroManager.Instance.Heroes)
        {
            // Each widget gets OnHeroMoved as its judge of drops.
            SceneObjectUtils.AddChild(HeroGrid.Object, HeroPrefab).Get<SmallHeroWidgetScript>()!.SetItem(hero, OnHeroMoved);
        }

        // Only after the last widget is in, so the whole list is laid out at once.
        HeroGrid.Reposition();
        RefreshLaneCounts();
    }

    private void RefreshLaneCounts()
    {
        foreach (var (lane, _, _, count) in Lanes)
        {
            // Reads for example "Left 2/5".
            count.Text = $"{lane} {HeroLanes.Values.Count(taken => taken == lane)}/{MaxHerosPerLane}";
        }
    }
}
