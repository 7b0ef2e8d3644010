namespace Vellumbra.Arena;

/// <summary>The whole game of a player with these heroes, who stands before the endless struggle.</summary>
internal sealed class PlayerGame(int captain, Func<List<JobBasedHeroModel>> heroes) : StruggleSample("player", captain, heroes)
{
    /// <summary>Plays until the battle that has begun shows its result, or nobody wants to wait any longer.</summary>
    /// <returns>The seconds it took.</returns>
    public static double AwaitResult(double longest)
    {
        var engine = Engine.Current;
        var start = engine.Time;
        while (!StageCompletePopup.Instance.IsOpen && engine.Time - start < longest)
        {
            engine.Step();
        }

        return engine.Time - start;
    }
}
