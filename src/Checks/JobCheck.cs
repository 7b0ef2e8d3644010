using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every job can fight, cast and be reached, and the jobs that rules name exist.</summary>
public sealed class JobCheck : TableCheck
{
    /// <summary>The first hero's job, and the one whose figure some screens show.</summary>
    private static readonly int[] Named = [JobTypeDefinition.StartingJobId, 25];

    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) =>
        tables.Jobs.Count == 0 ? [] :
        [
            .. Named.Where(id => !tables.HasJob(id)).Select(id => new Problem("tables/job_definitions", $"job {id}", "it must exist")),
            .. Repeated(tables.Jobs, job => job.Id, "the id"),
            .. tables.Jobs.SelectMany(row => Faults(row.Value, tables).Select(row.Problem)),
        ];

    private static IEnumerable<string> Faults(JobTypeDefinition job, Tables tables)
    {
        if (job.MainAttack is not { BaseCoolDown: > 0, BaseRange: > 0 } || job.SpellSkill is null)
        {
            yield return "it needs a SpellSkill, and a MainAttack with a cooldown and a range";
        }

        if (job.JobPowerMultiplier <= 0 || job.Speed <= 0 || job.BaseHealthPercent <= 0 || job.BaseDamagePercent <= 0)
        {
            yield return "JobPowerMultiplier, Speed, BaseHealthPercent and BaseDamagePercent must be above 0";
        }

        if (job.StarRating is < 1 or > 5)
        {
            yield return "StarRating goes from 1 to 5";
        }

        if (job.UsableEquipmentTypes is not { Count: > 0 } || job.DefaultEquipment is null)
        {
            yield return "it needs UsableEquipmentTypes and DefaultEquipment";
        }

        foreach (var id in (job.JobUnlockRequirements ?? []).Keys.Where(id => !tables.HasJob(id)))
        {
            yield return $"it asks for job {id}, which does not exist";
        }

        if (job.JobUnlockItemId is { } item && !tables.HasItem(item))
        {
            yield return $"it asks for item {item}, which does not exist";
        }

        foreach (var unlock in (job.JobSkills ?? []).Values.OfType<UnitJobUnlock>().Where(unlock => !tables.HasCreep(unlock.CreepDefinitionId)))
        {
            yield return $"it unlocks creep {unlock.CreepDefinitionId}, which does not exist";
        }
    }
}
