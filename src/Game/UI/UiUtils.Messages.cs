namespace Vellumbra.UI;

/// <summary>Messages that may come from any thread, also before the first screen.</summary>
public static partial class UiUtils
{
    public static void ShowTerminalConnectionDialog() => ShowLastMessage(
        "There was an error contacting the server. It may be down for maintainence or your internet connection could be unstable. Please restart to try again.",
        "Error");

    public static void ShowAccountLockedDialog() => ShowLastMessage("This account has been suspended. Please contact support.");

    public static void ShowMessage(string text) => Show(text, "Information", null);

    /// <summary>Stops the game; closing the message ends it.</summary>
    public static void ShowLastMessage(string text, string title = "Information")
    {
        var engine = Engine.Current;
        engine.Post(() => engine.TimeScale = 0);
        Show(text, title, engine.Quit);
    }

    private static void Show(string text, string title, Action? closed)
    {
        Log.Error(text);
    }
}
