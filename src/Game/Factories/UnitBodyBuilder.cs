namespace Vellumbra.Factories;

/// <summary>Gives creeps, bosses and summoned units their bodies.</summary>
public static class UnitBodyBuilder
{
    /// <summary>The unit's body for battle: place it, then activate it.</summary>
    public static SceneObject Build(UnitViewModel unit, string sortingLayer) => throw new NotImplementedException();

    /// <summary>The unit as a picture on a screen.</summary>
    public static SceneObject BuildUI(UnitViewModel unit, int depth) => throw new NotImplementedException();
}
