namespace Vellumbra.Arena;

/// <summary>How often three heroes of a job beat three of other jobs, all of the same level and with nothing worn.</summary>
internal static class JobTable
{
    private const int TeamSize = 3;
    private const int Fights = 240;

    public static void Print(int[] levels)
    {
        List<JobTypeDefinition> jobs;
        using (new Game(1))
        {
            jobs = [.. HeroFactory.Instance.JobDefinitions];
        }

        Console.WriteLine($"| job | {string.Join(" | ", levels.Select(level => $"level {level}"))} | seconds |");
        Console.WriteLine($"|---|{string.Concat(levels.Select(_ => "---|"))}---|");
        foreach (var job in jobs)
        {
            var results = levels.Select(level => Share(job.Id, jobs, level)).ToList();
            Console.WriteLine($"| {job.Name} | {string.Join(" | ", results.Select(result => $"{result.Share:P0}"))} | {string.Join(", ", results.Select(result => $"{result.Seconds:N0}"))} |");
        }
    }

    private static (double Share, double Seconds) Share(int jobId, List<JobTypeDefinition> jobs, int level)
    {
        var results = Game.PlayMany(Fights, seed =>
        {
            using var game = new Game(seed);
            var own = Enumerable.Range(0, TeamSize).Select(_ => Hero(jobId)).ToList();
            var others = Enumerable.Range(0, TeamSize).Select(_ => Hero(RandomGenerator.Random(jobs.Where(job => job.Id != jobId)).Id)).ToList();
            var isBelow = seed % 2 == 1;
            var (winner, seconds) = isBelow ? game.Fight(own, others) : game.Fight(others, own);
            return (Points: winner == WinningPlayer.Draw ? 0.5 : winner == WinningPlayer.Attacker == isBelow ? 1 : 0, Seconds: seconds);
        });
        return (results.Average(result => result.Points), results.Average(result => result.Seconds));

        JobBasedHeroModel Hero(int job) => Training.Raise(job, level, TalentLevel.Mediocre, RandomGenerator.Random<HeroBackground>());
    }
}
