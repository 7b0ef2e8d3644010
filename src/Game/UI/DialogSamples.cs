namespace Vellumbra.UI;

/// <summary>Shows the shared dialogs over an empty field, each with its hardest case.</summary>
internal abstract class DialogSample(string name) : ISample
{
    protected const string Long = "You are about to spend [FFD166]1,250 gems[-] on a hero who has not yet held a single sword. "
        + "The guild's steward shakes his head, the smith laughs, and the lantern keeper asks whether you have slept at all. Do it anyway?";

    public string Name => name;

    public void Show(Engine engine)
    {
        engine.Canvas.Build("Interface");
        Open();
    }

    protected abstract void Open();
}

internal sealed class OkaySample() : DialogSample("OkayDialog")
{
    protected override void Open() => OkayDialog.Instance.Show(Long + "\n\n" + Long);
}

internal sealed class YesNoSample() : DialogSample("YesNoDialog")
{
    protected override void Open()
    {
        YesNoDialog.Instance.Show(Long, () => { }, () => { }).SetButtonTexts("Show Me the Store", "Close");
        Engine.Current.Input.KeyDown(Key.Tab);
    }
}

internal sealed class ChoiceSample() : DialogSample("MultipleChoiceDialog")
{
    protected override void Open() => MultipleChoiceDialog.Instance
        .Show("Please take a moment and rate the game.\nWe are a small company, so all feedback is read and greatly appreciated!")
        .SetTitle("Feedback")
        .AddButton("Sure!\n(400 Gems)", true, true, () => { })
        .AddButton("No Thanks", false, true, () => { })
        .AddButton("Maybe Later", true, true, () => { });
}

internal sealed class MenuSample() : DialogSample("MultipleChoiceVerticalDialog")
{
    protected override void Open()
    {
        var menu = MultipleChoiceVerticalDialog.Instance.Show("Advanced Options");
        for (var i = 1; i <= 16; i++)
        {
            menu.AddButton($"Option {i}", i != 3, true, () => { });
        }
    }
}

internal sealed class InputSample() : DialogSample("InputDialogScript")
{
    protected override void Open() => InputDialogScript.Instance.Show("Maren", _ => { }).SetTitle("Enter Player Name").ShowCancelButton();
}

internal sealed class EnumSample() : DialogSample("EnumSelectDialog")
{
    protected override void Open() => EnumSelectDialog.Instance.Show([EquipmentCategory.Tank, EquipmentCategory.Mystic], null);
}

internal sealed class WaitSample() : DialogSample("FullScreenLoadDialog")
{
    protected override void Open() => FullScreenLoadDialog.Instance.Show("Saving survival record...");
}

internal sealed class NotificationSample() : DialogSample("TransientNotifcationPopup")
{
    protected override void Open() => TransientNotifcationPopup.Instance.TestNotifications = true;
}
