using Vellumbra.Content;

namespace Vellumbra.Battle.Skills;

/// <summary>
/// One skill of one combatant in battle: its definition, its cooldown and what it sets off. Each kind of skill adds only
/// what it does to a target; see <see cref="Apply"/>.
/// </summary>
public abstract partial class SkillViewModel
{
    protected SkillViewModel(ActiveSkillModelBase model, Picture? icon)
    {
        Model = model;
        Icon = icon;
        OnHitSkill = model.OnHitEffect is { } effect ? UnitFactory.Build(effect) : null;
        CooldownRemaining = model.InitialCooldownAbsoluteOverride ?? (model.InitialCooldownPercentage * model.BaseCoolDown);
    }

    /// <summary>Shared with all skills that were built from it.</summary>
    public ActiveSkillModelBase Model { get; }

    /// <summary>Cast by chance at each unit hit.</summary>
    public SkillViewModel? OnHitSkill { get; set; }

    public Picture? Icon { get; set; }

    /// <summary>Seconds until the next cast; 0 or less is ready.</summary>
    public float CooldownRemaining { get; set; }

    /// <summary>Cast by chance after each cast; it seeks targets of its own and keeps its own cooldown.</summary>
    public SkillViewModel? ChainedSkill { get; set; }

    public double ChainedSkillChance { get; set; }

    /// <summary>Further skills for each unit hit, each with its chance.</summary>
    public OrderedDictionary<SkillViewModel, double> OnHitSkillChances { get; set; } = [];

    public string Name
    {
        get => Model.Name;
        set => Model.Name = value;
    }

    public string? SoundNameOnActivate
    {
        get => Model.SoundNameOnActivate;
        set => Model.SoundNameOnActivate = value;
    }

    public ActiveSkillType SkillType
    {
        get => Model.SkillType;
        set => Model.SkillType = value;
    }

    public TargetType TargetType
    {
        get => Model.TargetType;
        set => Model.TargetType = value;
    }

    public InputModifierType InputModifierType
    {
        get => Model.InputModifierType;
        set => Model.InputModifierType = value;
    }

    public ElementType ElementType
    {
        get => Model.ElementType;
        set => Model.ElementType = value;
    }

    public string[]? CharacterAnimationNames
    {
        get => Model.CharacterAnimationNames;
        set => Model.CharacterAnimationNames = value;
    }

    public float DamagePercentage
    {
        get => Model.DamagePercentagePerLevel;
        set => Model.DamagePercentagePerLevel = value;
    }

    public float HealingPercentage
    {
        get => Model.HealingPercentagePerLevel;
        set => Model.HealingPercentagePerLevel = value;
    }

    public float CoolDown
    {
        get => Model.BaseCoolDown;
        set => Model.BaseCoolDown = value;
    }

    public float Range
    {
        get => Model.BaseRange;
        set => Model.BaseRange = value;
    }

    public int NumberOfTargets
    {
        get => Model.BaseNumberOfTargets;
        set => Model.BaseNumberOfTargets = value;
    }

    public float AoeRange
    {
        get => Model.AoeRange;
        set => Model.AoeRange = value;
    }

    public bool IsManualCast
    {
        get => Model.IsManualCast;
        set => Model.IsManualCast = value;
    }

    public bool IsMainAttack
    {
        get => Model.IsMainAttack;
        set => Model.IsMainAttack = value;
    }

    public float Vampirism
    {
        get => Model.Vampirism;
        set => Model.Vampirism = value;
    }

    public bool IgnoresArmor
    {
        get => Model.IgnoresArmor;
        set => Model.IgnoresArmor = value;
    }

    public int BaseNumberOfTargets => Model.BaseNumberOfTargets;

    public float DamagePercentagePerLevel => Model.DamagePercentagePerLevel;

    public float HealingPercentagePerLevel => Model.HealingPercentagePerLevel;

    public float BaseCoolDown => Model.BaseCoolDown;

    public float BaseRange => Model.BaseRange;

    public string GetDescription() => GetDescription(null);

    public string GetDescription(ICombatant? caster) =>
        string.IsNullOrWhiteSpace(Model.Description) ? "No Description" : Model.Description;

    /// <summary>May the unit start the cast now?</summary>
    /// <param name="caster">Who would cast.</param>
    /// <param name="side">The caster's side.</param>
    /// <param name="origin">The unit's own object.</param>
    /// <param name="targets">Whom the cast would strike; empty when it can't start.</param>
    public virtual bool CanActivate(ICombatant caster, UnitSide side, SceneObject origin, out IEnumerable<SceneObject> targets) =>
        throw new NotImplementedException();

    /// <summary>Casts the skill; false when it was refused, which costs nothing but the buff stacks.</summary>
    /// <param name="caster">The combatant that casts.</param>
    /// <param name="side">For whom it fights.</param>
    /// <param name="casterObject">The casting unit's object.</param>
    /// <param name="origin">Whose place counts; most often the caster's own object.</param>
    /// <param name="targets">Whom to strike; without a list the skill looks around the origin.</param>
    /// <param name="ignoreCooldown">Cast also while cooling down.</param>
    public bool Activate(ICombatant caster, UnitSide side, SceneObject casterObject, SceneObject origin, IEnumerable<SceneObject>? targets, bool ignoreCooldown) =>
        throw new NotImplementedException();

    public void Tick() => Tick(Engine.Current.Delta);

    /// <summary>Counts the cooldown down. The chained skill's runs only along with this one's.</summary>
    public void Tick(float deltaTime)
    {
        if (CooldownRemaining <= 0)
        {
            CooldownRemaining = 0;
            return;
        }

        CooldownRemaining -= deltaTime;
        ChainedSkill?.Tick(deltaTime);
    }

    /// <summary>Attack speed shortens the main attack's cooldown, by three quarters at most.</summary>
    public void StartCooldown(SceneObject? casterObject) => throw new NotImplementedException();

    /// <summary>True when the chance came up, whatever the chained skill then made of it.</summary>
    public bool TryChainedSkill(ICombatant caster, UnitSide side, SceneObject origin) => throw new NotImplementedException();

    /// <summary>Casts by their chances what this skill sets off at a unit that it hit.</summary>
    public void ApplyOnHitSkills(ICombatant caster, UnitSide side, SceneObject? casterObject, SceneObject? target, IEnumerable<SceneObject>? targets) =>
        throw new NotImplementedException();
}
