namespace Vellumbra.Workshop;

/// <summary>What can be researched.</summary>
public static class ResearchFactory
{
    /// <summary>It keeps the record that it is given.</summary>
    public static ResearchViewModel Build(ResearchModelBase definition) => new(
        definition,
        PrefabFactory.Instance.GetSkillIconSprite(definition.IconSpriteName ?? "")
            ?? throw new ContentException($"There is no icon \"{definition.IconSpriteName}\" for the research {definition.Name}."));

    /// <summary>All of it, as far as these records have come. Names, prices and times are the game's own.</summary>
    public static List<ResearchViewModel> GetResearchViewModels(List<ResearchModelBase> reached)
    {
        return
        [
            Continue("Increase Gold Bag Capacity", ResearchType.GoldBagCapacity, "gold-bag"),
            Continue("Increase Gem Bag Capacity", ResearchType.GemBagCapacity, "gem-bag"),
            Continue("Increase Gold Dropped By Creeps", ResearchType.GoldDropAmount, "creep-gold"),
            Continue("Decrease Hero Upgrade Cost", ResearchType.DecreaseHeroUpgradeCost, "hero-cost"),
        ];

        ResearchViewModel Continue(string name, ResearchType type, string icon)
        {
            var research = reached.Find(one => one.ResearchType == type) ?? new() { ResearchType = type };
            (research.Name, research.IconSpriteName) = (name, icon);
            (research.ResearchUpgradeCostPerLevel, research.BaseCompleteTime, research.MaxLevel) = (5, TimeSpan.FromSeconds(10), 10);
            return Build(research);
        }
    }
}
