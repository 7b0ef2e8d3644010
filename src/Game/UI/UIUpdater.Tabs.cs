namespace Vellumbra.UI;

public partial class UIUpdater
{
    /// <summary>A page lies over the battlefield.</summary>
    public bool IsFieldCovered => TabsContainer.IsActive || WorldSelectionPanel?.IsActive == true || WorldMap?.IsActive == true;

    /// <summary>A page or popup lies over it, so nothing there should be heard.</summary>
    public bool IsFieldHidden => IsFieldCovered || Engine.Canvas.HasBackdrop;

    /// <summary>Opens or closes the map's page. To let it open anew, pass false first.</summary>
    public void SetWorldOrZoneVisibility(bool state) => MapButton.Value = state;

    /// <summary>A tab went on or off. The map's shows the worlds while the player is in no zone.</summary>
    public void OnTabChanged(SceneObject changeTo, bool state)
    {
        var isMap = changeTo == WorldMap;
        var isInZone = Engine.One<StageManager>()?.IsInZone() == true;
        changeTo.Active = state && (!isMap || isInZone);
        if (isMap)
        {
            WorldSelectionPanel?.Active = state && !isInZone;
        }

        TabsContainer.Active = state && changeTo.Parent == TabsContainer;
        SideButtons.Active = !state || isMap;
        TimedOffers.Active = !state;
        SetQuorrelStruggleOverlayVisibility(!IsFieldCovered && Engine.One<MenuButtonPanelScript>()?.IsShowingGameButtons() != true);
        PlayPage(state);
        Engine.Input.Rest();
        Engine.One<ScrollManager>()?.FollowCamYOffset = state ? CoveredViewOffset : 0;
    }

    /// <summary>A page that opens in the place of another is heard alone, and so is one that nobody has opened yet: not at all.</summary>
    private void PlayPage(bool opens)
    {
        if (ManagersInitializer.IsGameReady && Engine.One<SFXCollection>() is { } sounds)
        {
            Engine.Post(() =>
            {
                if (opens || !IsFieldCovered)
                {
                    PlayOneOf(opens ? sounds.PanelOpenClips : sounds.PanelCloseClips);
                }
            });
        }
    }

    /// <summary>Closes the open page; the battle behind it comes into sight.</summary>
    public void CloseTabs()
    {
        foreach (var tab in Object.GetAllBelow<Toggle>(true).Where(tab => tab.Group == MapButton.Group))
        {
            tab.Value = false;
        }
    }
}
