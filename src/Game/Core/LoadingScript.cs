namespace Vellumbra.Core;

public class LoadingScript : Single<LoadingScript>
{
    /// <summary>Says what is being done, and how much of the start lies behind. May come from any thread, or from games without a loading screen.</summary>
    public static void UpdateProgress(string text, float value) => Engine.Current.Post(() => _ = (text, value));
}
