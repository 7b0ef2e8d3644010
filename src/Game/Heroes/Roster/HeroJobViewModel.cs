namespace Vellumbra.Heroes.Roster;

/// <summary>One hero's progress in one job. It writes straight into the stored record.</summary>
public sealed partial class HeroJobViewModel(JobStats stats, JobViewModel job)
{
    public JobStats Stats { get; } = stats;

    public JobViewModel Job { get; } = job;
}
