namespace Vellumbra.Levels;

/// <summary>
/// The endless struggle behind the map and the menus: the player's strongest heroes against wave after wave of creeps that
/// grow with the player. It begins again when all heroes have fallen, and nothing of it is saved but the gold.
/// </summary>
public sealed class QuorrelLevelManager : BattleLevelManager<QuorrelLevelManager>, IManager
{
    private const double CheckSeconds = 2.5;
    private const double SecondsBetweenWaves = 5;

    public override int CurrentLevel => 1;

    private static int FighterCount => GameDefinitions.GetFormationSlotCount(ServerManager.Instance.PlayerInfo.CaptainLevel);

    public override void Resume()
    {
        if (IsCurrent)
        {
            ClearBattlefield(true);
            ChangeRound(SetUpStruggle, heroesStay: false);
        }
    }

    public override void Surrender() => Stop();

    protected override double GetGoldForKill() => ServerManager.Instance.PlayerInfo.CaptainLevel * Chance.Game.Range(100, 200);

    protected override IEnumerator<Wait> RunRound()
    {
        while (true)
        {
            yield return Wait.Seconds(CheckSeconds);
            if (!IsCurrent)
            {
                yield break;
            }

            if (AreAllPlayerHeroesDead())
            {
                ChangeRound(SetUpStruggle, heroesStay: false);
                yield break;
            }

            if (AreAllEnemiesDead())
            {
                foreach (var hero in PlayerHeroes.Values)
                {
                    hero.Cheer();
                }

                yield return Wait.Seconds(SecondsBetweenWaves);
                BorderScript.Instance.HideBorders();
                StatTracker.Instance.ForgetCreeps();
                RenewHeroes();
                SpawnEnemies();
            }
        }
    }

    private void SetUpStruggle()
    {
        StatTracker.Instance.ResetStats();
        MapManager.Instance.ChangeToQuorrelStruggleMap();
        Engine.One<UIUpdater>()?.UpdateLevel(CurrentLevel);
        SpawnEnemies();
        var strongest = HeroManager.Instance.Heroes.OrderByDescending(hero => hero.PowerRating).Take(FighterCount);
        SpawnHeroes(strongest.Select((hero, i) => KeyValuePair.Create(i, hero)), PlaceInFormation, WaypointManager.Instance.GetBattlefieldCentre().Y);
    }

    /// <summary>
    /// Those who live go on as they are by now: with their new job, looks and values, and the share of health that they had. Who has
    /// retired goes.
    /// </summary>
    private void RenewHeroes()
    {
        var living = PlayerHeroes.Where(hero => !hero.Value.IsDead).ToDictionary(hero => hero.Key, hero =>
        {
            // A hero whose looks were changed is another object with the same id.
            var ai = hero.Value.Ai.Value!;
            return (Hero: HeroManager.Instance.Heroes.Find(one => one.Id == ((JobBasedHeroViewModel)ai.Combatant!).Id), Place: ai.Object.Position, Health: ai.HealthFractionAsDouble, Body: ai.Object);
        });
        foreach (var one in living.Values)
        {
            Engine.Pools.Return(one.Body);
        }

        SpawnHeroes(living.Where(one => one.Value.Hero != null).Select(one => KeyValuePair.Create(one.Key, one.Value.Hero!)), position => living[position].Place, WaypointManager.Instance.GetBattlefieldCentre().Y);
        foreach (var (position, hero) in PlayerHeroes)
        {
            var ai = hero.Ai.Value!;
            ai.SetCurrentHealth(living[position].Health * ai.MaxHealth);
            ai.SetupOverlay();
        }
    }

    private void SpawnEnemies()
    {
        var count = Chance.Game.Range(FighterCount, FighterCount + 3);
        var power = HeroManager.Instance.GetPlayerPowerIncludingInactive(false) * GameStats.Configuration.CreepAdaptivePowerMultiplier;
        var level = GameDefinitions.GetRandomCreepLevelForPower(power, 1);
        List<int> kinds = [.. GameDefinitions.GetCreepIdsInWorld(StageManager.Instance.GetCurrentWorld()!)];
        if (kinds.Count == 0)
        {
            throw new ContentException("The stages of this world have no creeps.");
        }

        List<UnitViewModel> wave = [.. RandomGenerator.Random(kinds, count, allowDuplicates: true, null).Select(id => UnitFactory.Instance.BuildScaledCreep(level, level, id, 2, 0.5f))];
        Enemies.Clear();
        SpawnAtTop(wave, 10, WaypointManager.Instance.GetBattlefieldCentre().Y, isBoss: false);
    }
}
