namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Marks a unit as somebody's illusion and colours it.</summary>
[Runs(FrameOrder.Countdowns)]
public sealed class CloneEffect : Component
{
    public void Set(float duration, UnitSide side) => throw new NotImplementedException();

    public void Remove() => throw new NotImplementedException();
}
