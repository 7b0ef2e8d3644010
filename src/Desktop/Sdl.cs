using System.Runtime.InteropServices;

namespace Vellumbra.Desktop;

/// <summary>The few things that the window library can do and MonoGame doesn't pass on.</summary>
internal static partial class Sdl
{
    private const string Library = "SDL2";
    private const uint Minimised = 0x40;
    private const uint Maximised = 0x80;
    private const uint ErrorBox = 0x10;
    private const uint InformationBox = 0x40;
    private const int UntilFocused = 2;

    /// <summary>On a small screen a higher message would hide its button.</summary>
    private const int LinesOfMessage = 20;

    static Sdl() => NativeLibrary.SetDllImportResolver(typeof(Sdl).Assembly, static (name, assembly, path) => name != Library ? 0 : NativeLibrary.Load(
        OperatingSystem.IsWindows() ? "SDL2.dll" : OperatingSystem.IsMacOS() ? "libSDL2-2.0.0.dylib" : "libSDL2-2.0.so.0", assembly, path));

    /// <summary>True when windows exist only in memory.</summary>
    public static bool IsUnseen => Marshal.PtrToStringUTF8(GetCurrentVideoDriver()) is null or "offscreen" or "dummy";

    public static string ClipboardText
    {
        get
        {
            var text = GetClipboardText();
            try
            {
                return Marshal.PtrToStringUTF8(text) ?? "";
            }
            finally
            {
                Free(text);
            }
        }
        set => _ = SetClipboardText(value);
    }

    /// <summary>Has everything that happens to windows told at once and in order, until the program ends. The call may come on any thread.</summary>
    public static unsafe void Listen(Action<WindowEvent> hear)
    {
        EventWatch watch = (_, happened) =>
        {
            hear(*happened);
            return 0;
        };

        // Native code doesn't keep it from being collected.
        GCHandle.Alloc(watch);
        AddEventWatch(watch, 0);
    }

    /// <summary>Sets a variable where the native libraries look for it, unless it is set.</summary>
    public static void SetVariable(string name, string value) => _ = SetEnvironment(name, value, 0);

    /// <summary>
    /// Where to put the next window so that it stands where this one does. On X11 a window is placed before it has a frame, and
    /// the frame's corner then takes the place meant for the window's own.
    /// </summary>
    public static (int X, int Y) PlaceOf(nint window)
    {
        GetWindowPosition(window, out var x, out var y);
        return Marshal.PtrToStringUTF8(GetCurrentVideoDriver()) == "x11" && GetWindowBordersSize(window, out var top, out var left, out _, out _) == 0 ? (x - left, y - top) : (x, y);
    }

    [LibraryImport(Library, EntryPoint = "SDL_SetWindowMinimumSize")]
    public static partial void SetLeastSize(nint window, int width, int height);

    [LibraryImport(Library, EntryPoint = "SDL_MaximizeWindow")]
    public static partial void Maximise(nint window);

    public static bool IsMinimised(nint window) => (GetWindowFlags(window) & Minimised) != 0;

    public static bool IsMaximised(nint window) => (GetWindowFlags(window) & Maximised) != 0;

    /// <summary>Lets the window's entry in the task bar blink until the player looks.</summary>
    public static void Flash(nint window) => _ = FlashWindow(window, UntilFocused);

    /// <summary>Shows a window before all others, also one that was minimised.</summary>
    public static void Raise(nint window)
    {
        if (IsMinimised(window))
        {
            RestoreWindow(window);
        }

        RaiseWindow(window);
    }

    /// <summary>The parts of the displays that no task bar covers, the main one's first; none if there is no display.</summary>
    public static List<WindowPlace> Desks()
    {
        List<WindowPlace> desks = [];
        while (GetDisplayUsableBounds(desks.Count, out var area) == 0)
        {
            desks.Add(new WindowPlace(area.X, area.Y, area.Width, area.Height, IsMaximised: false));
        }

        return desks;
    }

    /// <summary>Tells the player something before there is a game. Does nothing where no window can be opened.</summary>
    public static void ShowMessage(string message, bool isError)
    {
        try
        {
            _ = ShowSimpleMessageBox(isError ? ErrorBox : InformationBox, "Vellumbra", string.Join('\n', message.Split('\n').Take(LinesOfMessage)), 0);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException or BadImageFormatException)
        {
            // The message already stands on the terminal.
        }
    }

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private unsafe delegate int EventWatch(nint data, WindowEvent* happened);

    [LibraryImport(Library, EntryPoint = "SDL_AddEventWatch")]
    private static partial void AddEventWatch(EventWatch watch, nint data);

    [LibraryImport(Library, EntryPoint = "SDL_GetCurrentVideoDriver")]
    private static partial nint GetCurrentVideoDriver();

    [LibraryImport(Library, EntryPoint = "SDL_GetClipboardText")]
    private static partial nint GetClipboardText();

    [LibraryImport(Library, EntryPoint = "SDL_SetClipboardText", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetClipboardText(string text);

    [LibraryImport(Library, EntryPoint = "SDL_free")]
    private static partial void Free(nint memory);

    [LibraryImport(Library, EntryPoint = "SDL_setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetEnvironment(string name, string value, int overwrite);

    [LibraryImport(Library, EntryPoint = "SDL_GetWindowPosition")]
    private static partial void GetWindowPosition(nint window, out int x, out int y);

    [LibraryImport(Library, EntryPoint = "SDL_GetWindowBordersSize")]
    private static partial int GetWindowBordersSize(nint window, out int top, out int left, out int bottom, out int right);

    [LibraryImport(Library, EntryPoint = "SDL_GetWindowFlags")]
    private static partial uint GetWindowFlags(nint window);

    [LibraryImport(Library, EntryPoint = "SDL_FlashWindow")]
    private static partial int FlashWindow(nint window, int operation);

    [LibraryImport(Library, EntryPoint = "SDL_RestoreWindow")]
    private static partial void RestoreWindow(nint window);

    [LibraryImport(Library, EntryPoint = "SDL_RaiseWindow")]
    private static partial void RaiseWindow(nint window);

    [LibraryImport(Library, EntryPoint = "SDL_GetDisplayUsableBounds")]
    private static partial int GetDisplayUsableBounds(int display, out Area area);

    [LibraryImport(Library, EntryPoint = "SDL_ShowSimpleMessageBox", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int ShowSimpleMessageBox(uint kind, string title, string message, nint window);

    [StructLayout(LayoutKind.Sequential)]
    private struct Area
    {
        public int X;
        public int Y;
        public int Width;
        public int Height;
    }
}
