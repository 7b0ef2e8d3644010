namespace Vellumbra.World;

/// <summary>Clouds that drift over the sky, from right to left.</summary>
public sealed class MapCloudsScript : Component
{
    /// <summary>From the middle of the sky to where a cloud is out of sight.</summary>
    private const float Edge = 760;

    private readonly List<SceneObject> clouds = [];
    private float timeTillNextSpawn;

    public Template CloudPrefab { get; set; }

    /// <summary>Seconds from one cloud to the next.</summary>
    public float MinSpawnTime { get; set; }

    public float MaxSpawnTime { get; set; }

    /// <summary>Seconds that a cloud takes for its way.</summary>
    public float MinSpeed { get; set; }

    public float MaxSpeed { get; set; }

    public int InitialClouds { get; set; }

    public int MaxClouds { get; set; }

    protected override void Enabled()
    {
        while (clouds.Count > 0)
        {
            Remove(clouds[^1]);
        }

        for (var i = 0; i < InitialClouds; i++)
        {
            SpawnCloud(-Edge, Edge);
        }
    }

    protected override void Frame()
    {
        timeTillNextSpawn -= Engine.Delta;
        if (timeTillNextSpawn <= 0 && clouds.Count < MaxClouds)
        {
            timeTillNextSpawn = Chance.Show.Range(MinSpawnTime, MaxSpawnTime);
            SpawnCloud(Edge, Edge);
        }
    }

    private void SpawnCloud(float minX, float maxX)
    {
        var cloud = SceneObjectUtils.AddChild(Object, CloudPrefab);
        var height = Get<Widget>()!.Size.Y / 2;
        cloud.LocalPosition = new Vector2(Chance.Show.Range(minX, maxX), Chance.Show.Range(-height, height));
        cloud.LocalScale = new Vector2(Chance.Show.Range(0.5f, 1.2f), Chance.Show.Range(0.5f, 1.2f));
        clouds.Add(cloud);
        Tween.Move(cloud, cloud.LocalPosition with { X = -Edge }, Chance.Show.Range(MinSpeed, MaxSpeed)).Eased(Ease.Linear).Then(() => Remove(cloud));
    }

    private void Remove(SceneObject cloud)
    {
        clouds.Remove(cloud);
        Engine.Pools.Return(cloud);
    }
}
