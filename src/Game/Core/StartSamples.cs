using Vellumbra.UI;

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
public sealed class SettingsSample : ISample
{
    public string Name => "settings";

    public void Show(Engine engine)
    {
        engine.Canvas.Build("Interface");
        SettingsDialogScript.Instance.Show();
    }
}
