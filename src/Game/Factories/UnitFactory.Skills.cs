/*
 * Turns skill definitions into the objects that act in a battle. The first Build picks a view
 * model by the type of the definition and hands it the definition, an icon and whatever prefabs
 * that type names. The second wraps a triggered skill in an instance that carries its limits and a
 * skill built for it. Both are static and keep no state of their own, and both throw for a type
 * they have no arm for, so a new definition type needs an arm here.
 */
using Vellumbra.Battle.Skills.Attack;
using Vellumbra.Battle.Skills.Status;
using Vellumbra.Battle.Skills.Summon;

namespace Vellumbra.Factories;

public partial class UnitFactory
{
    /// <summary>A new skill with a cooldown of its own. It keeps the definition that it is given.</summary>
    public static SkillViewModel Build(ActiveSkillModelBase definition)
    {
        var prefabs = PrefabFactory.Instance;
        // A null, empty or blank name skips the lookup, and the view model gets null for its icon.
        // A null definition fails here, before the switch is reached.
        var icon = string.IsNullOrWhiteSpace(definition.IconSpriteName) ? null : prefabs.GetSkillIconSprite(definition.IconSpriteName);

        // Bouncing and bursting missiles are missiles too: they come before them.
        return definition switch
        {
            SpawnUnitActiveSkillModel m => new SpawnUnitSkillViewModel(m, icon),
            BounceRangedActiveSkillModel m => new BounceRangedSkillViewModel(m, icon, Find(m.ProjectilePrefabName)),
            AoeRangedActiveSkillModel m => new AoeRangedSkillViewModel(m, icon, Find(m.ProjectilePrefabName)),
            AoeMeleeActiveSkillModel m => new AoeMeleeSkillViewModel(m, icon, Find(m.AoePrefabName)),
            WaveRangedActiveSkillModel m => new WaveRangedSkillViewModel(m, icon, Find(m.ProjectilePrefabName)),
            TimedBuffActiveSkillModel m => new TimedBuffSkillViewModel(m, icon),
            TriggeredSkillBuffActiveSkillModel m => new TriggeredSkillBuffSkillViewModel(m, icon),
            SilenceActiveSkillModel m => new SilenceSkillViewModel(m, icon, Find(m.EffectPrefabName)),
            DebuffActiveSkillModel m => new DebuffSkillViewModel(m, icon, Find(m.HitPrefabName)),
            ShieldActiveSkillModel m => new ShieldSkillViewModel(m, icon, Find(m.EffectPrefabName)),
            IllusionActiveSkillModel m => new IllusionSkillViewModel(m, icon),
            DotActiveSkillModel m => new DotSkillViewModel(m, icon, Find(m.HitPrefabName)),
            MeleeSweepActiveSkillModel m => new MeleeSweepSkillViewModel(m, icon, Find(m.PrefabName)),
            ChargeActiveSkillModel m => new ChargeSkillViewModel(m, icon, Find(m.ChargePrefabName), Find(m.HitPrefabName)),
            JumpActiveSkillModel m => new JumpSkillViewModel(m, icon, Find(m.LeapPrefabName), Find(m.HitPrefabName)),
            RetreatActiveSkillModel m => new RetreatSkillViewModel(m, icon, Find(m.RetreatPrefabName), Find(m.EndPrefabName)),
            AoeZoneActiveSkillModel m => new AoeZoneSkillViewModel(m, icon, Find(m.AoePrefabName)),
            BasicRangedActiveSkillModel m => new BasicRangedSkillViewModel(m, icon, Find(m.ProjectilePrefabName)),
            BasicMeleeActiveSkillModel m => new BasicMeleeSkillViewModel(m, icon, Find(m.HitPrefabName)),
            _ => throw new TypeLoadException("Active skill type not found."),
        };

        // Unlike the icon name, a prefab name goes to the lookup unchecked, null included. The
        // result may be null as well, so a view model can be built without its prefab.
        Template? Find(string? name) => prefabs.GetGamePrefab(name);
    }

    /// <summary>
    /// Null matches no type and throws like an unknown one, so callers have to check for a missing
    /// definition first. A time trigger starts with its whole wait ahead: a TriggerTimeInSeconds of
    /// 12 also gives a TimeUntilTrigger of 12. Each call builds a new skill, so two instances from
    /// one definition share the definition but not the skill.
    /// </summary>
    public static ITriggeredSkillInstance Build(ITriggeredSkill? definition) => definition switch
    {
        HealthTriggeredSkill m => new HealthTriggeredSkillInstance
        {
            TriggeredSkill = m.TriggeredSkill,
            MaxRepeatCount = m.MaxRepeatCount,
            HealthPercentageToTrigger = m.HealthPercentageToTrigger,
            Skill = Build(m.TriggeredSkill),
        },
        TimeTriggeredSkill m => new TimeTriggeredSkillInstance
        {
            TriggeredSkill = m.TriggeredSkill,
            MaxRepeatCount = m.MaxRepeatCount,
            TriggerTimeInSeconds = m.TriggerTimeInSeconds,
            TimeUntilTrigger = m.TriggerTimeInSeconds,
            Skill = Build(m.TriggeredSkill),
        },
        _ => throw new NotSupportedException("Unsupported triggered skill"),
    };
}
