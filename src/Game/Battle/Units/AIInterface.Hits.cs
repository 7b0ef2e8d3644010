/*
 * Works out what a hit or a heal does to the unit. DealDamage takes a hit through armour, shield,
 * dodge, resistance and block in that order, and what is left goes through the critical bonus to
 * health, life steal, statistics, display and threat. Heal and DealDamage lead into each other: a
 * negative heal becomes a hit, and life steal becomes a heal of the aggressor. The rolls made here
 * draw from Chance.Game where they decide the fight and from Chance.Show where they only place
 * what is seen.
 */
using Vellumbra.Battle.Skills.Attack;
using Vellumbra.Figures;

namespace Vellumbra.Battle.Units;

public sealed partial class AIInterface
{
    private const float ChestHeight = 1.7f;

    /// <summary>A hit, with all that may soften or stop it.</summary>
    /// <param name="aggressor">The attacking unit; a hit of one that is gone does nothing.</param>
    /// <param name="amount">Before armour.</param>
    /// <param name="threatAmount">Added to what the aggressor has threatened so far.</param>
    /// <param name="element">What the unit may resist.</param>
    /// <param name="isCrit">The caster rolled a critical hit.</param>
    /// <param name="isSkillDamage">Not the main attack: buildings don't mind.</param>
    /// <param name="vampirism">Life steal of the attack beside the aggressor's own.</param>
    /// <param name="ignoresArmor">Armour keeps nothing off but a part of the critical bonus.</param>
    /// <param name="canBeBlocked">The unit may block, or strike back.</param>
    /// <param name="canBeDodged">The unit may dodge.</param>
    /// <param name="canBeShielded">A shield on the unit may take the hit.</param>
    public void DealDamage(
        SceneObject? aggressor,
        double amount,
        double threatAmount,
        ElementType element,
        bool isCrit,
        bool isSkillDamage,
        float vampirism,
        bool ignoresArmor,
        bool canBeBlocked,
        bool canBeDodged,
        bool canBeShielded)
    {
        // A negative heal without a healer arrives with no aggressor and so ends here too.
        if (aggressor is not { IsActive: true } || !Object.IsActive || (isSkillDamage && IsBuilding))
        {
            return;
        }

        var aggressorAi = aggressor.Get<AIInterface>();
        // Needed even when the hit ignores armour, because the critical bonus below is cut by it
        // all the same.
        var reduction = SkillMath.GetArmorReduction(Object, ArmorWithBuffs);
        var isBlocked = false;
        // A unit without a combatant has no defences to go through, and armour does not lower the
        // base amount either.
        if (Combatant is { } combatant)
        {
            if (!ignoresArmor)
            {
                // A reduction of 0.25 lets 75 of 100 through.
                amount -= reduction * amount;
            }

            if (canBeShielded && Get<Shield>() is { } shield)
            {
                // From here the hit is the shield's affair: health, life steal, statistics and
                // threat below are skipped. The critical bonus is not in the amount yet, so the
                // flag goes along.
                shield.InterceptDamage(amount, element, isCrit, vampirism, ignoresArmor, aggressor);
                return;
            }

            if (canBeDodged && Dodges(combatant, aggressorAi?.Combatant))
            {
                ShowWord("Dodge", Colour.White, GameSettings.Instance.DI_Dodge);
                Engine.One<StatTracker>()?.RecordDodge(combatant);
                return;
            }

            // No flag turns this off: a hit that can be neither dodged nor blocked may still be
            // resisted.
            if (SkillMath.RollElementResist(element, combatant.ElementResists))
            {
                ShowWord("Resist", Colour.Lerp(UiUtils.GetColor(element), Colour.White, 0.4f), GameSettings.Instance.DI_Resist);
                Engine.One<StatTracker>()?.RecordResist(combatant);
                return;
            }

            if (canBeBlocked)
            {
                // A block of 0.2 with a buff of 0.1 stops rolls below 0.3. The roll is drawn
                // before the stun is checked, so a stunned unit uses up a number as well.
                isBlocked = combatant.Block + GetBonus(BuffType.BlockRate) > Chance.Game.Value && !IsStunned();
                if (isBlocked)
                {
                    Engine.One<StatTracker>()?.RecordBlock(combatant);
                    amount *= 0.5;
                }
                else if (canBeDodged)
                {
                    // Comes before the damage is taken, so a unit that this hit kills still gets
                    // its chance to strike back.
                    StrikeBack(combatant, aggressor);
                }
            }
        }

        if (isCrit)
        {
            var critDamage = aggressorAi?.Combatant?.CritDamage ?? 0;
            // Armour cuts the bonus by its own share: with a reduction of 0.25, critical damage of
            // 0.8 counts as 0.6.
            amount = SkillMath.ApplyCritDamage(aggressor, amount, critDamage - (reduction * critDamage));
        }

        // However much the defences took off, a hit that lands costs at least one point.
        amount = Math.Max(amount, 1);
        ApplyDamage(amount, aggressor, handleDeath: true);
        // Life steal and statistics go by the whole amount, not by the health that was left: a hit
        // of 50 on a unit with 10 counts as 50.
        ApplyVampirism(aggressor, vampirism, amount);
        if (aggressorAi != null)
        {
            Engine.One<StatTracker>()?.RecordDamage(aggressorAi.Combatant, Combatant, amount, isSkillDamage, isCrit);
        }

        if (Engine.IsShown)
        {
            ShowHit(aggressor, amount, isCrit, isSkillDamage, isBlocked);
        }

        // Reached only by hits that landed: one that was dodged, resisted or caught by a shield
        // adds no threat. A new aggressor starts from 0.
        ThreatTable[aggressor] = ThreatTable.GetValueOrDefault(aggressor) + threatAmount;
    }

