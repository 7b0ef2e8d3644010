/*
 * Opens each common dialog with made-up content, so that its look can be judged without playing up
 * to it. The callbacks are empty or null, so an answer sets nothing off in the game.
 */
namespace Vellumbra.UI;

/// <summary>Long enough to try every dialog.</summary>
internal static class SampleText
{
    /// <summary>
    /// Carries a bracketed colour mark besides its length, so both wrapping and markup are put to
    /// the test.
    /// </summary>
    public const string Long = "You are about to spend [FFD166]1,250 gems[-] on a hero who has not yet held a single sword. "
        + "The guild's steward shakes his head, the smith laughs, and the lantern keeper asks whether you have slept at all. Do it anyway?";
}

internal sealed class OkaySample() : ScreenSample<OkayDialog>(dialog => dialog.Show(SampleText.Long + "\n\n" + SampleText.Long));

internal sealed class YesNoSample() : ScreenSample<YesNoDialog>(dialog =>
{
    dialog.Show(SampleText.Long, () => { }, () => { }).SetButtonTexts("Show Me the Store", "Close");
    /// <summary>
    /// Pressed after Show, so that the dialog is already open when the key arrives.
    /// </summary>
    Engine.Current.Input.KeyDown(Key.Tab);
});

/// <summary>
/// Mixes a label of two lines with a disabled button in the middle.
/// </summary>
internal sealed class ChoiceSample() : ScreenSample<MultipleChoiceDialog>(dialog => dialog
    .Show("Please take a moment and rate the game.\nWe are a small company, so all feedback is read and greatly appreciated!")
    .SetTitle("Feedback")
    .AddButton("Sure!\n(400 Gems)", () => { })
    .AddButton("No Thanks", enabled: false, closeOnClick: true, () => { })
    .AddButton("Maybe Later", () => { }));

internal sealed class MenuSample() : ScreenSample<MultipleChoiceVerticalDialog>(dialog =>
{
    var menu = dialog.Show("Advanced Options");
    /// <summary>
    /// Sixteen entries make a long menu, and the third is disabled to stand among enabled ones.
    /// </summary>
    for (var i = 1; i <= 16; i++)
    {
        menu.AddButton($"Option {i}", i != 3, closeOnClick: true, () => { });
    }
});

internal sealed class InputSample() : ScreenSample<InputDialogScript>(dialog => dialog.Show("Maren", _ => { }).SetTitle("Enter Player Name").ShowCancelButton());

internal sealed class EnumSample() : ScreenSample<EnumSelectDialog>(dialog => dialog.Show([EquipmentCategory.Tank, EquipmentCategory.Mystic], null));

internal sealed class WaitSample() : ScreenSample<FullScreenLoadDialog>(dialog => dialog.Show("Saving survival record..."));

/// <summary>
/// Sets a switch on the popup instead of calling Show, as the other samples do.
/// </summary>
internal sealed class NotificationSample() : ScreenSample<TransientNotifcationPopup>(dialog => dialog.TestNotifications = true);
