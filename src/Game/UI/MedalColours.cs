namespace Vellumbra.UI;

/// <summary>How a row shines: the light behind its picture, and the line around it.</summary>
public sealed record MedalColours(Colour Light, Colour Border)
{
    public static MedalColours Gold { get; } = new(new(0.8f, 0.59f, 0.42f), new(1, 0.63f, 0));

    public static MedalColours Silver { get; } = new(new(0.81f, 0.75f, 0.7f), new(0.63f, 0.63f, 0.63f));

    public static MedalColours Bronze { get; } = new(new(0.65f, 0.44f, 0.26f), new(0.6f, 0.24f, 0));

    public static MedalColours None { get; } = new(new(0.51f, 0.3f, 0.13f), new(0.33f, 0.24f, 0.22f));
}
