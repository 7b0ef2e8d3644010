/*
 * Makes sure that the ids written into the code lead to fitting items. It indexes the items by id,
 * then tests in turn the constants of ItemIds, the boxes among the first login bonuses, the sword
 * of the tutorial and its speed potion. Each rule has its own idea of a fitting item, so one id
 * can be reported more than once.
 */
using Vellumbra.Content;
using Vellumbra.Rules;

namespace Vellumbra.Checks;

/// <summary>The items that rules ask for by their id exist and are of the kind that the rule counts on.</summary>
public sealed class KnownItemCheck : TableCheck
{
    private const int GiftedSword = 7235;

    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack)
    {
        if (tables.Items.Count == 0)
        {
            yield break;
        }

        // ToDictionary throws on a repeated id, so only the first row of each is kept. ItemCheck
        // reports the repeats.
        var items = tables.Items.DistinctBy(row => row.Value.Id).ToDictionary(row => row.Value.Id);
        Problem Missing(int id, string what) => new("tables/item_definitions", $"item {id}", $"it must be {what}");

        // Reads the fields by reflection, so a new constant is checked without a change here. Each
        // public field must be an int constant, or the cast below throws.
        foreach (var field in typeof(ItemIds).GetFields())
        {
            var id = (int)field.GetRawConstantValue()!;
            if (!items.TryGetValue(id, out var row) || row.Value is EquipmentItem or RuneItem or MasteryOrbBase)
            {
                yield return Missing(id, $"there, and something of which the player holds an amount ({field.Name})");
            }
        }

        // The premium refresh is no box and is left out; as a constant of ItemIds it has been
        // tested above.
        foreach (var id in LoginBonuses.First.Select(bonus => bonus.ItemId).Distinct().Except([ItemIds.PREMIUM_REFRESH_ITEM_ID]).Where(id => !items.TryGetValue(id, out var row) || !row.Value.IsConsumable))
        {
            yield return Missing(id, "a box that the player can open: a login bonus");
        }

        var firstJob = tables.Jobs.FirstOrDefault(job => job.Value.Id == JobTypeDefinition.StartingJobId)?.Value;
        // A missing job or list of types does not count against the sword: JobCheck reports those.
        if (!items.TryGetValue(GiftedSword, out var sword) || sword.Value is not EquipmentItem { EquipmentType: EquipmentType.WeaponMelee1H }
            || firstJob?.UsableEquipmentTypes?.Contains(EquipmentType.WeaponMelee1H) == false)
        {
            yield return Missing(GiftedSword, $"a one-handed sword that job {JobTypeDefinition.StartingJobId} can hold: the tutorial gives it");
        }

        // "Doubles the speed for 5 tiles."
        if (items.GetValueOrDefault(ItemIds.POTION_1_ITEM_ID)?.Value is not GameSpeedUpItem { Properties: { } speed }
            || speed.GetValueOrDefault(GameSpeedUpItem.SPEED_MODIFIER_KEY) != 2 || speed.GetValueOrDefault(GameSpeedUpItem.DURATION_KEY) != 5)
        {
            yield return Missing(ItemIds.POTION_1_ITEM_ID, "a speed potion with SpeedModifier 2 and Duration 5, as the tutorial says");
        }
    }
}
