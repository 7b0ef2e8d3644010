namespace Vellumbra.Heroes.Screens;

/// <summary>The player's heroes, one tile each.</summary>
public sealed class HeroSlotContainer : Single<HeroSlotContainer>;
