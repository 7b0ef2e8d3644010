namespace Vellumbra.Core;

/// <summary>The loading screen halfway.</summary>
public sealed class StartSample : ISample
{
    public string Name => "start";

    public void Show(Engine engine)
    {
        engine.Templates.Find("Start").Build();
        LoadingScript.UpdateProgress("Loading User Data...", 0.56f);
    }
}

/// <summary>The settings of a new player.</summary>
internal sealed class SettingsSample : ScreenSample<SettingsDialogScript>
{
    protected override void Open(SettingsDialogScript dialog) => dialog.Show();
}
