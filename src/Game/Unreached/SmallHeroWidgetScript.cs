using Vellumbra.Text;

namespace Vellumbra.Unreached;

/// <summary>A hero to be dragged to where it shall fight. It follows the hero's level.</summary>
public sealed class SmallHeroWidgetScript : DragItem
{
    private JobBasedHeroViewModel? hero;
    private Func<JobBasedHeroViewModel, SceneObject, bool>? accepts;

    public Label HeroNameLabel { get; set; }

    public Label HeroLevelLabel { get; set; }

    public Label HeroClassLabel { get; set; }

    public Sprite AvatarIcon { get; set; }

    /// <param name="hero">The hero shown.</param>
    /// <param name="accepts">Told what the hero was dropped on; with a no it returns.</param>
    public void SetItem(JobBasedHeroViewModel hero, Func<JobBasedHeroViewModel, SceneObject, bool> accepts)
    {
        this.hero?.LevelChanged -= Refresh;
        (this.hero, this.accepts) = (hero, accepts);
        hero.LevelChanged += Refresh;
        Refresh();
    }

    public override void OnDragDropRelease(SceneObject? surface) =>
        base.OnDragDropRelease(surface != null && accepts!(hero!, surface) ? surface : null);

    protected override void Reset()
    {
        hero?.LevelChanged -= Refresh;
        hero = null;
    }

    private void Refresh()
    {
        HeroNameLabel.Text = Markup.Literal(hero!.Name);
        HeroLevelLabel.Text = $"Lvl {hero.Level}";
        HeroClassLabel.Text = hero.ActiveJob.Job.Name;
        AvatarIcon.Picture = hero.ActiveJob.Job.Icon;
    }
}
