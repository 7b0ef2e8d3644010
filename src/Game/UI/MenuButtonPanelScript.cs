namespace Vellumbra.UI;

/// <summary>Shows either the menus' buttons or those of a battle.</summary>
public sealed class MenuButtonPanelScript : Single<MenuButtonPanelScript>
{
    private SceneObject? buttonGrid;

    public SceneObject GameButtonGrid { get; set; }

    public SceneObject MenuButtonGrid { get; set; }

    public Toggle PvpButton { get; set; }

    public Toggle DungeonButton { get; set; }

    public void ShowGameButtons() => Switch(MenuButtonGrid, GameButtonGrid);

    public void ShowMenuButtons() => Switch(GameButtonGrid, MenuButtonGrid);

    public void SwitchToGrid(SceneObject grid)
    {
        buttonGrid?.Active = false;
        buttonGrid = grid;
        grid.Active = true;
    }

    public bool IsShowingGameButtons() => buttonGrid == GameButtonGrid;

    /// <summary>Its listeners open or close the page.</summary>
    public void TogglePvpButton() => PvpButton.Value = !PvpButton.Value;

    public void ToggleDungeonButton() => DungeonButton.Value = !DungeonButton.Value;

    /// <summary>The tabs of the buttons that go close their pages themselves.</summary>
    private void Switch(SceneObject from, SceneObject to)
    {
        from.GetAllBelow<Toggle>().FindAll(toggle => toggle.Group != null).ForEach(toggle => toggle.Value = false);
        SwitchToGrid(to);
        if (Engine.One<UIUpdater>() is { } bars)
        {
            bars.SetQuorrelStruggleOverlayVisibility(to == MenuButtonGrid && !bars.IsFieldCovered);
        }
    }
}
