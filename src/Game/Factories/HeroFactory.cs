namespace Vellumbra.Factories;

/// <summary>Makes heroes from their records, and new ones.</summary>
public partial class HeroFactory : Single<HeroFactory>;