    /// <summary>Heals the unit; a negative amount hurts it.</summary>
    public void Heal(SceneObject? healer, double amount, bool isCrit, bool fromVampirism)
    {
        var healerAi = healer?.Get<AIInterface>();
        if (isCrit)
        {
            amount = SkillMath.ApplyCritDamage(healer, amount, healerAi?.Combatant?.CritDamage ?? 0);
        }

        // A bonus of 0.2 makes 120 of 100. One below -1 turns the sign, and the heal goes on as a
        // hit.
        amount *= GetBonus(BuffType.Healing) + 1;
        if (amount < 0)
        {
            // As skill damage it spares buildings. Armour, shield and resistance still count,
            // dodge and block do not.
            DealDamage(
                healer, -amount, threatAmount: 0, ElementType.Arcane, isCrit, isSkillDamage: true, vampirism: 0,
                ignoresArmor: false, canBeBlocked: false, canBeDodged: false, canBeShielded: true);
            return;
        }

        AddHealth(amount);
        if (healerAi == null)
        {
            return;
        }

        if (healer!.Tag != "Clone")
        {
            // Records the whole amount, with the part that AddHealth cut off at the maximum.
            Engine.One<StatTracker>()?.RecordHeal(healerAi.Combatant, Combatant, amount, fromVampirism);
        }

        if (Engine.IsShown)
        {
            var isWanted = healerAi.Side switch
            {
                UnitSide.Player => GameSettings.Instance.DI_FriendlyHealing != false,
                UnitSide.Enemy => GameSettings.Instance.DI_EnemyHealing != false,
                _ => false,
            };
            if (isWanted)
            {
                UnitOverlayScript?.ShowFloatingText(amount, isCrit, skill: true, heal: true);
            }
        }
    }

    /// <summary>The aggressor heals itself by a part of the damage that it has done to this unit.</summary>
    public void ApplyVampirism(SceneObject aggressor, double extraVampirism, double damage)
    {
        // A unit gains nothing from hurting itself. This also ends the circle when life steal
        // turns into a hit: the aggressor then strikes itself, and no further heal follows.
        if (aggressor == Object || aggressor.Get<AIInterface>() is not { Combatant: { } combatant } ai)
        {
            return;
        }

        var buff = ai.GetBonus(BuffType.VampRate);
        if (buff > 0 || extraVampirism > 0 || combatant.Vampirism > 0)
        {
            // Rates add up and the result is rounded up: 0.1 of its own, 0.05 from the attack and
            // 0.05 from buffs make 0.2, and 42 damage gives 8.4, so 9.
            ai.Heal(aggressor, Math.Ceiling((combatant.Vampirism + extraVampirism + buff) * damage), isCrit: false, fromVampirism: true);
        }
    }

    private bool Dodges(ICombatant combatant, ICombatant? aggressor)
    {
        var chance = combatant.Dodge + GetBonus(BuffType.DodgeRate) - (aggressor?.Accuracy ?? 0);
        // The cap comes after accuracy is taken off, so dodge above the cap still offsets
        // accuracy: were the cap 0.6, 0.9 against 0.2 would give 0.6, not 0.4.
        return Math.Min(chance, GameStats.Configuration.HardDodgeCap) > Chance.Game.Value && !IsStunned();
    }

