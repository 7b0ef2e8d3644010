/*
 * On each enabling, returns the previous effect to the pool and adds a randomly picked one as an
 * active child; with no prefabs to pick from, whatever is there stays.
 */
namespace Vellumbra.Battle.Units;

/// <summary>Brings another weather each time it is switched on.</summary>
public sealed class WeatherEffect : Component
{
    public List<Template> WeatherPrefabs { get; set; } = [];

    public SceneObject? CurrentEffect { get; set; }

    protected override void Enabled()
    {
        if (WeatherPrefabs.Count == 0)
        {
            return;
        }

        if (CurrentEffect != null)
        {
            Engine.Pools.Return(CurrentEffect);
        }

        CurrentEffect = SceneObjectUtils.AddChild(Object, Chance.Show.Pick(WeatherPrefabs), active: true);
    }
}
