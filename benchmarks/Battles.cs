/*
 * Measures what battles cost in processor time and memory. Rows yields lazily, so a measurement
 * runs only when the caller asks for its row, and its engines are disposed before the next one
 * starts. Each method gets its engine from Start, with a battle between two teams of nine set
 * going. Fights steps battles to their end, while Crowd and Waiting first change the units and
 * then leave the measuring to Row.
 */
using System.Numerics;
using Vellumbra.Battle.Units;
using Vellumbra.Content;
using Vellumbra.Levels;
using Vellumbra.Tools;

namespace Vellumbra.Benchmarks;

/// <summary>Battles of generated heroes, as the simulator and the tests fight them.</summary>
internal static class Battles
{
    private const int Level = 60;

    public static IEnumerable<Row> Rows()
    {
        yield return Fights();
        yield return Crowd();
        yield return Waiting();
    }

    /// <summary>Ten whole battles, one after the other, on one thread; the best of five such rounds.</summary>
    private static Row Fights()
    {
        var best = 0.0;
        for (var round = 0; round < 5; round++)
        {
            var (game, processor) = (0.0, TimeSpan.Zero);
            for (var seed = 1; seed <= 10; seed++)
            {
                using var engine = Start(seed, out var isOver);
                // Read after Start, so that building the engine and the teams isn't counted. A
                // battle of 60 game seconds that takes 0.1 processor seconds comes to 600 x.
                var before = Environment.CpuUsage.TotalTime;
                while (!isOver())
                {
                    engine.Step();
                }

                processor += Environment.CpuUsage.TotalTime - before;
                game += engine.Time;
            }

            best = Math.Max(best, game / processor.TotalSeconds);
        }

        return new Row("a battle of 9 against 9", $"{best:N0} x real time", "500 x", best >= 500);
    }

    /// <summary>Two hundred who fight, and whom nobody can kill.</summary>
    private static Row Crowd()
    {
        using var engine = Start(1, out _);
        var heroes = SimulationLevelManager.Instance.PlayerHeroes.Concat(SimulationLevelManager.Instance.EnemyHeroes).ToList();
        for (var i = heroes.Count; i < 200; i++)
        {
            var hero = heroes[i % heroes.Count].Ai.Value!;
            var copy = Heroes.Roster.HeroManager.Instance.CloneHero((Heroes.Roster.JobBasedHeroViewModel)hero.Combatant!);
            // Rows of ten, two apart: i = 57 stands at (14, 25).
            var place = new Vector2(i % 10 * 2, 20 + (i / 10));
            heroes.Add(BattleUnit.Spawn(copy, hero.Side, place, place));
        }

        // Done after the loop, so that the copies get it too. Row.RealTime then runs 5 seconds
        // unmeasured and five times 20.
        heroes.ForEach(hero => hero.Ai.Value!.SetMaxHealth(1e12));
        return Row.RealTime("200 fighters alive", 50, engine, 20);
    }

    /// <summary>In the middle of a battle everybody stops striking, but goes on walking, looking and healing.</summary>
    private static Row Waiting()
    {
        using var engine = Start(1, out _);
        engine.Run(6);
        foreach (var skill in engine.Scene.FindAll<AIInterface>().SelectMany(unit => unit.Combatant!.Skills.Append(unit.Combatant.MainAttack!)))
        {
            // Outlasts the 5 + 3 x 1 seconds that are run below, as Row.Allocated calls its work
            // twice before the call it counts.
            skill.CooldownRemaining = 1000;
        }

        engine.Run(5);
        return Row.Allocated("memory for a second of it without a cast or a death", () => engine.Run(1));
    }

    private static Engine Start(int seed, out Func<bool> isOver)
    {
        var engine = new Engine(seed) { Content = ContentPack.Shipped };
        // A lambda can't capture an out parameter, so the callback sets this local and isOver
        // reads it.
        var over = false;
        new SceneObject("Simulation").Add<SimulationManager>().SimulateTeams(9, Level, _ => over = true);
        isOver = () => over;
        return engine;
    }
}
