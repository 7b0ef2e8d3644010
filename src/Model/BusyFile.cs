namespace Vellumbra.Model;

/// <summary>Files that another program may hold for a moment, as virus scanners do with those that have just been written.</summary>
public static class BusyFile
{
    /// <inheritdoc cref="Use"/>
    public static void Change(string path, Action change) => Use(path, "changed", () =>
    {
        change();
        return true;
    });

    /// <summary>Tries again for some five seconds.</summary>
    /// <exception cref="IOException">The file still can't be used.</exception>
    public static T Use<T>(string path, string how, Func<T> use)
    {
        for (var pause = 10; ; pause *= 2)
        {
            try
            {
                return use();
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (pause > 3000)
                {
                    throw new IOException($"{path} can't be {how}. Another program may be using it. ({e.Message})", e);
                }

                Thread.Sleep(pause);
            }
        }
    }
}
