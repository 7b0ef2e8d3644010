using Vellumbra.Drawing;
using Vellumbra.Sound;

namespace Vellumbra;

public sealed partial class Engine
{
    public Camera Camera => field ??= new Camera(this);

    /// <summary>True while somebody looks. What only pleases the eye costs nothing in a game without a window.</summary>
    public bool IsShown { get; set; }

    /// <summary>Set by the window, if there is a device.</summary>
    public ISoundOut? SoundOut { get; set; }
}
