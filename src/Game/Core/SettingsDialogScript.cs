using System.Reflection;

namespace Vellumbra.Core;

/// <summary>The player's switches. Each toggle bears the name of its setting; nothing is kept until the player saves.</summary>
public sealed class SettingsDialogScript : Popup<SettingsDialogScript>
{
    private readonly List<(Toggle Toggle, PropertyInfo Setting)> switches = [];

    public Grid SettingsGrid { get; set; }

    public void Show()
    {
        foreach (var (toggle, setting) in switches)
        {
            // A setting that was never touched counts as on.
            toggle.Set((bool?)setting.GetValue(GameSettings.Instance) ?? true);
        }

        Open();
        SettingsGrid.Reposition();
    }

    public void CloseAndSave()
    {
        foreach (var (toggle, setting) in switches)
        {
            setting.SetValue(GameSettings.Instance, toggle.Value);
        }

        GameSettings.Save();
        Close();
        ChatManager.UpdateWorldChatButton();
        Engine.One<ItemManager>()?.NotifyItemsChanged();
    }

    protected override void Created()
    {
        foreach (var toggle in SettingsGrid.Object.GetAllBelow<Toggle>(alsoInactive: true))
        {
            switches.Add((toggle, typeof(GameSettings).GetProperty(toggle.Object.Name) ?? throw new ContentException($"There is no setting \"{toggle.Object.Name}\".")));
        }
    }
}
