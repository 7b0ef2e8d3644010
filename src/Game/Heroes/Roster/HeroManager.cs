namespace Vellumbra.Heroes.Roster;

/// <summary>The player's heroes and the formations they stand in.</summary>
public partial class HeroManager : Single<HeroManager>
{
    public List<JobBasedHeroViewModel> Heroes { get; } = [];
}
