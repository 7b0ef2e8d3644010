/*
 * Edits a single line of text held as a string plus two positions in it, the caret and the far end
 * of the selection. Typing, pasting, deleting and setting Value all end in Replace, which swaps
 * the selected stretch for the letters that pass the filter and the limit, and then reports a
 * change. Presses, drags and arrow keys only move the two positions. Draw scrolls the text so that
 * the caret stays in view, and LetterAt uses that same scroll to turn a pointer position back into
 * a place in the text.
 */
using System.Numerics;
using System.Text;
using Vellumbra.Content;
using Vellumbra.Drawing;
using Vellumbra.Text;

namespace Vellumbra.Widgets;

/// <summary>The letters that a text input takes, typed or set by code. Changing the filter leaves the text as it is.</summary>
public enum TextFilter
{
    None,

    /// <summary>A to Z, a to z, 0 to 9.</summary>
    Alphanumeric,

    /// <summary>The letters of every language.</summary>
    Letters,

    /// <summary>Digits, and a minus as the first character only.</summary>
    Integer,
}

/// <summary>One line to write in. Who drags over it selects letters, and who presses twice a word.</summary>
public sealed class TextInput : Widget, IDragOwner
{
    /// <summary>
    /// Room left free at the left and right of the text. Draw, Mark and LetterAt must all count
    /// with it, or letters, caret and presses drift apart.
    /// </summary>
    private const float Margin = 28;

    private string text = "";
    /// <summary>
    /// Lies between letters, from 0 (before the first) to text.Length (after the last).
    /// </summary>
    private int caret;
    /// <summary>
    /// The other end of the selection, on either side of the caret. Equal to the caret when nothing
    /// is selected.
    /// </summary>
    private int selectedFrom;
    /// <summary>
    /// How far the text is scrolled to the left. Draw brings it into range, so LetterAt works with
    /// the scroll last drawn.
    /// </summary>
    private float shift;
    /// <summary>
    /// Starts so far back that the first press can't count as the second of a pair.
    /// </summary>
    private double pressedAt = double.MinValue;

    public string Value
    {
        get => text;
        // Selects the whole text and replaces it, so code is held to the same filter and limit as
        // typing, null empties the text, and Change is called if the text differs.
        set
        {
            (caret, selectedFrom) = (text.Length, 0);
            Replace(value);
        }
    }

    public TextFilter Filter { get; set; }

    /// <summary>Most characters; 0 for no limit.</summary>
    public int Limit { get; set; }

    public bool SelectAllOnFocus { get; set; }

    public string Placeholder { get; set; } = "";

    /// <summary>
    /// Called after the text and both positions are settled, for changes by code as well as by the
    /// user.
    /// </summary>
    public Action<string>? Change { get; set; }

    /// <summary>Enter, while writing. Without it Enter goes on to the screen's main button.</summary>
    public Action? Submit { get; set; }

    /// <summary>Has a variant "…-focus" for while it is written in.</summary>
    public Picture? Picture { get; set; }

    /// <summary>A plain picture for the caret and the selection.</summary>
    public Picture? Caret { get; set; }

    public override bool TakesPointer => true;

    public bool TakesDrag => HasFocus;

    private bool HasFocus => Engine.Input.Focus == this;

    private (int From, int To) Selection => (Math.Min(caret, selectedFrom), Math.Max(caret, selectedFrom));

    /// <summary>Gives it the keyboard.</summary>
    public void Select()
    {
        Engine.Input.Focus = this;
        caret = text.Length;
        selectedFrom = SelectAllOnFocus ? 0 : caret;
    }

    public override void Draw(DrawList list)
    {
        // Only the opacity applies to the frame; the widget's colour tints the text and the marks.
        // Without a focus variant the plain picture stays.
        if (Picture != null)
        {
            list.Picture((HasFocus ? Engine.Content?.FindPicture(Picture.Name + "-focus") : null) ?? Picture, Place, Size, Colour.White.WithAlpha(Opacity));
        }

        var room = Size - new Vector2(2 * Margin, 0);
        var at = WidthOf(caret);
        // Keeps the caret within the room and leaves no needless gap after the text. With a room
        // of 200, a text 500 wide and the caret at 350, the scroll may be 150 to 300; a scroll
        // already in that range stays, so the text doesn't jump.
        shift = Math.Clamp(shift, Math.Max(0, at - room.X), Math.Max(0, Math.Min(at, WidthOf(text.Length) - room.X)));
        var (corner, area) = OnCanvas(room);
        list.PushClip(corner, area);
        if (HasFocus && Caret != null)
        {
            var (from, to) = (WidthOf(Selection.From), WidthOf(Selection.To));
            if (to > from)
            {
                Mark(list, from, to, 0.25f);
            }

            // Blinks: visible for the first 0.6 of each second.
            if (Engine.RealTime % 1 < 0.6)
            {
                Mark(list, at - 1.5f, at + 1.5f, 1);
            }
        }

        if (text.Length > 0 || Placeholder.Length > 0)
        {
            var layout = text.Length > 0 ? Set(text) : TextLayout.Of(Placeholder, TextStyle.Body);
            // Layouts are placed by their middle, so this puts the left edge of the text at the
            // left edge of the room, less the scroll.
            var middle = (layout.Size.X / 2) - (room.X / 2) - shift;
            list.Text(layout, Matrix3x2.CreateTranslation(middle, 0) * Place, text.Length > 0 ? Tint : Tint.WithAlpha(0.5f * Opacity));
        }

        list.PopClip();
    }

    public void DragBegan(Vector2 from) => selectedFrom = LetterAt(from);

    public void Dragged(Vector2 point, Vector2 by) => caret = LetterAt(point);

