using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Young captains meet bosses that neither stun nor call others: there must be some.</summary>
public sealed class BossModifierCheck : TableCheck
{
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) =>
        tables.Configuration is null || tables.BossModifiers.Any(boss => boss.Value.IsPlain)
            ? []
            : [new Problem("tables/configuration/BossModifierDefinitions.json", "file", "one modifier at least must have neither a stun nor a skill that spawns units")];
}
