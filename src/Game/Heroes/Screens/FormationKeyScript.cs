/*
 * Fills a grid with five buttons, one for each formation of a kind, and marks the chosen one; a
 * press runs the Click action that Fill gave to that button.
 */
namespace Vellumbra.Heroes.Screens;

/// <summary>Chooses one of the five formations of a kind.</summary>
public sealed class FormationKeyScript : Component
{
    private const int KeysOfKind = 5;

    public Label Caption { get; set; }

    /// <summary>Lies below the chosen one.</summary>
    public SceneObject ButtonFocus { get; set; }

    public Action? Click { get; private set; }

    public static void Fill(Grid grid, Template button, FormationKey first, FormationKey chosen, Action<FormationKey> choose) =>
        grid.Fill(Enumerable.Range(0, KeysOfKind), button, (FormationKeyScript one, int index) =>
        {
            // The five keys of a kind need consecutive values: index 2 yields first + 2, with the
            // caption 3 unless it is a defence key.
            var key = first + index;
            one.Caption.Text = key is FormationKey.CLASSIC_PVP_DEFENCE or FormationKey.ELO_5V5_PVP_DEFENCE ? "DEFENCE" : $"{index + 1}";
            one.ButtonFocus.Active = key == chosen;
            one.Click = () => choose(key);
        });

    public void Choose() => Click?.Invoke();
}
