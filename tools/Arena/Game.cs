namespace Vellumbra.Arena;

/// <summary>A game without a window, with all that battles need.</summary>
internal sealed class Game : IDisposable
{
    public Game(int seed)
    {
        Engine = new Engine(seed) { Content = ContentPack.Shipped };
        new SceneObject("Managers").Add<SimulationManager>();
    }

    public Engine Engine { get; }

    /// <summary>Plays so many games, as many at once as the machine can. Each gets a seed of its own, from 1 on.</summary>
    public static T[] PlayMany<T>(int count, Func<int, T> play)
    {
        var results = new T[count];
        Parallel.For(0, count, i => results[i] = play(i + 1));
        return results;
    }

    /// <summary>Lets two teams fight; the numbers are the places in the formation.</summary>
    /// <param name="casterBelow">Who casts his spell whenever it is ready, as in the leagues; -1 for nobody.</param>
    /// <param name="casterAbove">The same on the other side.</param>
    public (WinningPlayer Winner, double Seconds) Fight(
        IReadOnlyList<JobBasedHeroModel> below, IReadOnlyList<JobBasedHeroModel> above, int casterBelow = -1, int casterAbove = -1)
    {
        Register(SimulationManager.PLAYER_ID, below);
        Register(SimulationManager.PLAYER_ID2, above);
        WinningPlayer? winner = null;
        SimulationLevelManager.PrepareMap();
        var battle = SimulationLevelManager.Instance;
        (battle.Player1Id, battle.Player2Id, battle.BattleEndCallback) = (SimulationManager.PLAYER_ID, SimulationManager.PLAYER_ID2, won => winner = won);
        battle.StartBattle();
        List<(BattleUnit Caster, SkillViewModel Spell)> spells = [.. new[] { battle.PlayerHeroes.ElementAtOrDefault(casterBelow), battle.EnemyHeroes.ElementAtOrDefault(casterAbove) }
            .Where(caster => !caster.IsDead)
            .Select(caster => (caster, UnitFactory.Build(((JobBasedHeroViewModel)caster.Ai.Value!.Combatant!).ActiveJob.Job.SpellSkill)))];
        while (winner == null)
        {
            Engine.Step();
            spells.ForEach(spell => Cast(spell.Caster, spell.Spell));
        }

        return (winner.Value, Engine.Time);
    }

    private static void Cast(BattleUnit caster, SkillViewModel spell)
    {
        spell.Tick();
        if (!caster.IsDead && caster.Body!.Get<BaseUnitController>() is { IsSilenced: false, IsStunned: false })
        {
            var ai = caster.Ai.Value!;
            spell.Activate(ai.Combatant!, ai.Side, ai.Object, ai.Object, null, ignoreCooldown: false);
        }
    }

    private static void Register(string playerId, IReadOnlyList<JobBasedHeroModel> heroes)
    {
        foreach (var (i, hero) in heroes.Index())
        {
            (hero.Id, hero.FormationPosition, hero.IsActive) = (i, i, true);
        }

        SimulationManager.RegisterTeam(playerId, [.. heroes], []);
    }

    public void Dispose() => Engine.Dispose();
}
