namespace Vellumbra.Progression;

/// <summary>Congratulates the player on a new honour level, and tells what it opens.</summary>
public sealed class HonourLevelUpDialogScript : Popup<HonourLevelUpDialogScript>
{
    private const int LevelBeforeRating = 13;
    private const string AnotherHero = "You can now add another hero to your formation!";

    /// <summary>The features ask for the level themselves.</summary>
    private static readonly (int Level, string Text)[] UnlockTexts =
    [
        (4, AnotherHero),
        (5, "Auto Conquest unlocked!"),
        (8, AnotherHero),
        (10, "Auto Repeat Zone unlocked!"),
        (12, AnotherHero + "\n\nAdditional spell slot unlocked!"),
        (13, "Crafting has been unlocked."),
        (15, "Daily PvP mode unlocked!"),
        (16, AnotherHero),
        (20, AnotherHero + "\n\nVellumbra 5v5 unlocked!"),
        (24, AnotherHero + "\n\nAdditional spell slot unlocked!"),
        (28, AnotherHero),
        (32, AnotherHero),
    ];

    private int levelBefore;
    private int? levelBeforeBattle;

    private static int FirstDungeonLevel =>
        StageManager.Instance.DungeonDefinitions.Values.Select(dungeon => dungeon.HonourLevelRequired).DefaultIfEmpty(int.MaxValue).Min();

    public Label NumberText { get; set; }

    public Label DialogText { get; set; }

    /// <summary>The player's two strongest heroes stand beside the crest.</summary>
    public Widget LeftHero { get; set; }

    public Widget RightHero { get; set; }

    /// <summary>It is open, or waits for the end of a battle.</summary>
    public bool IsComing => IsOpen || levelBeforeBattle != null;

    /// <summary>While it is open, a further rise is told together with the first.</summary>
    public void Show(int previousLevel, int currentLevel)
    {
        levelBefore = IsOpen ? levelBefore : previousLevel;
        NumberText.Text = $"{currentLevel}";
        var unlocked = UnlockTexts.Append((Level: FirstDungeonLevel, Text: "Dungeons unlocked!"))
            .Where(unlock => unlock.Level > levelBefore && unlock.Level <= currentLevel)
            .OrderBy(unlock => unlock.Level)
            .Select(unlock => unlock.Text);
        DialogText.Text = $"Congratulations on reaching Honour Level {currentLevel}!\n\n{string.Join('\n', unlocked)}".TrimEnd();
        FitTo(DialogText, 400);
        SceneObjectUtils.PlaySound(UIUpdater.Instance.Object, "honour");
        ShowHeroes();
        WhenClosed = AskForRating;
        Open();
    }

    protected override void Created() => Engine.One<ServerManager>()?.CaptainLevelRaised += ShowAfterBattle;

    protected override void Destroyed() => Engine.One<ServerManager>()?.CaptainLevelRaised -= ShowAfterBattle;

    /// <summary>Neither the fight nor its result is disturbed.</summary>
    private void ShowAfterBattle(int previousLevel, int currentLevel)
    {
        levelBeforeBattle ??= previousLevel;
        ServerManager.Instance.StartRoutine(nameof(AwaitBattle), AwaitBattle(currentLevel));
    }

    private IEnumerator<Wait> AwaitBattle(int currentLevel)
    {
        while (Engine.One<StageManager>() is { IsBattleSeen: true })
        {
            yield return Wait.EndOfFrame;
        }

        Show(levelBeforeBattle!.Value, currentLevel);
        levelBeforeBattle = null;
    }

    /// <summary>Only players who know the game are asked, and only where it can be rated.</summary>
    private static void AskForRating()
    {
        var player = ServerManager.Instance.PlayerInfo;
        if (player is { CaptainLevel: > LevelBeforeRating, HasBeenPromptedToRate: false } && !string.IsNullOrEmpty(GameStats.Configuration.StorePage))
        {
            UiUtils.AskToRateGame();
        }
    }

    private void ShowHeroes()
    {
        SceneObjectUtils.ClearChildren(LeftHero.Object);
        SceneObjectUtils.ClearChildren(RightHero.Object);
        var heroes = HeroManager.Instance.Heroes.OrderByDescending(hero => hero.Level).Take(2).ToList();
        UiUtils.CreateHeroPreview(LeftHero, heroes[0], 1.3f);
        if (heroes.Count > 1)
        {
            UiUtils.CreateHeroPreview(RightHero, heroes[1], 1.3f);
        }
    }
}
