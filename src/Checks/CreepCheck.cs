using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every creep can live, walk and fight.</summary>
public sealed class CreepCheck : TableCheck
{
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) =>
    [
        .. Repeated(tables.Creeps, creep => creep.Id, "the id"),
        .. Repeated(tables.Creeps, creep => creep.Name, "the name"),
        .. tables.Creeps.SelectMany(row => Faults(row.Value).Select(row.Problem)),
    ];

    private static IEnumerable<string> Faults(CreepDefinition creep)
    {
        if (creep.MainAttack is not { BaseCoolDown: > 0, BaseRange: > 0 })
        {
            yield return "it needs a MainAttack with a cooldown and a range";
        }

        if (creep.ActiveSkills is null)
        {
            yield return "it needs ActiveSkills; write [] for none";
        }

        if (creep.BaseHealthPercent < 10 || creep.BaseDamagePercent < 10)
        {
            yield return "BaseHealthPercent and BaseDamagePercent are percents, about 100";
        }

        if (creep.Speed <= 0 || creep.SpriteScale <= 0)
        {
            yield return "Speed and SpriteScale must be above 0";
        }
    }
}
