namespace Vellumbra.Unreached;

/// <summary>Brings its object back to the parent that it was made under, each time it is switched on again.</summary>
public sealed class ReturnToPoolOnDisable : Component
{
    private SceneObject? originalParent;

    protected override void Created() => originalParent = Object.Parent;

    protected override void Enabled() => Object.SetParent(originalParent);
}
