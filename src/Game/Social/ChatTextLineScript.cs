using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>What a player said. The line is as high as its text.</summary>
public sealed class ChatTextLineScript : Component
{
    private const float Margins = 25;

    private Action? clickAction;

    public Label Words { get; set; }

    /// <summary>The name in its colour, and the words, without the bad ones unless the player wants them.</summary>
    public static string Describe(ChatMessageLine line)
    {
        var message = line.Message ?? "";
        return $"[4FA3D9]{Markup.Literal(line.PlayerName ?? "")}[-]: {Markup.Literal(GameSettings.Instance.ProfanityFilter == false ? message : GameExtensions.MaskBadWords(message))}";
    }

    /// <param name="clickAction">None for a line that is not sent yet. It is pale.</param>
    public void Set(ChatMessageLine line, Action? clickAction)
    {
        this.clickAction = clickAction;
        (Words.Text, Words.Alpha) = (Describe(line), clickAction == null ? 0.5f : 1);
        var row = Get<Button>()!;
        row.Size = row.Size with { Y = Words.TextSize.Y + Margins };
    }

    public void TextClicked() => clickAction?.Invoke();
}
