using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Vellumbra.Desktop;

internal enum WindowEventKind : uint
{
    Window = 0x200,
    KeyDown = 0x300,
    Text = 0x303,
    MouseMove = 0x400,
    MouseDown = 0x401,
    MouseUp = 0x402,
    MouseWheel = 0x403,
}

/// <summary>
/// Something that has happened to a window, laid out as the window library tells it. The fields share their places: which of
/// them hold something depends on the kind.
/// </summary>
[StructLayout(LayoutKind.Explicit, Size = 56)]
internal struct WindowEvent
{
    /// <summary>The code of a key that writes nothing is its place on the keyboard and this.</summary>
    public const int KeyPlace = 1 << 30;

    [FieldOffset(0)]
    public WindowEventKind Kind;

    /// <summary>What has happened to the window itself.</summary>
    [FieldOffset(12)]
    public byte Change;

    [FieldOffset(12)]
    public TextBytes TypedText;

    /// <summary>The key is still held, and the system tells of it again and again.</summary>
    [FieldOffset(13)]
    public bool IsRepeated;

    [FieldOffset(16)]
    public byte Button;

    [FieldOffset(20)]
    public int X;

    [FieldOffset(24)]
    public int Y;

    [FieldOffset(20)]
    public int KeyCode;

    /// <summary>The keys held with it.</summary>
    [FieldOffset(24)]
    public ushort Held;

    /// <summary>Of a wheel that turns sideways, or of fingers that wipe so on a touchpad; positive to the right.</summary>
    [FieldOffset(28)]
    public float NotchesAside;

    /// <summary>Of the wheel; a touchpad turns it by parts.</summary>
    [FieldOffset(32)]
    public float Notches;

    public readonly string Text
    {
        get
        {
            ReadOnlySpan<byte> bytes = TypedText;
            return Encoding.UTF8.GetString(bytes[..bytes.IndexOf((byte)0)]);
        }
    }

    /// <summary>UTF-8 with a zero at its end.</summary>
    [InlineArray(32)]
    public struct TextBytes
    {
        private byte first;
    }
}
