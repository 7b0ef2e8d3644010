namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Stands between its unit and the hits that it takes. A unit may carry several; the oldest takes the hit.</summary>
public sealed class Shield : TimedStatusEffect
{
    private Ref<AIInterface> caster;
    private SceneObject? picture;
    private bool isAnswering;

    /// <summary>How much an absorbing shield still takes.</summary>
    public double AbsorbRemaining { get; private set; }

    /// <summary>The unit that cast the shield and takes what it siphons off; none once it has left the battlefield.</summary>
    public AIInterface? Caster => caster.Value;

    public ShieldActiveSkillModel ShieldModel => (ShieldActiveSkillModel)SkillModel!;

    public ShieldType ShieldType => ShieldModel.ShieldType;

    /// <summary>The skill that a striking shield answers with.</summary>
    public SkillViewModel Skill { get; private set; }

    public void Set(
        double absorb, float duration, Template? effectTemplate, AIInterface owner, AIInterface caster, SkillViewModel skill, SceneObject sourceObject)
    {
        Begin(owner, skill.Model, sourceObject);
        this.caster = caster;
        (AbsorbRemaining, TimeRemaining, Skill) = (absorb, duration, skill);
        if (effectTemplate != null)
        {
            picture = SceneObjectUtils.AddChild(owner.Object, effectTemplate, active: true);
            picture.LocalPosition = new Vector2(0, 2);
            picture.LocalScale = new Vector2(2);
        }

        Register();
    }

    /// <summary>Decides all that becomes of a hit.</summary>
    /// <param name="damage">What armour has left of it.</param>
    /// <param name="element">The hit's.</param>
    /// <param name="crit">The hit's.</param>
    /// <param name="vampirism">The hit's.</param>
    /// <param name="trueDamage">The hit passes through armour.</param>
    /// <param name="aggressorObject">Who strikes.</param>
    public void InterceptDamage(double damage, ElementType element, bool crit, float vampirism, bool trueDamage, SceneObject aggressorObject)
    {
        var share = ShieldModel.DamagePercentagePerLevel;
        switch (ShieldType)
        {
            case ShieldType.Untargetable:
                break;
            case ShieldType.DamageImmunity:
                ShowText("Immune", HitColour(aggressorObject));
                break;
            case ShieldType.FixedDamage when !isAnswering:
                // Two such shields would answer each other's answers without end.
                isAnswering = true;
                var aggressor = aggressorObject.Get<AIInterface>();
                Pass(aggressor, Math.Ceiling(SkillMath.RollSkillAmount(Skill, Owner, aggressor) * share), Owner.Object, canBeShielded: true);
                isAnswering = false;
                break;
            case ShieldType.FixedDamage:
                break;
            case ShieldType.ReflectDamage:
                Pass(aggressorObject.Get<AIInterface>(), Math.Ceiling(damage * share), Owner.Object, canBeShielded: false);
                break;
            case ShieldType.SiphonDamage:
                var siphoned = Math.Ceiling(share * damage);
                if (damage > siphoned)
                {
                    Pass(Owner, damage - siphoned, aggressorObject, canBeShielded: false);
                }

                Pass(Caster, siphoned, aggressorObject, canBeShielded: false);
                break;
            default:
                Absorb();
                break;
        }

        void Absorb()
        {
            if (damage <= AbsorbRemaining)
            {
                AbsorbRemaining -= damage;
                ShowText($"Absorbed({UiUtils.AbbreviateNumber(damage, 2)})", UnitOverlayScript.AbsorbTextColor);
                return;
            }

            var overflow = damage - AbsorbRemaining;
            ShowText($"{UiUtils.AbbreviateNumber(overflow, 2)} ({UiUtils.AbbreviateNumber(AbsorbRemaining, 2)} absorb)", HitColour(aggressorObject));
            AbsorbRemaining = 0;
            Pass(Owner, overflow, aggressorObject, canBeShielded: false);
            Remove();
        }

        void Pass(AIInterface? to, double amount, SceneObject from, bool canBeShielded) =>
            to?.DealDamage(
                from, amount, threatAmount: amount, element, crit, isSkillDamage: true, vampirism, trueDamage, canBeBlocked: false, canBeDodged: false, canBeShielded);
    }

    /// <summary>Takes the whole shield, however many are asked for.</summary>
    public override bool ConsumeStacks(int count)
    {
        Remove();
        return true;
    }

    protected override void Release()
    {
        if (picture != null)
        {
            Engine.Pools.Return(picture);
            picture = null;
        }
    }

    private static Colour HitColour(SceneObject aggressor) => aggressor.Layer == Layers.EnemyUnit ? UnitOverlayScript.EnemyNameColor : Colour.White;

    private void ShowText(string text, Colour colour)
    {
        if (Engine.One<GameSettings>()?.DI_Absorb != false)
        {
            Owner.UnitOverlayScript?.ShowFloatingText(text, colour);
        }
    }
}
