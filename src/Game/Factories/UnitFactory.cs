namespace Vellumbra.Factories;

/// <summary>Makes units and runtime skills from their definitions.</summary>
public partial class UnitFactory : Single<UnitFactory>;
