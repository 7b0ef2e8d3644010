namespace Vellumbra.Heroes.Screens;

/// <summary>Lets the player choose one of his heroes for another screen.</summary>
public sealed class AssignHeroPopup : Popup<AssignHeroPopup>
{
    private int position;
    private Action<JobBasedHeroViewModel, int>? assign;

    public Template SlotPrefab { get; set; }

    public Grid Grid { get; set; }

    public ScrollView ScrollView { get; set; }

    /// <summary>Shows when there is nobody to choose.</summary>
    public SceneObject NobodyLabel { get; set; }

    /// <param name="position">Handed back with the hero.</param>
    public AssignHeroPopup Show(int position, Action<JobBasedHeroViewModel, int> onAssign, IEnumerable<JobBasedHeroViewModel> excludedHeroes)
    {
        (this.position, assign) = (position, onAssign);
        List<JobBasedHeroViewModel> heroes = [.. HeroManager.Instance.Heroes
            .ExceptBy(excludedHeroes.Select(hero => hero.Id), hero => hero.Id)
            .OrderByDescending(hero => hero.Level)
            .ThenByDescending(hero => hero.TalentLevel)];
        NobodyLabel.Active = heroes.Count == 0;
        ScrollView.ResetPosition();
        Grid.Fill(heroes, SlotPrefab, (HeroSmallIconScript tile, JobBasedHeroViewModel hero) => tile.Set(hero).WithClickCallback(OnHeroClicked));
        return Open();
    }

    private void OnHeroClicked(JobBasedHeroViewModel hero) => HeroDetailsPopup.Instance.Show(hero).WithOptionButton("Add", AssignHero);

    private void AssignHero(JobBasedHeroViewModel hero)
    {
        Close();
        assign?.Invoke(hero, position);
    }
}
