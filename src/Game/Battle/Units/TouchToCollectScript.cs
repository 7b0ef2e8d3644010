namespace Vellumbra.Battle.Units;

/// <summary>A treasure chest on the battlefield, which pays when it is touched.</summary>
public partial class TouchToCollectScript : Component
{
    /// <param name="auto">Collected at the end of the battle, not by a touch: an ad chest then pays without asking.</param>
    public void DoCollect(bool auto) => throw new NotImplementedException();
}
