/*
 * Lets the player leaf through the statistics of the battle, one table to a page. NextStat and
 * PrevStat hand an index to ShowPage, which wraps it and has PopulateStatsGrid rebuild both grids
 * from nothing. The result must be set before any of this runs; Show does so and then opens page
 * 0.
 */
using Vellumbra.Figures;

namespace Vellumbra.Levels;

public sealed partial class StageCompletePopup
{
    private const int BestHeroes = 4;

    public int CurrentStatIndex { get; private set; }

    public Label StatsHeaderLabel { get; set; }

    /// <summary>The best heroes themselves.</summary>
    public Grid StatsGrid { get; set; }

    /// <summary>Their names and what they have done.</summary>
    public Grid OverlayGrid { get; set; }

    public Template HeroStatOverlayPrefab { get; set; }

    /// <summary>The same for the first of them.</summary>
    public Template FirstHeroStatOverlayPrefab { get; set; }

    /// <summary>Shows in place of the best heroes where there are none.</summary>
    public SceneObject EmptyLabel { get; set; }

    public void NextStat() => ShowPage(CurrentStatIndex + 1);

    /// <summary>
    /// The count is added because % keeps the sign in C#. With three tables, going back from page 0
    /// gives 0 - 1 + 3 = 2, the last page.
    /// </summary>
    public void PrevStat() => ShowPage(CurrentStatIndex - 1 + result.Statistics.Count);

    private void ShowPage(int index)
    {
        // Wraps past the end: with three tables, index 3 becomes page 0. There must be at least
        // one table, as % by zero throws.
        CurrentStatIndex = index % result.Statistics.Count;
        var (title, table) = result.Statistics.GetAt(CurrentStatIndex);
        PopulateStatsGrid(table, title);
    }

    private void PopulateStatsGrid(StatTable table, string title)
    {
        StatsHeaderLabel.Text = title;
        SceneObjectUtils.ClearChildren(StatsGrid.Object);
        SceneObjectUtils.ClearChildren(OverlayGrid.Object);
        // Filters before taking four, so that units which aren't heroes use up no places. Heroes
        // of both sides compete in the same list.
        foreach (var (unit, value) in table.Where(entry => entry.Key is JobBasedHeroViewModel).OrderByDescending(entry => entry.Value).Take(BestHeroes))
        {
            var hero = (JobBasedHeroViewModel)unit;
            var figure = UiUtils.CreateHeroPreview(StatsGrid.Object, hero, Icon).GetBelow<Figure>(alsoInactive: true);
            // Fireworks serve as the sign of a victory here, so they must be set before the page
            // is shown. The figure may be missing; then nobody cheers.
            if (Fireworks.Active)
            {
                figure?.Play("Cheer");
            }

            // An empty grid marks the best hero, which relies on the children having been cleared
            // above.
            var overlay = SceneObjectUtils.AddChild(OverlayGrid.Object, OverlayGrid.Object.Children.Count == 0 ? FirstHeroStatOverlayPrefab : HeroStatOverlayPrefab);
            var caption = overlay.Get<HeroStatOverlayScript>()!.Set(hero, hero.Name, UiUtils.AbbreviateNumber(value, 2));
            if (hero.PlayerId != ServerManager.GetPlayerId())
            {
                caption.TopText.Colour = UnitOverlayScript.EnemyNameColor;
            }
        }

        EmptyLabel.Active = StatsGrid.Object.Children.Count == 0;
        StatsGrid.Reposition();
        OverlayGrid.Reposition();
    }
}
