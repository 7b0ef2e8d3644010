namespace Vellumbra.Tests.Core;

public class SettingsDialogTests : ScreenFixture
{
    [Fact]
    public void Switches_count_only_once_saved()
    {
        GameSettings.Load();
        Tap("More");
        Tap("Settings");
        Tap("Music");
        Press(Key.Escape);
        Assert.True(GameSettings.Instance.MusicEnabled);

        Tap("Settings");
        Tap("Music");
        Tap("Resisted");
        Tap("Save");
        GameSettings.Load();
        Assert.Equal((false, true, false), (GameSettings.Instance.MusicEnabled, GameSettings.Instance.ProfanityFilter, GameSettings.Instance.DI_Resist));
    }
}
