namespace Vellumbra.Tests.Core;

public class SettingsDialogTests() : EngineFixture(ContentPack.Shipped)
{
    [Fact]
    public void Switches_count_only_once_saved()
    {
        Engine.Canvas.Build("Interface");
        GameSettings.Load();
        var dialog = SettingsDialogScript.Instance;
        dialog.Show();
        Assert.True(Switch("ProfanityFilter").Value);
        Switch("MusicEnabled").Value = false;
        dialog.Close();
        Assert.True(GameSettings.Instance.MusicEnabled);

        dialog.Show();
        Assert.True(Switch("MusicEnabled").Value);
        Switch("MusicEnabled").Value = false;
        dialog.CloseAndSave();
        GameSettings.Load();
        Assert.Equal((false, true, true), (GameSettings.Instance.MusicEnabled, GameSettings.Instance.ProfanityFilter, GameSettings.Instance.DI_Gold));

        Toggle Switch(string setting) => dialog.Object.Find(setting)!.Get<Toggle>()!;
    }
}
