/*
 * Plays the campaign by repeating two steps until the hours are up: Choose picks a zone and mode,
 * and Conquer fights there tile by tile until the game has left the zone. Conquer records in
 * defeats and gains how it went, and Choose reads both to decide where to go next. Between tiles
 * the player takes gifts and spends his earnings. Time moves through Step, which advances clock
 * and engine together; Pass repeats it for as long as a person would need to look, read or click.
 */
namespace Vellumbra.Arena;

/// <summary>
/// Plays as somebody sensible does who reads no guide: always on to the next castle, and after a defeat wherever there is most to
/// be won, until the heroes have grown. Tutorials are off; their gifts come when they would.
/// </summary>
internal sealed partial class JourneyPlayer
{
    private const double SecondsToLook = 2;
    private const double SecondsToRead = 4;
    private const double SecondsBetweenChests = 3;

    /// <summary>Nobody likes to watch one battle for longer.</summary>
    private const double LongestBattle = 600;

    /// <summary>So much stronger than at the last defeat, one tries again.</summary>
    private const double Confidence = 1.1;

    private readonly Engine engine;
    private readonly PlayClock clock;
    private readonly double start;

    /// <summary>The player's power when he was beaten there.</summary>
    private readonly Dictionary<Goal, double> defeats = [];

    /// <summary>What battles there have brought so far, and how long they took.</summary>
    private readonly Dictionary<Goal, (double Gold, double Seconds)> gains = [];

    /// <summary>The honour level that the diary knows of.</summary>
    private int toldHonour = 1;

    public JourneyPlayer(Engine engine, PlayClock clock)
    {
        (this.engine, this.clock, start) = (engine, clock, engine.RealTime);
        // The diary gets a function for the hour, not its value, so that each entry can ask for
        // the time at which it is made.
        Diary = new(() => Hour, Describe);
    }

    public Diary Diary { get; }

    private double Hour => (engine.RealTime - start) / 3600;

    private static StageManager Stages => StageManager.Instance;

    private static WorldTileMapScript Map => WorldTileMapScript.Instance;

    private static int Honour => ServerManager.Instance.PlayerInfo.CaptainLevel;

    private static double TotalGold => GameStats.AllTimeStatistics[PlayerStatistic.TotalGoldEarned];

    private static double Power => HeroManager.Instance.GetPlayerPowerIncludingInactive(false);

    public void Play(double hours)
    {
        GameSettings.Instance.DisableTutorials = true;
        OkayDialog.Instance.Close();
        InputDialogScript.Instance.Close();
        ServerManager.Instance.RenamePlayer("Journey");
        Pass(2 * SecondsForTutorial);
        // The limit is looked at between goals, so a zone entered shortly before it is still
        // played until it is left.
        while (Hour < hours)
        {
            Conquer(Choose());
        }
    }

    private Goal Choose()
    {
        List<Goal> open =
        [
            .. from world in Stages.WorldDefinitions.Values.OrderBy(world => world.Id)
               from zone in world.ZoneDefinitions
               from mode in Enum.GetValues<ZoneMode>()
               where zone.ZoneType == ZoneType.TileMap && GameDefinitions.IsZoneModeUnlocked(world.Id, zone.Id, mode)
               select new Goal(world, zone, mode),
        ];
        var promising = open.FindAll(IsPromising);
        // Four choices in falling order: the first unwon castle in Normal mode, in the order of
        // the worlds; the unwon one of least worth in another mode; the one that has paid the most
        // gold per second; and, if the player isn't strong enough to retry any, the open one of
        // least worth. The last relies on at least one zone being open.
        return promising.Find(goal => goal is { Mode: ZoneMode.Normal, IsWon: false })
            ?? promising.Where(goal => !goal.IsWon).MinBy(goal => goal.Worth)
            ?? promising.MaxBy(GoldPerSecond)
            ?? open.MinBy(goal => goal.Worth)!;
    }

    /// <summary>
    /// A goal without a defeat has the default 0 and is promising at once. After a defeat at power
    /// 1,000 it takes 1,100 to try again.
    /// </summary>
    private bool IsPromising(Goal goal) => Power >= defeats.GetValueOrDefault(goal) * Confidence;

    /// <summary>
    /// Goals without any recorded time count as 0, which also avoids a division by zero.
    /// </summary>
    private double GoldPerSecond(Goal goal) => gains.GetValueOrDefault(goal) is { Seconds: > 0 } gain ? gain.Gold / gain.Seconds : 0;

    private void Conquer(Goal goal)
    {
        // Read before the fighting, since IsWon asks the game afresh and would be true after the
        // victory.
        var isNew = !goal.IsWon;
        Stages.SelectWorld(goal.World);
        Stages.EnterZone(goal.World, goal.Zone, null, goal.Mode, autoConquest: false);
        do
        {
            TakeGift();
            Grow();
            // Measured after Grow, so that gold from rewards and time spent on pages don't distort
            // what the battles here bring.
            var (gold, time) = (TotalGold, engine.RealTime);
            var isTaken = TakeNextTile();
            var (goldSoFar, secondsSoFar) = gains.GetValueOrDefault(goal);
            gains[goal] = (goldSoFar + TotalGold - gold, secondsSoFar + engine.RealTime - time);
            if (!isTaken)
            {
                // The power is noted before Grow, so that growth counts towards the next attempt.
                // If it already lifts power by a tenth, the player stays and fights again;
                // otherwise he leaves the zone, which ends the loop.
                defeats[goal] = Power;
                Grow();
                if (!IsPromising(goal))
                {
                    Stages.ExitZone(completed: false);
                }
            }
            else if (isNew)
            {
                Diary.Tell();
            }
        }
        while (Stages.IsInZone());

        // One zone can bring several levels, and each gets its own entry: from 3 to 5 the diary is
        // told 4, then 5.
        while (toldHonour < Honour)
        {
            Diary.Reach($"honour {++toldHonour}");
        }

        if (isNew && goal.IsWon)
        {
            Diary.Reach($"castle, {goal}");
        }
    }

