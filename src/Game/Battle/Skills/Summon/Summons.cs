namespace Vellumbra.Battle.Skills.Summon;

/// <summary>How clones and summoned creeps come onto the battlefield.</summary>
internal static class Summons
{
    private const float Scatter = 2;

    /// <summary>A place somewhere about the spot.</summary>
    public static Vector2 PlaceAbout(Vector2 spot) => spot + new Vector2(Chance.Game.Range(-Scatter, Scatter), Chance.Game.Range(-Scatter, Scatter));

    /// <summary>Brings a unit onto the field that can't be cloned.</summary>
    public static SceneObject Spawn(UnitViewModel unit, string tag, UnitSide side, Vector2 place, Vector2 destination)
    {
        var ai = BattleUnit.Spawn(unit, tag, side, place, destination).Ai.Value!;
        ai.CanBeCloned = false;
        return ai.Object;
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
}
