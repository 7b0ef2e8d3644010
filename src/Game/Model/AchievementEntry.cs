namespace Vellumbra.Model;

/// <summary>What all achievements have in common; each kind adds its goal.</summary>
public class AchievementEntry
{
    public int Id { get; set; }

    public string Description { get; set; }

    public List<ClientItemStack> Rewards { get; set; }

    public AchievementType AchievementType { get; set; }

    /// <summary>The one before it in its chain.</summary>
    public int? PriorAchievementId { get; set; }
}