    /// <summary>False after a defeat, and where the heroes are not let in.</summary>
    private bool TakeNextTile()
    {
        UIUpdater.Instance.SetWorldOrZoneVisibility(true);
        Map.SelectRandomNextTile();
        Pass(SecondsToLook);
        Map.StartStage();
        // Where no setup panel opens there is no battle, and the tile counts as taken.
        if (BattleSetupPanelScript.Instance.IsOpen)
        {
            Pass(SecondsToLook);
            DrinkPotion();
            BattleSetupPanelScript.Instance.Proceed();
            // A panel still open after Proceed means that the heroes were not let in, which the
            // caller treats like a defeat.
            if (BattleSetupPanelScript.Instance.IsOpen || !WinBattle())
            {
                CloseAll();
                return false;
            }
        }

        while (Stages.IsInZone() && Map.IsBusy())
        {
            Step();
        }

        return true;
    }

    private bool WinBattle()
    {
        // The popup opens after victory and defeat alike, so the result is read from the
        // statistics: the battle is won if the number of completed tiles has risen.
        var (won, begin) = (GameStats.AllTimeStatistics[PlayerStatistic.TilesCompleted], engine.RealTime);
        while (!StageCompletePopup.Instance.IsOpen)
        {
            Pass(SecondsBetweenChests);
            engine.Scene.WithTag("PickUpItem").FirstOrDefault()?.Get<TouchToCollectScript>()?.DoCollect(auto: false);
            // The battle may have ended while the time passed, so the popup is checked again
            // before surrendering. The loop then goes on until the popup appears.
            if (engine.RealTime - begin > LongestBattle && !StageCompletePopup.Instance.IsOpen)
            {
                Stages.SurrenderBattle();
            }
        }

        Pass(SecondsToRead);
        StageCompletePopup.Instance.OnDoneClicked();
        return GameStats.AllTimeStatistics[PlayerStatistic.TilesCompleted] > won;
    }

    private void Pass(double seconds)
    {
        // Runs whole steps, so the wait may exceed the given seconds by part of a step.
        for (var end = engine.RealTime + seconds; engine.RealTime < end;)
        {
            Step();
        }
    }

    private void Step()
    {
        // Clock and engine must move by the same amount, or their times would drift apart.
        clock.Advance(Engine.StepSeconds);
        engine.Step();
    }

    /// <summary>Closes what has opened, as a player would with the key that each popup has for it.</summary>
    private void CloseAll()
    {
        while (UIUpdater.Instance.Object.GetAllBelow<IBeginsClosed>().Count > 0)
        {
            // Escape is preferred, and Enter serves popups without it. The buttons are looked up
            // again in each round because closing one popup may uncover another; a round without
            // either button just waits a second.
            var buttons = engine.Canvas.Reachable(static (Control control) => control.CanUse).ToList();
            (buttons.Find(button => button.Key == Key.Escape) ?? buttons.Find(button => button.Key == Key.Enter))?.PressByPlayer();
            Pass(1);
        }
    }

    private string Describe()
    {
        var heroes = HeroManager.Instance.Heroes.OrderByDescending(hero => hero.Level).Select(hero => hero.Level);
        var loot = LootManager.Instance;
        return $"honour {Honour}, heroes of levels {string.Join(", ", heroes)}, power {Short(Power)}, gold {Short(Gold)}, {Short(loot.GetOfflineGoldPerMinute())} an hour away, "
            + $"gems {Count(ItemHelper.GEMS_ITEM_ID):N0}, books {Count(ItemHelper.SKILL_BOOK_ITEM_ID):N0}, scrolls {Count(ItemHelper.SCROLL_ITEM_ID):N0}, "
            + $"certificates {Count(ItemHelper.CERTIFICATE_ITEM_ID):N0} and {Count(ItemHelper.MASTERY_CERTIFICATE_ITEM_ID):N0} of mastery";

        static string Short(double amount) => UiUtils.AbbreviateNumber(amount, 1);
    }

    private sealed record Goal(WorldDefinition World, ZoneDefinition Zone, ZoneMode Mode)
    {
        public bool IsWon => Stages.IsZoneComplete(World.Id, Zone.Id, Mode);

        /// <summary>Battles pay by the creeps' level and by the mode.</summary>
        public double Worth { get; } = GameDefinitions.GetBaseCreepLevel(World, Zone, Mode) * ((int)Mode + 1.0);

        /// <summary>
        /// Choose builds new goals each time, so equality rests on the ids and the mode. Otherwise
        /// defeats and gains might not recognise a goal from an earlier round.
        /// </summary>
        public bool Equals(Goal? other) => other != null && (World.Id, Zone.Id, Mode) == (other.World.Id, other.Zone.Id, other.Mode);

        public override int GetHashCode() => HashCode.Combine(World.Id, Zone.Id, Mode);

        public override string ToString() => $"{World.Name} {Zone.Id + 1} ({Mode})";
    }
}
