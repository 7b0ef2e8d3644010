/*
 * Summons the creeps listed in the definition, each built from its own copy of a creep model and
 * levelled to suit the caster's power. Apply goes through the ids for one target, and Summon takes
 * each from finding a spot to placing the body on the field. GetSpawnPosition and SpawnCreep are
 * static and need no skill instance. A summoned creep either gets a time to live or stays without
 * limit.
 */
namespace Vellumbra.Battle.Skills.Summon;

/// <summary>Calls creeps that fight for the caster, one set for each target.</summary>
public sealed class SpawnUnitSkillViewModel(SpawnUnitActiveSkillModel model, Picture? icon) : SkillViewModel(model, icon)
{
    private const double SummonSpeed = 5;

    public SpawnUnitActiveSkillModel SpawnUnitModel => (SpawnUnitActiveSkillModel)Model;

    protected override bool AppliesOnHitSkills => true;

    /// <summary>Somewhat ahead of the target or above one of the bases.</summary>
    public static Vector2 GetSpawnPosition(UnitSide side, SceneObject target, SpawnPosition where)
    {
        var isPlayer = side == UnitSide.Player;
        if (where == SpawnPosition.OnTarget)
        {
            // Ahead means up for the player and down for the enemy, by 1 to 4 either way.
            return target.Position + new Vector2(0, isPlayer ? Chance.Game.Range(1f, 4f) : Chance.Game.Range(-4f, -1f));
        }

        var waypoints = WaypointManager.Instance;
        var isBelow = where switch
        {
            // Spawn points are relative to the caster: the player's own and the enemy's enemy
            // spawn point are both at the bottom.
            SpawnPosition.CasterSpawnPoint => isPlayer,
            SpawnPosition.EnemySpawnPoint => !isPlayer,
            _ => throw new NotSupportedException("Invalid spawnp position type"),
        };
        return (isBelow ? waypoints.GetBottomSpawnPosition() : waypoints.GetTopBasePosition()) + new Vector2(0, Chance.Game.Range(1f, 4f));
    }

    /// <summary>The creep, ready to fight.</summary>
    public static SceneObject SpawnCreep(UnitSide side, Vector2 destination, Vector2 spawnPoint, BasicUnitModel creepModel, ICombatant? owner)
    {
        var unit = UnitFactory.Build(creepModel);
        unit.Owner = owner;
        // The place is scattered about the spot, so creeps called to one point don't all stand on
        // top of each other.
        return Summons.Spawn(unit, "Creep", side, Summons.PlaceAbout(spawnPoint), destination);
    }

    protected override bool Apply(Cast cast, AIInterface target)
    {
        foreach (var id in SpawnUnitModel.CreepDefinitionIds)
        {
            Summon(cast, target.Object, id);
        }

        return true;
    }

    private void Summon(Cast cast, SceneObject target, int creepId)
    {
        // An unknown id is skipped, and the other creeps of the set still come.
        if (UnitFactory.Instance.GetCreepModel(creepId) is not { } definition)
        {
            return;
        }

        // Rolled anew for each creep, so even one target's set is spread out. The effect appears
        // exactly here, the creep somewhere about it.
        var spot = GetSpawnPosition(cast.Side, target, SpawnUnitModel.SpawnPosition);
        if (PrefabFactory.Instance.GetGamePrefab(SpawnUnitModel.SpawnPrefabName) is { } effectTemplate)
        {
            var effect = SceneObjectUtils.Spawn(effectTemplate, spot);
            effect.Layer = TeamLayers.GetProjectileLayer(cast.Side, SkillType);
            effect.Active = true;
        }

        // The definition belongs to all creeps of the kind, in every battle.
        var creep = DeepCloneHelper.DeepClone(definition);
        // The level must be set before SpawnCreep, which builds the unit from this model.
        creep.UpgradeLevel = GameDefinitions.GetCreepLevelForPower(creepId, cast.Caster.PowerRating, SpawnUnitModel.StrengthRelativeToCaster, 1, 1);
        creep.Speed = SummonSpeed;
        // Creeps head where the caster is heading; a caster without a controller gives no goal, so
        // they keep to their spot.
        var destination = cast.CasterObject.Get<BaseUnitController>()?.Destination ?? spot;
        var body = SpawnCreep(cast.Side, destination, spot, creep, cast.CasterAi.Combatant);
        Summons.ShowSide(body, cast.CasterAi);
        // A time to live of 0 or less means no limit. Only such lasting creeps on the enemy side
        // are reported to the stage manager.
        if (SpawnUnitModel.TimeToLive > 0)
        {
            TimeToLive.Give(body.Get<AIInterface>()!, SpawnUnitModel.TimeToLive, Model);
        }
        else if (cast.Side == UnitSide.Enemy)
        {
            Engine.Current.One<StageManager>()?.AddSpawnedCreep(body);
        }
    }
}
