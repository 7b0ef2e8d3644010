namespace Vellumbra.Battle.Skills;

/// <summary>
/// One skill of one combatant in battle: its definition, its cooldown and what it sets off. Each kind of skill adds only
/// what it does to a target; see <see cref="Apply"/>.
/// </summary>
public abstract partial class SkillViewModel
{
    private Cooldown cooldown = new();

    protected SkillViewModel(ActiveSkillModelBase model, Picture? icon)
    {
        Model = model;
        Icon = icon;
        OnHitSkill = model.OnHitEffect is { } effect ? UnitFactory.Build(effect) : null;
        ResetCooldown();
    }

    /// <summary>Shared with all skills that were built from it.</summary>
    public ActiveSkillModelBase Model { get; }

    /// <summary>Cast by chance at each unit hit.</summary>
    public SkillViewModel? OnHitSkill { get; set; }

    public Picture? Icon { get; set; }

    /// <summary>Seconds until the next cast; 0 or less is ready.</summary>
    public float CooldownRemaining
    {
        get => cooldown.Remaining;
        set => cooldown.Remaining = value;
    }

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
    public virtual bool CanActivate(ICombatant caster, UnitSide side, SceneObject origin, out IEnumerable<SceneObject> targets)
    {
        targets = [];
        if (CooldownRemaining > 0 || !HoldsRequiredBuff(origin))
        {
            return false;
        }

        targets = SkillTargetSelector.GetTargets(origin, origin.Position, side, this);
        return targets.Any();
    }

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

    /// <summary>Waits as at the start of a battle.</summary>
    public void ResetCooldown() => CooldownRemaining = Model.InitialCooldownAbsoluteOverride ?? (Model.InitialCooldownPercentage * Model.BaseCoolDown);

    /// <summary>Goes on waiting in place of a skill that it replaces. That one may just be on its way to strike.</summary>
    public void TakeOverCooldown(SkillViewModel former)
    {
        cooldown = former.cooldown;
        CooldownRemaining = Math.Min(CooldownRemaining, BaseCoolDown);
    }

    /// <summary>Attack speed shortens the main attack's cooldown, by three quarters at most.</summary>
    public void StartCooldown(SceneObject? casterObject)
    {
        var quicker = IsMainAttack ? SceneObjectUtils.GetBonusEffect(casterObject, BuffType.AttackSpeed) : 0;
        CooldownRemaining = BaseCoolDown - (Math.Min(quicker, 0.75f) * BaseCoolDown);
    }

    /// <summary>True when the chance came up, whatever the chained skill then made of it.</summary>
    public bool TryChainedSkill(ICombatant caster, UnitSide side, SceneObject origin)
    {
        if (ChainedSkill == null || !(ChainedSkillChance > Chance.Game.Value))
        {
            return false;
        }

        ChainedSkill.Activate(caster, side, origin, origin, null, ignoreCooldown: false);
        return true;
    }

    /// <summary>Casts by their chances what this skill sets off at a unit that it hit.</summary>
    public void ApplyOnHitSkills(ICombatant caster, UnitSide side, SceneObject? casterObject, SceneObject? target, IEnumerable<SceneObject>? targets)
    {
        if (casterObject == null || target == null)
        {
            return;
        }

        if (OnHitSkill != null && Model.OnHitEffectChance > Chance.Game.Value)
        {
            OnHitSkill.Activate(caster, side, casterObject, target, targets, ignoreCooldown: true);
        }

        for (var i = 0; i < OnHitSkillChances.Count; i++)
        {
            var (skill, chance) = OnHitSkillChances.GetAt(i);
            if (chance > Chance.Game.Value)
            {
                skill.Activate(caster, side, casterObject, target, targets, ignoreCooldown: true);
            }
        }
    }

    /// <summary>Takes the stacks that the cast costs; false when the caster holds fewer.</summary>
    public bool ConsumeRequiredBuff(AIInterface casterAi) =>
        !CostsStacks || casterAi.ConsumeStatusEffect(Model.BuffSkillNameConsumedOnCast!, Model.BuffSkillStacksConsumed);

    public void PlayActivateSound(SceneObject casterObject)
    {
        if (string.IsNullOrWhiteSpace(SoundNameOnActivate))
        {
            return;
        }

        if (SFXCollection.Instance.SkillClips.Contains(SoundNameOnActivate))
        {
            SceneObjectUtils.PlaySound(casterObject, SoundNameOnActivate, 1);
        }
        else
        {
            Log.Error($"Skill SFX not found - {SoundNameOnActivate}");
        }
    }

    private bool CostsStacks =>
        !string.IsNullOrWhiteSpace(Model.BuffSkillNameConsumedOnCast) && Model.BuffConsumeTarget == BuffConsumeTarget.Caster;

    private bool HoldsRequiredBuff(SceneObject casterObject) =>
        !CostsStacks || casterObject.Get<AIInterface>()?.HasStatusEffect(Model.BuffSkillNameConsumedOnCast!, Model.BuffSkillStacksConsumed) == true;

    private sealed class Cooldown
    {
        public float Remaining { get; set; }
    }
}