    private void StrikeBack(ICombatant combatant, SceneObject aggressor)
    {
        for (var i = 0; i < combatant.SkillChances.Count; i++)
        {
            var (skill, chance) = combatant.SkillChances.GetAt(i);
            // Each skill has a roll of its own, so one hit may set off several skills or none.
            if (chance >= Chance.Game.Value)
            {
                skill.Activate(combatant, Side, Object, Object, [aggressor], ignoreCooldown: false);
            }
        }
    }

    private void ShowWord(string word, Colour colour, bool? isWanted)
    {
        // An option that is null counts as wanted; only false hides the word.
        if (Engine.IsShown && isWanted != false)
        {
            UnitOverlayScript?.ShowFloatingText(word, colour);
        }
    }

    private void ShowHit(SceneObject aggressor, double amount, bool isCrit, bool isSkillDamage, bool isBlocked)
    {
        var settings = GameSettings.Instance;
        if (isBlocked)
        {
            // The amount is already halved here, so the word tells what came through the block.
            ShowWord($"Block({UiUtils.AbbreviateNumber(amount, 2)})", Colour.White, settings.DI_Block);
        }
        else if (aggressor.Layer == Layers.EnemyUnit)
        {
            if ((isSkillDamage ? settings.DI_EnemySkillDamage : settings.DI_EnemyStandardDamage) != false)
            {
                UnitOverlayScript?.ShowEnemyDamage(amount, isCrit);
            }
        }
        else if ((isSkillDamage ? settings.DI_FriendlySkillDamage : settings.DI_FriendlyStandardDamage) != false)
        {
            UnitOverlayScript?.ShowFloatingText(amount, isCrit, isSkillDamage, heal: false);
        }

        if (!isSkillDamage)
        {
            ShowBlow(aggressor, isCrit);
        }

        // The hit may have been deadly, and a fallen main base has gone back to its pool by now.
        if (Object.IsActive)
        {
            SceneObjectUtils.PlaySound(Object, SFXCollection.OneOf(SFXCollection.Instance.HitClips));
            if (isCrit && Object.GetBelow<Figure>() is { } figure)
            {
                Tween.Value(figure, 1, 0, 0.2f, strength => figure.Flash = strength).Eased(Ease.Linear);
            }

            if (Side != UnitSide.Player && Body is { } body)
            {
                Shake(body);
            }
        }
    }

    /// <summary>A flash where the main attack lands, and the arc of the weapon if one was swung.</summary>
    private void ShowBlow(SceneObject aggressor, bool isCrit)
    {
        var way = aggressor.Position - Object.Position;
        var distance = way.Length();
        var chest = new Vector2(0, ChestHeight * Object.LocalScale.Y);
        // The spark sits 0.6 from the chest towards the aggressor, with a little scatter. When
        // both stand on the same spot there is no direction, and dividing by the distance would
        // spoil the position.
        var spark = SceneObjectUtils.Spawn(Engine.Templates.Find("Struck"), Object.Position + chest + (distance > 0 ? way / distance * 0.6f : Vector2.Zero) + (Chance.Show.InCircle() * 0.3f));
        (spark.LocalScale, spark.Active) = (new Vector2(isCrit ? 1.6f : 1), true);
        if (aggressor.Get<AIInterface>()?.Combatant?.MainAttack is BasicMeleeSkillViewModel or MeleeSweepSkillViewModel)
        {
            // Starts at the aggressor and in its scale, mirrored when it stands to the right of
            // the unit and so strikes to the left.
            var swing = SceneObjectUtils.Spawn(Engine.Templates.Find("Swing"), aggressor.Position + (new Vector2(0, ChestHeight) * aggressor.LocalScale.Y));
            (swing.LocalScale, swing.Active) = (new Vector2(way.X > 0 ? -1 : 1, 1) * aggressor.LocalScale.Y, true);
        }
    }

    /// <summary>Only what is seen shakes: the unit's place counts in the fight.</summary>
    private static void Shake(SceneObject body)
    {
        // Two shakes at once would both write the body's position. The new one ends at strength 0,
        // which puts the body back on its origin, even if the last was cut short.
        body.Engine.Tweens.StopAll(body);
        Tween.Value(body, 0.25f, 0, 0.15f, strength => body.LocalPosition = Chance.Show.InCircle() * strength).Eased(Ease.Linear);
    }
}
