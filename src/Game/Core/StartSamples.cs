namespace Vellumbra.Core;

/// <summary>The loading screen halfway.</summary>
internal sealed class StartSample() : Sample("start", engine =>
{
    engine.Templates.Find("Start").Build();
    LoadingScript.UpdateProgress("Loading User Data...", 0.56f);
});

/// <summary>The settings of a new player.</summary>
internal sealed class SettingsSample() : ScreenSample<SettingsDialogScript>(dialog => dialog.Show());
