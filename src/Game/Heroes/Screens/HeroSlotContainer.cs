/*
 * Fills the roster with one tile per hero in the chosen order, keeps one hero selected and hands
 * it to HeroDetailsScript. Opening the screen subscribes to HeroesChanged and rebuilds at once;
 * later changes only mark the screen as changed. Closing it unsubscribes. Selection is matched by
 * id, since the object behind a hero can be replaced.
 */
namespace Vellumbra.Heroes.Screens;

/// <summary>What the roster begins with.</summary>
public enum HeroSortOrder
{
    /// <summary>
    /// The order here is the order of the sort button: CycleSortOrder adds one and wraps at Job, so
    /// Job has to stay last.
    /// </summary>
    Power,
    Talent,
    Level,
    Job,
}

/// <summary>The player's heroes, one tile each. The chosen one is shown by <see cref="HeroDetailsScript"/>.</summary>
public sealed class HeroSlotContainer : Screen<HeroSlotContainer>
{
    private HeroSortOrder sortOrder;
    /// <summary>
    /// Index of the selected hero in the sorted list when the grid last scrolled to it.
    /// </summary>
    private int selectedPlace;

    public Grid HeroSelectionGrid { get; set; }

    public Template HeroIconPrefab { get; set; }

    public ScrollView HeroIconScrollView { get; set; }

    public Label TitleLabel { get; set; }

    public Label SortButtonLabel { get; set; }

    public JobBasedHeroViewModel? SelectedHero { get; private set; }

    public void CycleSortOrder()
    {
        sortOrder = sortOrder == HeroSortOrder.Job ? HeroSortOrder.Power : sortOrder + 1;
        Rebuild();
        HeroIconScrollView.ResetPosition();
    }

    public void SelectHero(JobBasedHeroViewModel hero)
    {
        SelectedHero = hero;
        HeroDetailsScript.Instance.Set(hero);
    }

    /// <summary>The page is filled when it opens, not a frame later.</summary>
    protected override void Enabled()
    {
        HeroManager.Instance.HeroesChanged += OnHeroesChanged;
        // No hero found in the list has index -1, so the rebuild that follows scrolls to the
        // selected one.
        selectedPlace = -1;
        Rebuild();
    }

    protected override void Disabled() => HeroManager.Instance.HeroesChanged -= OnHeroesChanged;

    protected override void Rebuild()
    {
        var heroes = HeroManager.Instance.Heroes;
        if (heroes.Count == 0)
        {
            return;
        }

        // A hero whose looks were changed is another object with the same id.
        SelectHero(heroes.Find(hero => hero.Id == SelectedHero?.Id) ?? heroes.MaxBy(hero => hero.TalentLevel)!);
        // LINQ's ordering is stable, so heroes with equal keys keep their roster order and tiles
        // don't jump about between rebuilds.
        var sorted = Sorted(heroes).ToList();
        TitleLabel.Text = $"Heroes\n({heroes.Count}/{GameDefinitions.GetMaxHeroCount()})";
        SortButtonLabel.Text = $"SORT: {sortOrder}";
        // As many columns as heroes puts them all in a single row.
        HeroSelectionGrid.Columns = heroes.Count;
        HeroSelectionGrid.Fill(sorted, HeroIconPrefab, (HeroSmallIconScript tile, JobBasedHeroViewModel hero) =>
        {
            tile.Set(hero).WithClickCallback(SelectHero);
            // Set without notice, as a notified toggle could select the hero again in the middle
            // of the fill.
            tile.Object.Get<Toggle>()!.Set(hero == SelectedHero, notify: false);
        });

        // Who grows stronger moves, and stays in sight.
        if (sorted.IndexOf(SelectedHero!) is var place && place != selectedPlace)
        {
            selectedPlace = place;
            HeroSelectionGrid.Show<JobBasedHeroViewModel>(hero => hero == SelectedHero);
        }
    }

    private void OnHeroesChanged(IReadOnlyList<JobBasedHeroViewModel> heroes) => MarkChanged();

    /// <summary>
    /// Job compares just the first two characters of the name, "Sh" for "Shinigami", so names need
    /// at least two, and jobs that share them are not told apart.
    /// </summary>
    private IEnumerable<JobBasedHeroViewModel> Sorted(IEnumerable<JobBasedHeroViewModel> heroes) => sortOrder switch
    {
        HeroSortOrder.Talent => heroes.OrderByDescending(hero => hero.TalentLevel),
        HeroSortOrder.Level => heroes.OrderByDescending(hero => hero.Level),
        HeroSortOrder.Job => heroes.OrderBy(hero => hero.ActiveJob.Job.Name[..2], StringComparer.Ordinal),
        _ => heroes.OrderByDescending(hero => hero.PowerRating),
    };
}
