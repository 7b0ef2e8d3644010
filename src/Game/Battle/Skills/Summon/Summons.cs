namespace Vellumbra.Battle.Skills.Summon;

/// <summary>How clones and summoned creeps come onto the battlefield.</summary>
internal static class Summons
{
    private const float Scatter = 2;

    /// <summary>Puts the body somewhere about the spot.</summary>
    public static void PlaceBody(SceneObject body, Vector2 spot, UnitSide side, string tag)
    {
        body.Position = spot + new Vector2(Chance.Game.Range(-Scatter, Scatter), Chance.Game.Range(-Scatter, Scatter));
        body.Layer = TeamLayers.GetUnitLayer(side);
        body.Tag = tag;
    }

    /// <summary>Where heroes are known by their rings, so are those whom they call. The player's creeps always are: enemies look like them.</summary>
    public static void ShowSide(SceneObject body, AIInterface caster)
    {
        var unit = body.Get<AIInterface>()!;
        if (caster.ShowsSide || unit is { IsHero: false, Side: UnitSide.Player })
        {
            unit.ShowSide();
        }
    }

    /// <summary>Lets the unit fight for the side; it can't be cloned.</summary>
    public static void Bind(SceneObject body, UnitViewModel unit, UnitSide side, Vector2 destination)
    {
        var ai = body.Get<AIInterface>()!;
        ai.SetUnit(unit, side, isBoss: false);
        ai.CanBeCloned = false;
        body.Get<BaseUnitController>()!.Setup(unit, side, destination);
    }
}
