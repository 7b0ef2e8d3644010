/*
 * Fills a list row for one player. Set has to come first: through Begin it empties the picture,
 * writes the name and hides four headings, and then it resets what this class adds, namely the
 * fifth slot, the click action and the frame. The other setters return the row, so a caller chains
 * only the parts it needs, and a slot that is not set stays hidden.
 */
namespace Vellumbra.UI;

/// <summary>
/// A player in a list: face, name and up to five values under small headings. <see cref="Set"/> clears what the row showed
/// before; the rest is chained after it.
/// </summary>
public sealed class LineItemSummaryScript : PlayerRow<LineItemSummaryScript>
{
    private static readonly Colour Own = Colour.Parse("FFD166");

    private Action? click;

    public DragScroll? DragScrollView { get; set; }

    public Label Slot5HeaderLabel { get; set; }

    public Label Slot5ValueLabel { get; set; }

    public Widget InnerBG { get; set; }

    public Widget Border { get; set; }

    public LineItemSummaryScript Set(string name)
    {
        Begin(name);
        // Begin knows only the four slots of the base class, so the fifth is hidden here.
        Slot5HeaderLabel.Object.Active = false;
        // Otherwise a row without an action of its own would still run the one of the player it
        // showed before.
        click = null;
        return SetDefaultStyle();
    }

    public LineItemSummaryScript SetScrollView(ScrollView scrollView)
    {
        // This moves the whole panel that the row lies in, not the row alone. It is skipped where
        // there is no such panel, as the next step is without a DragScroll.
        Object.GetAbove<ClipPanel>()?.Depth = scrollView.Depth;
        DragScrollView?.ScrollView = scrollView;
        return this;
    }

    public LineItemSummaryScript SetAvatar(PlayerInfo player)
    {
        // The preview goes into the placeholder that Begin has emptied.
        UiUtils.CreateAvatarPreview(WidgetPlaceholder, player);
        return this;
    }

    public LineItemSummaryScript SetSlot1(string header, string value) => ShowSlot(Slot1HeaderLabel, Slot1ValueLabel, header, value);

    public LineItemSummaryScript SetSlot2(string header, string value) => ShowSlot(Slot2HeaderLabel, Slot2ValueLabel, header, value);

    public LineItemSummaryScript SetSlot3(string header, string value) => ShowSlot(Slot3HeaderLabel, Slot3ValueLabel, header, value);

    public LineItemSummaryScript SetSlot4(string header, string value) => ShowSlot(Slot4HeaderLabel, Slot4ValueLabel, header, value);

    public LineItemSummaryScript SetSlot5(string header, string value) => ShowSlot(Slot5HeaderLabel, Slot5ValueLabel, header, value);

    public LineItemSummaryScript SetClickAction(Action action)
    {
        click = action;
        return this;
    }

    /// <summary>
    /// Does nothing unless SetClickAction has been called since the last Set.
    /// </summary>
    public void ActionButtonClicked() => click?.Invoke();

    /// <summary>Marks the first three.</summary>
    public LineItemSummaryScript SetRankStyle(int rank) => rank switch
    {
        1 => SetGoldStyle(),
        2 => SetSilverStyle(),
        3 => SetBronzeStyle(),
        _ => SetDefaultStyle(),
    };

    /// <summary>The player's own row stands out among the others. Its frame still tells its rank.</summary>
    public LineItemSummaryScript SetOwnStyle()
    {
        // Touches only texts, while the medal styles touch only InnerBG and Border, so the two can
        // be combined in either order.
        NameLabel.Colour = Slot1ValueLabel.Colour = Own;
        return this;
    }

    /// <summary>
    /// None is a full pair of colours too, so it paints over a medal that the row had. Rank 4 ends
    /// here, and so does rank 0.
    /// </summary>
    public LineItemSummaryScript SetDefaultStyle() => SetStyle(MedalColours.None);

    public LineItemSummaryScript SetGoldStyle() => SetStyle(MedalColours.Gold);

    public LineItemSummaryScript SetSilverStyle() => SetStyle(MedalColours.Silver);

    public LineItemSummaryScript SetBronzeStyle() => SetStyle(MedalColours.Bronze);

    private LineItemSummaryScript SetStyle(MedalColours colours)
    {
        (InnerBG.Colour, Border.Colour) = (colours.Light, colours.Border);
        return this;
    }
}
