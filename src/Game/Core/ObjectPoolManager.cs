namespace Vellumbra.Core;

/// <summary>Hands out scene objects that are used again. Return an object instead of destroying it.</summary>
public partial class ObjectPoolManager : Single<ObjectPoolManager>;
