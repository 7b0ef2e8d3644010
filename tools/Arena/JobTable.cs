namespace Vellumbra.Arena;

/// <summary>
/// What one hero of each job counts for in a team of other jobs, and what his spell adds; 1 is the mean of all jobs. The heroes of a
/// level differ only in what they have learnt.
/// </summary>
internal static class JobTable
{
    private const int TeamSize = 5;
    private const int Fights = 10000;
    private const int Rounds = 2000;

    public static void Print(int[] levels)
    {
        List<JobTypeDefinition> jobs;
        using (new Game(1))
        {
            jobs = [.. HeroFactory.Instance.JobDefinitions];
        }

        var worths = levels.Select(level => Measure(jobs, level)).ToList();
        Console.WriteLine($"| job and spell | {string.Join(" | ", levels.Select(level => $"level {level}"))} |\n|---|{string.Concat(levels.Select(_ => "---|"))}");
        foreach (var (i, job) in jobs.Index())
        {
            Console.WriteLine($"| {job.Name}, {job.SpellSkill.Name} | {string.Join(" | ", worths.Select(worth => $"{worth[i]:N2} + {worth[jobs.Count + i]:N2}"))} |");
        }
    }

    /// <summary>The jobs' worths, then their spells'.</summary>
    private static double[] Measure(List<JobTypeDefinition> jobs, int level)
    {
        var fights = Game.PlayMany(Fights, seed =>
        {
            using var game = new Game(seed);
            var (below, above) = (Team(), Team());
            var (winner, _) = game.Fight(below.Heroes, above.Heroes, below.Caster, above.Caster);
            return (below.Parts, above.Parts, Points: winner switch { WinningPlayer.Attacker => 1, WinningPlayer.Defender => 0, _ => 0.5 });
        });
        var worths = Fit(2 * jobs.Count, fights);
        var mean = worths.Take(jobs.Count).Average();
        return [.. worths.Select(worth => worth / mean)];

        // Now and then one is missing, or nobody casts: by that the others are measured.
        (List<JobBasedHeroModel> Heroes, int Caster, List<int> Parts) Team()
        {
            var size = Chance.Game.Value < 0.2f ? TeamSize - 1 : TeamSize;
            var parts = RandomGenerator.Random(Enumerable.Range(0, jobs.Count), size, false, null).ToList();
            List<JobBasedHeroModel> heroes = [.. parts.Select(job => Training.Raise(jobs[job].Id, level, TalentLevel.Mediocre, RandomGenerator.Random<HeroBackground>()))];
            var caster = Chance.Game.Range(-1, size);
            if (caster >= 0)
            {
                parts.Add(jobs.Count + parts[caster]);
            }

            return (heroes, caster, parts);
        }
    }

    /// <summary>Finds the worths of the parts whose sums tell best which side wins: a logistic regression.</summary>
    private static double[] Fit(int parts, (List<int> Below, List<int> Above, double Points)[] fights)
    {
        var worths = new double[parts];
        for (var round = 0; round < Rounds; round++)
        {
            var errors = new double[parts];
            foreach (var (below, above, points) in fights)
            {
                var error = points - (1 / (1 + Math.Exp(above.Sum(part => worths[part]) - below.Sum(part => worths[part]))));
                below.ForEach(part => errors[part] += error);
                above.ForEach(part => errors[part] -= error);
            }

            for (var part = 0; part < parts; part++)
            {
                worths[part] += 6 * errors[part] / fights.Length;
            }
        }

        return worths;
    }
}
