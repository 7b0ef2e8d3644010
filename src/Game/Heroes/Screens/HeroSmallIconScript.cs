namespace Vellumbra.Heroes.Screens;

/// <summary>
/// A hero as a small tile: face, level and rank, and what can be done for it now. <see cref="Set"/> forgets what a press and
/// a drop did before; the rest is chained after it.
/// </summary>
public sealed class HeroSmallIconScript : DragItem
{
    private Action<JobBasedHeroViewModel>? click;
    private Action<JobBasedHeroViewModel, SceneObject, HeroSmallIconScript>? drop;

    public Sprite ShroudSprite { get; set; }

    public Sprite IconSprite { get; set; }

    public Label NameLabel { get; set; }

    public Label LevelLabel { get; set; }

    public Widget AvatarPlaceholder { get; set; }

    public SceneObject RankPlaceholder { get; set; }

    public SceneObject BreakthroughAvailableIndicator { get; set; }

    public SceneObject PromoteAvailableIndicator { get; set; }

    public SceneObject IsAvatarIndicator { get; set; }

    public JobBasedHeroViewModel? Hero { get; private set; }

    public HeroSmallIconScript Set(JobBasedHeroViewModel hero)
    {
        (Hero, click, drop) = (hero, null, null);
        ShroudSprite.Colour = UiUtils.GetColor(hero.TalentLevel);
        IconSprite.Picture = hero.ActiveJob.Job.Icon;
        NameLabel.Text = Text.Markup.Literal(hero.Name);
        LevelLabel.Text = UiUtils.AbbreviateNumber(hero.Level);
        BreakthroughAvailableIndicator.Active = hero.CanBreakThrough;
        PromoteAvailableIndicator.Active = hero.CanBePromoted && !hero.CanBreakThrough;
        IsAvatarIndicator.Active = HeroManager.Instance.AvatarHeroId == hero.Id;
        SceneObjectUtils.ClearChildren(AvatarPlaceholder.Object);
        UiUtils.CreateFacePreview(AvatarPlaceholder, hero);
        UiUtils.ShowRank(RankPlaceholder, hero);
        return this;
    }

    public HeroSmallIconScript WithClickCallback(Action<JobBasedHeroViewModel> clickCallback)
    {
        click = clickCallback;
        return this;
    }

    /// <summary>Lets the tile be dragged, and tells what it was dropped on.</summary>
    public HeroSmallIconScript WithDropCallback(Action<JobBasedHeroViewModel, SceneObject, HeroSmallIconScript> dropCallback)
    {
        (CanDrag, drop) = (true, dropCallback);
        return this;
    }

    public void Click() => click?.Invoke(Hero!);

    public void OnSelectionChanged(bool isSelected)
    {
        if (isSelected)
        {
            Click();
        }
    }

    public override void OnDragDropRelease(SceneObject? surface)
    {
        base.OnDragDropRelease(null);
        if (surface != null)
        {
            drop?.Invoke(Hero!, surface, this);
        }
    }
}
