/*
 * Defines the researches in code: Define makes a record, and Build pairs it with its icon.
 * ResearchManager keeps the list from its first request, and a further call of
 * GetResearchViewModels would build separate objects that do not share its progress.
 */
namespace Vellumbra.Unreached;

/// <summary>What can be researched.</summary>
public static class ResearchFactory
{
    /// <summary>It keeps the record that it is given.</summary>
    public static ResearchViewModel Build(ResearchModelBase definition) => new(
        definition,
        PrefabFactory.Instance.GetSkillIconSprite(definition.IconSpriteName ?? "")
            ?? throw new ContentException($"There is no icon \"{definition.IconSpriteName}\" for the research {definition.Name}."));

    /// <summary>All of it, from the beginning.</summary>
    public static List<ResearchViewModel> GetResearchViewModels() =>
    [
        Build(Define("Increase Gold Bag Capacity", ResearchType.GoldBagCapacity)),
        Build(Define("Increase Gem Bag Capacity", ResearchType.GemBagCapacity)),
        Build(Define("Increase Gold Dropped By Creeps", ResearchType.GoldDropAmount)),
        Build(Define("Decrease Hero Upgrade Cost", ResearchType.DecreaseHeroUpgradeCost)),
    ];

    /// <summary>
    /// Only name and type differ between the researches. Build throws when the icon is not found,
    /// so another icon name must exist among the skill icons.
    /// </summary>
    private static ResearchModelBase Define(string name, ResearchType type) => new()
    {
        Name = name,
        ResearchType = type,
        IconSpriteName = "s_073",
        ResearchUpgradeCostPerLevel = 5,
        BaseCompleteTime = TimeSpan.FromSeconds(10),
        MaxLevel = 10,
    };
}
