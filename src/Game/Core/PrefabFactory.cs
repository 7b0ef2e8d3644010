namespace Vellumbra.Core;

/// <summary>Finds pictures and templates by the names that the tables use.</summary>
public partial class PrefabFactory : Single<PrefabFactory>;
