using Vellumbra.Figures;

namespace Vellumbra.Levels;

/// <summary>
/// A unit of a battle. It remembers who fought in the body: bodies go back to their pools, and the next unit in one is
/// another, whatever side it is on.
/// </summary>
public readonly record struct BattleUnit(Ref<AIInterface> Ai)
{
    public SceneObject? Body => Ai.Value?.Object;

    /// <summary>Also true of one that has left the field alive.</summary>
    public bool IsDead => IsGone || Ai.Value!.IsDead();

    /// <summary>Off the field, its death dealt with.</summary>
    public bool IsGone => Ai.Value is not { Object.IsActive: true };

    /// <summary>Brings a hero onto the field.</summary>
    /// <param name="goal">Where he walks while he sees no enemy.</param>
    public static BattleUnit Spawn(JobBasedHeroViewModel hero, UnitSide side, Vector2 place, Vector2 goal)
    {
        hero.Refresh();
        hero.ResetCooldowns();
        return Enter(HeroFactory.BuildHeroBody(hero, "Default"), place, ai => ai.SetHero(hero, side, resetThreat: true), hero, side, goal);
    }

    /// <summary>
    /// Brings a player's active formation onto the field, by position: three rows of three, the first one nearest to the middle.
    /// The two sides mirror each other.
    /// </summary>
    public static OrderedDictionary<int, BattleUnit> SpawnTeam(string playerId, UnitSide side)
    {
        var waypoints = WaypointManager.Instance;
        var middle = waypoints.GetBattlefieldCentre().Y;
        var (anchor, forward) = side == UnitSide.Player ? (waypoints.GetBottomSpawnPosition(), 1) : (waypoints.GetTopBasePosition(), -1);
        return new(FormationManager.Instance.GetFormationHeroes(playerId).Select(hero =>
        {
            var place = anchor + (forward * (PlaceInFormation(hero.Key) + new Vector2(0, 10)));
            var unit = Spawn(hero.Value, side, place, place with { Y = middle });
            unit.Ai.Value!.ShowSide();
            return KeyValuePair.Create(hero.Key, unit);
        }));
    }

    /// <summary>How far from the middle of the first row a position of the formation stands: rows of three, the first in front.</summary>
    public static Vector2 PlaceInFormation(int position)
    {
        var (row, column) = Math.DivRem(position, 3);
        return new((5 * column) - 5, -4 * row);
    }

    /// <summary>Brings a creep, a boss or a clone of them onto the field.</summary>
    public static BattleUnit Spawn(UnitViewModel unit, string tag, UnitSide side, Vector2 place, Vector2 goal)
    {
        var body = UnitBodyBuilder.Build(unit, "Default");
        (body.LocalScale, body.Tag) = (new Vector2(unit.SpriteScale), tag);
        return Enter(body, place, ai => ai.SetUnit(unit, side, tag == "Boss"), unit, side, goal);
    }

    /// <summary>Brings an enemy onto the field, somewhere about the place.</summary>
    public static BattleUnit SpawnEnemy(UnitViewModel unit, Vector2 place, float goalY, bool isBoss)
    {
        place.X += 6 * Chance.Game.InCircle().X;
        return Spawn(unit, isBoss ? "Boss" : "Creep", UnitSide.Enemy, place, place with { Y = goalY });
    }

    /// <summary>Lets a unit fight in a body that is still switched off.</summary>
    /// <param name="bind">Tells the body whose it is.</param>
    public static BattleUnit Enter(SceneObject body, Vector2 place, Action<AIInterface> bind, ICombatant unit, UnitSide side, Vector2 goal)
    {
        body.Position = place;
        var ai = body.Get<AIInterface>()!;
        bind(ai);
        body.Get<BaseUnitController>()!.Setup(unit, side, goal);
        body.Active = true;
        SceneObjectUtils.OnUnitSpawned(body);
        return new(ai);
    }

    /// <summary>Lets one that lives stay where it is and rejoice.</summary>
    public void Celebrate()
    {
        if (!IsDead)
        {
            MoveTo(Body!.Position, Body.Position);
            Cheer();
        }
    }

    public void Cheer() => Body?.GetBelow<Figure>()?.Play("Cheer");

    /// <summary>Has one that lives walk on from another place.</summary>
    public void MoveTo(Vector2 place, Vector2 goal)
    {
        if (IsDead)
        {
            return;
        }

        var ai = Ai.Value!;
        ai.Get<BaseUnitController>()!.Setup(ai.Combatant!, ai.Side, goal);
        ai.Object.Position = place;
        ai.ReleaseAttachedProjectiles();
        SceneObjectUtils.OnUnitSpawned(ai.Object);
    }
}
