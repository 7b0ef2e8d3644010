namespace Vellumbra.Heroes.Screens;

/// <summary>A place in a formation: a hero can be dropped on it, or chosen for it while it is empty.</summary>
public sealed class HeroFormationSlotScript : Component
{
    private Action? click;

    /// <summary>Holds the tile of the hero who stands here.</summary>
    public Grid DropGrid { get; set; }

    public Button Spot { get; set; }

    /// <summary>Shows when a dropped hero would change places with the one who stands here.</summary>
    public SceneObject? SwapSign { get; set; }

    public HeroSmallIconScript? Tile => DropGrid.Object.GetBelow<HeroSmallIconScript>();

    /// <param name="clickCallback">What a press on the empty place does, if anything.</param>
    public void Set(JobBasedHeroViewModel? hero, Template tile, Action<HeroSmallIconScript, JobBasedHeroViewModel> fill, Action? clickCallback)
    {
        click = clickCallback;
        Spot.CanUse = clickCallback != null;
        DropGrid.Fill(hero == null ? [] : new[] { hero }, tile, fill);
    }

    public void Click() => click?.Invoke();

    /// <summary>Shows the place as the named picture.</summary>
    public void Show(string spot, bool swaps)
    {
        Spot.Picture = Engine.Content!.FindPicture(spot);
        SwapSign?.Active = swaps;
    }
}
