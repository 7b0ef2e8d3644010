/*
 * Holds the fields shared by the achievement kinds and copies them between stored definitions and
 * game entries. A derived class creates its object with its own goal fields and passes it through
 * one of the two Fill overloads, which complete it in place.
 */
namespace Vellumbra.Model;

/// <summary>What all achievements have in common; each kind adds its goal.</summary>
public class AchievementEntry
{
    public int Id { get; set; }

    public string Description { get; set; } = "";

    public List<ClientItemStack> Rewards { get; set; } = [];

    public AchievementType AchievementType { get; set; }

    /// <summary>The one before it in its chain.</summary>
    public int? PriorAchievementId { get; set; }

    /// <summary>
    /// The generic type hands the caller its own kind back, so the call can end an expression
    /// without a cast.
    /// </summary>
    protected static T Fill<T>(T entry, AchievementDefinitionBase definition) where T : AchievementEntry
    {
        (entry.Id, entry.Description, entry.Rewards) = (definition.Id, definition.Description, definition.Rewards.ToClientRecord());
        (entry.AchievementType, entry.PriorAchievementId) = (definition.AchievementType, definition.PriorAchievementId);
        return entry;
    }

    protected static T Fill<T>(T definition, AchievementEntry entry) where T : AchievementDefinitionBase
    {
        (definition.Id, definition.Description, definition.Rewards) = (entry.Id, entry.Description, entry.Rewards.ToModelRecord());
        (definition.AchievementType, definition.PriorAchievementId) = (entry.AchievementType, entry.PriorAchievementId);
        return definition;
    }
}
