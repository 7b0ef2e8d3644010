namespace Vellumbra.Model;

/// <summary>Levels from experience and back, and the points at stake between two players of a ranking.</summary>
public static class LevelCurves
{
    private const int CaptainBase = 100;
    private const int VipBase = 500;

    /// <summary>Entry i is where equipment passes from level i to the next.</summary>
    private static readonly long[] ExperienceTable = [.. Enumerable.Range(0, 500).Select(i => 10L * i * i)];

    /// <summary>The level of equipment that gains experience; past the table it keeps the highest.</summary>
    public static int GetLevelFromExperience(long experience, int divisor)
    {
        var share = divisor == 0 ? 0 : experience / divisor;
        var level = Array.FindIndex(ExperienceTable, threshold => share < threshold);
        return level < 0 ? ExperienceTable.Length - 1 : level;
    }

    public static long GetExperienceForLevel(int level, int multiplier) => ExperienceTable[level - 1] * multiplier;

    public static long GetExperienceForNextLevel(long level, int multiplier) => ExperienceTable[level] * multiplier;

    /// <summary>The first value times the growth for every step after the first; the growth counts in hundredths, rounded up.</summary>
    public static double GetGeometricCurveValue(int first, int step, float growth)
    {
        var hundredths = MathF.Ceiling(growth * 100);
        double value = first;
        for (; step > 1 && double.IsFinite(value); step--)
        {
            value = value * hundredths / 100;
        }

        return value;
    }

    public static double GetDoublingCurveValue(int first, int level, int offset) => GetGeometricCurveValue(first, level + offset, 2);

    /// <summary>Where the captain's level starts, or with an offset of 1 the next one.</summary>
    public static double GetCaptainExperienceForLevel(int level, int offset) => GetDoublingCurveValue(CaptainBase, level, offset);

    public static int GetCaptainLevelForExperience(double experience)
    {
        var level = 1;
        for (var next = GetCaptainExperienceForLevel(1, 1); experience >= next && double.IsFinite(next); next *= 2)
        {
            level++;
        }

        return level;
    }

    public static double GetVipExperienceForLevel(int level, int offset) => GetDoublingCurveValue(VipBase, level, offset);

    /// <summary>The VIP level, of so many that exist.</summary>
    public static int GetVipLevelForExperience(double experience, int levels)
    {
        var level = 0;
        while (level < levels && experience >= GetVipExperienceForLevel(level, 1))
        {
            level++;
        }

        return level;
    }

    /// <summary>The stronger the defender beside the attacker, the more a win brings and a loss costs.</summary>
    public static (long Win, long Loss) GetWinLosePoints(PlayerInfo attacker, PlayerInfo defender, RankingTable table)
    {
        double PointsOf(PlayerInfo player) => table.Players!.First(row => row.PlayerId == player.PlayerId).Points;

        var ratio = (float)PointsOf(defender) / PointsOf(attacker);
        return double.IsNaN(ratio)
            ? (200, 20)
            : (200 + (long)Math.Min(ratio * 100, 100), 20 + (long)Math.Min(ratio * 10, 10));
    }
}
