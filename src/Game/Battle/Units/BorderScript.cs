namespace Vellumbra.Battle.Units;

/// <summary>Keeps units from leaving the battlefield behind the bases.</summary>
public sealed class BorderScript : Single<BorderScript>
{
    /// <summary>So long a new map has no borders: the units still come in.</summary>
    private const float SecondsUntilShown = 6;

    public SceneObject TopBorder { get; set; }

    public SceneObject BottomBorder { get; set; }

    /// <summary>Places the borders for another map and shows them a while later.</summary>
    public void UpdateWaypoints(SceneObject topBase, SceneObject bottomBase)
    {
        TopBorder.Position = topBase.Position + new Vector2(0, 10);
        BottomBorder.Position = bottomBase.Position - new Vector2(0, 5);
        HideBorders();
        After(SecondsUntilShown, () => TopBorder.Active = BottomBorder.Active = true);
    }

    public void HideBorders() => TopBorder.Active = BottomBorder.Active = false;
}
