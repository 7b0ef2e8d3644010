namespace Vellumbra.Battle.Units;

/// <summary>Which layers a side lives on, shoots on and looks at.</summary>
public static class TeamLayers
{
    private const int PlayerMask = (1 << Layers.PlayerUnit) | (1 << Layers.PlayerBuilding);
    private const int EnemyMask = (1 << Layers.EnemyUnit) | (1 << Layers.EnemyBuilding);

    public static int GetUnitLayer(UnitSide side) => side switch
    {
        UnitSide.Player => Layers.PlayerUnit,
        UnitSide.Enemy => Layers.EnemyUnit,
        _ => Layers.Default,
    };

    public static int GetOpponentMask(UnitSide side) => side switch
    {
        UnitSide.Player => EnemyMask,
        UnitSide.Enemy => PlayerMask,
        _ => 0,
    };

    public static int GetAllyMask(UnitSide side) => side switch
    {
        UnitSide.Player => PlayerMask,
        UnitSide.Enemy => EnemyMask,
        _ => 0,
    };

    /// <summary>The layer on which a missile meets those that it is meant for. Skills on heroes, enemies' ones too, fly on the layer that meets the own side.</summary>
    public static int GetProjectileLayer(UnitSide side, ActiveSkillType skillType)
    {
        var meetsOpponents = skillType is ActiveSkillType.CastOnEnemy or ActiveSkillType.NoTarget
            or ActiveSkillType.CastOnEnemyCreep or ActiveSkillType.CastOnSelfAndHitEnemy;
        return side switch
        {
            UnitSide.Player => meetsOpponents ? Layers.PlayerProjectiles : Layers.EnemyProjectiles,
            UnitSide.Enemy => meetsOpponents ? Layers.EnemyProjectiles : Layers.PlayerProjectiles,
            _ => Layers.Default,
        };
    }

    /// <summary>The layers that the object touches.</summary>
    public static int GetCollisionMask(SceneObject one) => Layers.ContactMask(one.Layer);

    public static int GetObstacleMask() => 1 << Layers.Obstacles;

    /// <summary>Where a press belongs to something else than the battlefield.</summary>
    public static int GetUiAndPickUpMask() => (1 << Layers.UI) | (1 << Layers.PickUp);
}
