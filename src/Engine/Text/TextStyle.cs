namespace Vellumbra.Text;

/// <summary>The five hands the game writes in, each with its size on the canvas.</summary>
public enum TextFont
{
    /// <summary>30</summary>
    Body,

    /// <summary>24</summary>
    Small,

    /// <summary>40, also on buttons</summary>
    Title,

    /// <summary>52</summary>
    Heading,

    /// <summary>30; amounts, levels, times</summary>
    Number,
}

public enum TextAlign
{
    Centre,
    Left,
    Right,
}

public enum TextVertical
{
    Middle,
    Top,
    Bottom,
}

/// <summary>What becomes of a text that is too long for its place.</summary>
public enum Overflow
{
    /// <summary>Goes down one size, then ends in "…".</summary>
    Shrink,

    /// <summary>Ends in "…".</summary>
    Cut,

    /// <summary>Goes on over the lower edge: for places that grow with their text.</summary>
    Spill,
}

/// <summary>How a text is set. Two styles with the same values are equal.</summary>
public sealed record TextStyle
{
    public static readonly TextStyle Body = new();

    public TextFont Font { get; init; }

    /// <summary>Canvas units; 0 is the font's own size. The game uses 52, 40, 30 and 24.</summary>
    public float Size { get; init; }

    public TextAlign Align { get; init; }

    public TextVertical Vertical { get; init; }

    /// <summary>Times the usual distance between lines.</summary>
    public float LineSpacing { get; init; } = 1;

    /// <summary>Width of the ink around each letter in canvas units; 4 for texts over pictures.</summary>
    public float Outline { get; init; }

    public Overflow Overflow { get; init; }

    /// <summary>For text in ink: colours that the text names come out darker.</summary>
    public bool IsOnParchment { get; init; }
}
