/*
 * Puts up the "Start" template with its progress at 0.56, so the loading screen shows without
 * loading.
 */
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
