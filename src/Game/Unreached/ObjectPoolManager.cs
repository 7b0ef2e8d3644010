namespace Vellumbra.Unreached;

/// <summary>
/// Pools with a name and a size, whose objects are made ahead. Whoever needs neither takes a template's objects from the
/// engine's pools. They come inactive, for the taker to place, fill and activate; return an object instead of destroying it.
/// </summary>
public class ObjectPoolManager : Single<ObjectPoolManager>
{
    private readonly Dictionary<string, Pool> pools = [];

    /// <summary>Makes the pool's first objects now, so that the battle need not. A pool that may not grow has no others.</summary>
    public void CreatePool(string poolKey, Template template, int initialSize, bool grow)
    {
        if (!pools.TryAdd(poolKey, new Pool(template, grow ? int.MaxValue : initialSize)))
        {
            return;
        }

        var ready = new List<SceneObject>();
        for (var i = 0; i < initialSize; i++)
        {
            ready.Add(Engine.Pools.Take(template));
        }

        ready.ForEach(Engine.Pools.Return);
    }

    public void CreatePool(Template template, int initialSize, bool grow) => CreatePool(template.Name, template, initialSize, grow);

    public bool HasPool(string poolKey) => pools.ContainsKey(poolKey);

    /// <summary>An object of the template's own pool, which is made when it is first asked for.</summary>
    public SceneObject? GetObject(Template template)
    {
        CreatePool(template, 1, grow: true);
        return GetObject(template.Name);
    }

    /// <summary>An object of the pool, or null when there is no such pool or it has run out.</summary>
    public SceneObject? GetObject(string poolKey)
    {
        if (!pools.TryGetValue(poolKey, out var pool))
        {
            Log.Info($"No pool created before calling GetObject with poolKey: {poolKey}");
            return null;
        }

        if (pool.Limit < int.MaxValue)
        {
            pool.Taken.RemoveAll(one => one.Value == null);
            if (pool.Taken.Count >= pool.Limit)
            {
                Log.Error($"Ran out of objects for pool of {pool.Template.Name}");
                return null;
            }
        }

        var taken = Engine.Pools.Take(pool.Template);
        if (pool.Limit < int.MaxValue)
        {
            pool.Taken.Add(taken);
        }

        return taken;
    }

    /// <summary>Takes the object back; one that came from no template is destroyed.</summary>
    public void ReturnObject(SceneObject one) => Engine.Pools.Return(one);

    private sealed record Pool(Template Template, int Limit)
    {
        /// <summary>Kept only for a pool with a limit.</summary>
        public List<ObjectRef> Taken { get; } = [];
    }
}
