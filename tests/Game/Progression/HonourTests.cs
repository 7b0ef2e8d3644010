/*
 * Checks what the player is told and offered when the honour level rises. Levels are gained by
 * granting experience or by showing the dialog directly, and the dialog's text is compared with
 * the rules that really unlock things. A rise that arrives while the dialog is open is merged into
 * its text.
 */
namespace Vellumbra.Tests.Progression;

public sealed class HonourTests : ScreenFixture
{
    [Fact]
    public void Rises_that_come_together_are_told_together_and_open_what_they_say()
    {
        RaiseHonour(11);
        HonourLevelUpDialogScript.Instance.Show(11, 12);
        // Grants just the experience missing to the start of level 13, while the dialog for level
        // 12 is still open.
        ServerManager.Instance.AddCaptainExperience(LevelCurves.GetCaptainExperienceForLevel(13, 0) - Player.CaptainExp);
        Game.Step();
        Assert.Equal(
            "Congratulations on reaching Honour Level 13!\n\nYou can now add another hero to your formation!\n\nAdditional spell slot unlocked!\nCrafting has been unlocked.",
            HonourLevelUpDialogScript.Instance.DialogText.Text);
        Press(Key.Escape);
        // The announcement has to be true: the workshop must really open.
        Tap("Workshop");
        Assert.True(CraftingPanelScript.Instance.IsOpen);
    }

    /// <summary>Formations, spells and the locks on buttons know their levels themselves.</summary>
    [Fact]
    public void What_opens_at_a_level_is_told()
    {
        // Locks on hidden buttons count too; a level of 0 means that no level is set.
        var locks = Game.Scene.FindAll<CaptainLevelLockScript>(alsoInactive: true).Select(one => one.CaptainUnlockLevel).Where(level => level > 0).ToHashSet();
        Assert.Equal([5, 10, 13, 15, 20], locks.Order());
        for (var level = 2; level < 40; level++)
        {
            HonourLevelUpDialogScript.Instance.Show(level - 1, level);
            var told = HonourLevelUpDialogScript.Instance.DialogText.Text;
            // The level stands on both sides so that a failure names it. Phrases about spell slots
            // and dungeons are cut out first, so that a remaining "unlocked" can only come from a
            // button's lock.
            Assert.Equal(
                (level, GameDefinitions.GetFormationSlotCount(level) > GameDefinitions.GetFormationSlotCount(level - 1), level is SpellManager.HonourLevelsPerSlot or 2 * SpellManager.HonourLevelsPerSlot, locks.Contains(level)),
                (level, told.Contains("another hero"), told.Contains("spell slot"), told.Replace("spell slot unlocked", "").Replace("Dungeons unlocked", "").Contains("unlocked")));
            Assert.False(HonourLevelUpDialogScript.Instance.DialogText.Layout.IsCut);
            // An open dialog gathers rises, so it is closed before the next level is tried.
            HonourLevelUpDialogScript.Instance.Close();
        }
    }

    [Fact]
    public void Who_knows_the_game_is_asked_once_to_rate_it()
    {
        // The fixture gave this game its own copy of the configuration, so the change does not
        // reach other tests.
        GameStats.Configuration.StorePage = "https://vellumbra.example/store";
        // Level 14 triggers the question; 13 is too early, and 15 shows that it is not repeated.
        foreach (var (honour, isAsked) in new[] { (13, false), (14, true), (15, false) })
        {
            ServerManager.Instance.AddCaptainExperience(LevelCurves.GetCaptainExperienceForLevel(honour, 0) - Player.CaptainExp);
            Tap("Onward");
            Assert.Equal(isAsked, YesNoDialog.Instance.IsOpen);
            if (isAsked)
            {
                Tap("Yes");
                Tap("Sure!\n(400 Gems)");
                Assert.Equal(400, Gems);
            }
        }
    }
}
