using System.Text.Json;

namespace Vellumbra.Desktop;

/// <summary>Where a window stands, in pixels of the desktop; remembered from one game to the next.</summary>
internal sealed record WindowPlace(int X, int Y, int Width, int Height, bool IsMaximised)
{
    private const string FileName = "window.json";

    public static WindowPlace? Read(string folder)
    {
        try
        {
            return JsonSerializer.Deserialize<WindowPlace>(File.ReadAllText(Path.Combine(folder, FileName)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            return null;
        }
    }

    /// <summary>Whether the player finds it there: displays come and go.</summary>
    public bool IsOn(WindowPlace desk) =>
        Width <= desk.Width && Height <= desk.Height
        && X + (Width / 2) is var x && x >= desk.X && x < desk.X + desk.Width
        && Y + (Height / 2) is var y && y >= desk.Y && y < desk.Y + desk.Height;

    /// <summary>Whether it leaves nothing of the display free. Not every system tells a window that it has the full screen.</summary>
    public bool Fills(WindowPlace desk) => X <= desk.X && Y <= desk.Y && X + Width >= desk.X + desk.Width && Y + Height >= desk.Y + desk.Height;

    public void Write(string folder)
    {
        var file = Path.Combine(folder, FileName);
        try
        {
            File.WriteAllText(file + ".new", JsonSerializer.Serialize(this));
            File.Move(file + ".new", file, true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The window's place could not be saved: {e.Message}");
        }
    }
}
