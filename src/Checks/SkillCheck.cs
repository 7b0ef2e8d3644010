/*
 * Goes through the skills of all tables and reports times, speeds and lengths that are not above
 * 0, and creeps that are missing. Fault judges one skill by its type and returns null when it
 * finds nothing.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every skill, wherever it is defined, ends in time and calls only creeps that exist.</summary>
public sealed class SkillCheck : TableCheck
{
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) =>
        Faults(tables.Everywhere<ActiveSkillModelBase>(), skill => [Fault(skill, tables) is { } fault ? $"skill '{skill.Name}': {fault}" : null]);

    /// <summary>
    /// The first arm that fits wins, so a skill shows one fault at a time: the next appears once
    /// that is mended. A missing creep list must be caught before the arm that searches it, which
    /// would throw on null. A DotActiveSkillModel with a tick of 0.5 and a TotalTime of 0 fails by
    /// the second half of its arm.
    /// </summary>
    private static string? Fault(ActiveSkillModelBase skill, Tables tables) => skill switch
    {
        DotActiveSkillModel { TickTimeSeconds: <= 0 } or DotActiveSkillModel { TotalTime: <= 0 } => "TickTimeSeconds and TotalTime must be above 0",
        AoeZoneActiveSkillModel { ProcTime: <= 0 } or AoeZoneActiveSkillModel { TimeToLive: <= 0 } => "ProcTime and TimeToLive must be above 0",
        BasicRangedActiveSkillModel { ProjectileSpeed: <= 0 } or WaveRangedActiveSkillModel { ProjectileSpeed: <= 0 } => "ProjectileSpeed must be above 0",
        ChargeActiveSkillModel { Speed: <= 0 } or JumpActiveSkillModel { Speed: <= 0 } or RetreatActiveSkillModel { Speed: <= 0 } => "Speed must be above 0",
        MeleeSweepActiveSkillModel { SweepSpeed: <= 0 } => "SweepSpeed must be above 0",
        TimedBuffActiveSkillModel { BuffLength: <= 0 } or TriggeredSkillBuffActiveSkillModel { BuffLength: <= 0 } => "BuffLength must be above 0",
        TriggeredSkillBuffActiveSkillModel { TriggeredSkill.TriggeredSkill: null } => "it needs a triggered skill",
        SpawnUnitActiveSkillModel { CreepDefinitionIds: null } => "it needs a list of creeps to spawn",
        SpawnUnitActiveSkillModel spawn when spawn.CreepDefinitionIds.Any(id => !tables.HasCreep(id)) => "one of its creeps does not exist",
        _ => null,
    };
}