    protected internal override void Pressed(Vector2 point)
    {
        var isSecond = Engine.RealTime - pressedAt < Input.DoublePressSeconds;
        pressedAt = Engine.RealTime;
        if (!HasFocus)
        {
            // The press that brings the focus keeps the full selection if that is wanted;
            // otherwise it goes on to set the caret where it fell.
            Select();
            if (SelectAllOnFocus)
            {
                return;
            }
        }

        caret = selectedFrom = LetterAt(point);
        if (isSecond)
        {
            // Looks back from the letter before the caret, which also keeps the index valid at the
            // end of the text. In "red blue" with the caret at 5, the space at 3 gives a start of
            // 4, and as no space follows, the end is 8.
            selectedFrom = text.LastIndexOf(' ', Math.Max(0, caret - 1)) + 1;
            caret = text.IndexOf(' ', caret) is var end and >= 0 ? end : text.Length;
        }
    }

    protected internal override void Typed(string typed) => Replace(typed);

    /// <summary>
    /// Here shift is the Shift key and hides the field that holds the scroll.
    /// </summary>
    protected internal override bool KeyPressed(Key key, bool shift, bool control)
    {
        switch (key)
        {
            case Key.Left:
                // Without Shift, an existing selection collapses to its left end instead of the
                // caret moving by a letter.
                Move(shift || caret == selectedFrom ? Math.Max(0, caret - 1) : Selection.From);
                return true;
            case Key.Right:
                Move(shift || caret == selectedFrom ? Math.Min(text.Length, caret + 1) : Selection.To);
                return true;
            case Key.Home:
                Move(0);
                return true;
            case Key.End:
                Move(text.Length);
                return true;
            case Key.Backspace or Key.Delete:
                if (caret == selectedFrom)
                {
                    // Stretches the empty selection over one letter for Replace to remove:
                    // Backspace at 3 selects 2 to 3. At either end of the text the clamp leaves it
                    // empty and nothing changes.
                    caret = Math.Clamp(caret + (key == Key.Delete ? 1 : -1), 0, text.Length);
                }

                Replace("");
                return true;
            case Key.A when control:
                (selectedFrom, caret) = (0, text.Length);
                return true;
            case Key.C or Key.X when control:
                // With nothing selected the clipboard keeps what it had, but the key still counts
                // as handled.
                if (caret != selectedFrom)
                {
                    Platform.Current.Clipboard = text[Selection.From..Selection.To];
                    if (key == Key.X)
                    {
                        Replace("");
                    }
                }

                return true;
            case Key.V when control:
                Typed(Platform.Current.Clipboard);
                return true;
            case Key.Enter when Submit != null:
                Submit();
                return true;
            default:
                return false;
        }

        void Move(int to)
        {
            caret = to;
            if (!shift)
            {
                selectedFrom = to;
            }
        }
    }

    /// <summary>
    /// Keeps the text, but drops the selection and the scroll.
    /// </summary>
    protected override void Reset() => (caret, selectedFrom, shift) = (text.Length, text.Length, 0);

    /// <summary>Puts what the filter and the limit let through in place of the selection, and tells of it once.</summary>
    private void Replace(string? typed)
    {
        var before = text;
        var (from, to) = Selection;
        // The selection goes first, so its letters no longer count towards the limit, and Takes
        // judges a minus by the caret's new place.
        text = text.Remove(from, to - from);
        caret = from;
        foreach (var letter in typed ?? "")
        {
            if (Takes(letter) && (Limit == 0 || text.Length < Limit))
            {
                text = text.Insert(caret++, letter.ToString());
            }
        }

        selectedFrom = caret;
        if (text != before)
        {
            Change?.Invoke(text);
        }
    }

    /// <summary>
    /// Judges one char at a time against the text built so far, so "12-3" pasted into an empty
    /// Integer input becomes "123". Half of a surrogate pair is no Rune, so characters that need
    /// two chars are refused.
    /// </summary>
    private bool Takes(char letter) => CanShow(letter) && Filter switch
    {
        TextFilter.Alphanumeric => char.IsAsciiLetterOrDigit(letter),
        TextFilter.Letters => char.IsLetter(letter),
        TextFilter.Integer => char.IsAsciiDigit(letter) || (letter == '-' && caret == 0 && !text.Contains('-')),
        _ => !char.IsControl(letter),
    };

    /// <summary>What the fonts lack would be there unseen.</summary>
    private bool CanShow(char letter) => Rune.TryCreate(letter, out var rune) && Fonts.Of(Engine.Content)[TextFont.Body].Letter(rune).Glyph > 0;

    /// <summary>How many letters lie before the point.</summary>
    private int LetterAt(Vector2 point)
    {
        var x = Object.ToLocal(point).X + (Size.X / 2) - Margin + shift;
        // Measures every possible caret place and takes the nearest, so a press on the right half
        // of a letter lands after it. The extra one is the place after the last letter.
        return Enumerable.Range(0, text.Length + 1).MinBy(i => Math.Abs(WidthOf(i) - x));
    }

    /// <summary>
    /// Drawing and measuring both go through here, so that caret places match the letters on
    /// screen.
    /// </summary>
    private static TextLayout Set(string text) => TextLayout.Of(Markup.Literal(text), TextStyle.Body);

    private float WidthOf(int length) => length == 0 ? 0 : Set(text[..length]).Size.X;

    private void Mark(DrawList list, float from, float to, float alpha)
    {
        // From distances along the text to units around the widget's middle, the reverse of what
        // LetterAt does.
        var middle = ((from + to) / 2) - shift - (Size.X / 2) + Margin;
        list.Picture(Caret!, Matrix3x2.CreateTranslation(middle, 0) * Place, new Vector2(to - from, 40), Tint.WithAlpha(alpha * Opacity));
    }
}
