namespace Vellumbra.Desktop;

/// <summary>The folder of the saved game, kept from a second start as long as this one runs. The second calls the first, whose window then comes to the front.</summary>
internal sealed class DataFolder : IDisposable
{
    private const int AnswerSeconds = 5;

    private FileStream? padlock;
    private readonly string call;

    /// <exception cref="UserException">The folder can't be written, or a running game has it and doesn't answer.</exception>
    public DataFolder(string path)
    {
        call = Path.Combine(path, "call");
        try
        {
            Directory.CreateDirectory(path);
            Lock(path);
        }
        catch (IOException e) when (File.Exists(Path.Combine(path, "lock")) && Try(() => File.WriteAllText(call, "")))
        {
            // A game whose window has just closed doesn't answer any more, but soon leaves the folder.
            if (!SpinWait.SpinUntil(() => !File.Exists(call) || Try(() => Lock(path)), TimeSpan.FromSeconds(AnswerSeconds)))
            {
                throw new UserException($"Vellumbra is already running with the game saved in {path}.\nA second one needs a folder of its own: --data DIR.", e);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new UserException($"The game can't be saved in {path}: {e.Message}\nChoose another folder with --data DIR.", e);
        }

        if (!IsTaken)
        {
            // Nobody else answers it, and the new window needn't come to the front again.
            TakeCall();
        }
    }

    /// <summary>A running game has the folder, and has come to the front.</summary>
    public bool IsTaken => padlock == null;

    /// <summary>Whether there was a second start since this was asked last.</summary>
    public bool TakeCall() => File.Exists(call) && Try(() => File.Delete(call));

    public void Dispose() => padlock?.Dispose();

    private void Lock(string path) => padlock = new FileStream(Path.Combine(path, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);

    private static bool Try(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
