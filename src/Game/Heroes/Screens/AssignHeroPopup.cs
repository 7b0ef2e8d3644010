namespace Vellumbra.Heroes.Screens;

/// <summary>Lets the player choose one of his heroes for another screen.</summary>
public sealed class AssignHeroPopup : Popup<AssignHeroPopup>
{
    private int position;
    private string answer = "";
    private Action<JobBasedHeroViewModel, int>? assign;

    public Template SlotPrefab { get; set; }

    public Grid Grid { get; set; }

    public ScrollView ScrollView { get; set; }

    /// <summary>Shows when there is nobody to choose.</summary>
    public SceneObject NobodyLabel { get; set; }

    /// <param name="position">Handed back with the hero.</param>
    /// <param name="answer">What the button that chooses a hero says.</param>
    /// <param name="caption">What is to be read below each face, if not the hero's name.</param>
    public AssignHeroPopup Show(
        int position, Action<JobBasedHeroViewModel, int> onAssign, IEnumerable<JobBasedHeroViewModel> excludedHeroes, string answer = "Add", Func<JobBasedHeroViewModel, string>? caption = null)
    {
        (this.position, this.answer, assign) = (position, answer, onAssign);
        List<JobBasedHeroViewModel> heroes = [.. HeroManager.Instance.Heroes
            .ExceptBy(excludedHeroes.Select(hero => hero.Id), hero => hero.Id)
            .OrderByDescending(hero => hero.Level)
            .ThenByDescending(hero => hero.TalentLevel)];
        NobodyLabel.Active = heroes.Count == 0;
        ScrollView.ResetPosition();
        Grid.Fill(heroes, SlotPrefab, (HeroSmallIconScript tile, JobBasedHeroViewModel hero) =>
        {
            tile.Set(hero).WithClickCallback(OnHeroClicked);
            if (caption != null)
            {
                tile.NameLabel!.Text = caption(hero);
            }
        });
        return Open();
    }

    private void OnHeroClicked(JobBasedHeroViewModel hero) => HeroDetailsPopup.Instance.Show(hero).WithOptionButton(answer, AssignHero);

    private void AssignHero(JobBasedHeroViewModel hero)
    {
        Close();
        assign?.Invoke(hero, position);
    }
}
