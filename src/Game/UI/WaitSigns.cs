namespace Vellumbra.UI;

/// <summary>
/// Shows the player that screens wait for the server: each has its sign until its own answer is there, whatever becomes of the
/// others.
/// </summary>
internal sealed class WaitSigns
{
    private readonly List<string?> waits = [];

    /// <param name="text">For the wait screen; without one the menus show their small sign.</param>
    public void Add(string? text)
    {
        waits.Add(text);
        Show(text);
    }

    public void Remove(string? text)
    {
        waits.Remove(text);
        Show(text);
    }

    /// <summary>Brings the sign of that kind in line with who waits.</summary>
    private void Show(string? text)
    {
        if (text == null)
        {
            Engine.Current.One<UIUpdater>()?.SetMenuPanelLoading(waits.Contains(null));
        }
        else if (waits.FindLast(wait => wait != null) is { } latest)
        {
            FullScreenLoadDialog.Instance.Show(latest);
        }
        else
        {
            FullScreenLoadDialog.Instance.Close();
        }
    }
}
