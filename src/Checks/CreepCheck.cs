/*
 * Reports creeps that share an id or a name, and those whose own numbers would keep them from
 * fighting or moving. Each creep is judged by itself, and one creep can have several faults at
 * once.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every creep can live, walk and fight.</summary>
public sealed class CreepCheck : TableCheck
{
    /// <summary>
    /// The limit of 10 catches a share written for a percent: 1.2 in place of 120 fails.
    /// </summary>
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) =>
    [
        .. Repeated(tables.Creeps, creep => creep.Id, "the id"),
        .. Repeated(tables.Creeps, creep => creep.Name, "the name"),
        .. Faults(tables.Creeps, creep =>
        [
            creep.MainAttack is { BaseCoolDown: > 0, BaseRange: > 0 } ? null : "it needs a MainAttack with a cooldown and a range",
            creep.ActiveSkills is null ? "it needs ActiveSkills; write [] for none" : null,
            creep.BaseHealthPercent < 10 || creep.BaseDamagePercent < 10 ? "BaseHealthPercent and BaseDamagePercent are percents, about 100" : null,
            creep.Speed <= 0 || creep.SpriteScale <= 0 ? "Speed and SpriteScale must be above 0" : null,
        ]),
    ];
}
