/*
 * Checks that jobs have what they need to fight and that whatever they refer to exists: other
 * jobs, the item that unlocks them and the creeps that they unlock. The ids in Named are asked for
 * even though no table refers to them. A pack without jobs yields nothing.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every job can fight, cast and be reached, and the jobs that rules name exist.</summary>
public sealed class JobCheck : TableCheck
{
    /// <summary>The first hero's job, and the one whose figure some screens show.</summary>
    private static readonly int[] Named = [JobTypeDefinition.StartingJobId, 25];

    /// <summary>
    /// The pattern for MainAttack fails on a missing attack as well as on a cooldown or range of 0.
    /// Job requirements are keyed by job id, so only the keys are looked up. No JobUnlockItemId
    /// means that no item is asked for, which is no fault. Of the skills, only those of type
    /// UnitJobUnlock name a creep here.
    /// </summary>
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) =>
        tables.Jobs.Count == 0 ? [] :
        [
            .. Named.Where(id => !tables.HasJob(id)).Select(id => new Problem("tables/job_definitions", $"job {id}", "it must exist")),
            .. Repeated(tables.Jobs, job => job.Id, "the id"),
            .. Faults(tables.Jobs, job =>
            [
                job.MainAttack is not { BaseCoolDown: > 0, BaseRange: > 0 } || job.SpellSkill is null ? "it needs a SpellSkill, and a MainAttack with a cooldown and a range" : null,
                job.JobPowerMultiplier <= 0 || job.Speed <= 0 || job.BaseHealthPercent <= 0 || job.BaseDamagePercent <= 0
                    ? "JobPowerMultiplier, Speed, BaseHealthPercent and BaseDamagePercent must be above 0"
                    : null,
                job.StarRating is < 1 or > 5 ? "StarRating goes from 1 to 5" : null,
                job.UsableEquipmentTypes is not { Count: > 0 } || job.DefaultEquipment is null ? "it needs UsableEquipmentTypes and DefaultEquipment" : null,
                .. (job.JobUnlockRequirements ?? []).Keys.Where(id => !tables.HasJob(id)).Select(id => $"it asks for job {id}, which does not exist"),
                job.JobUnlockItemId is { } item && !tables.HasItem(item) ? $"it asks for item {item}, which does not exist" : null,
                .. (job.JobSkills ?? []).Values.OfType<UnitJobUnlock>().Where(unlock => !tables.HasCreep(unlock.CreepDefinitionId))
                    .Select(unlock => $"it unlocks creep {unlock.CreepDefinitionId}, which does not exist"),
            ]),
        ];
}
