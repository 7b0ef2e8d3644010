namespace Vellumbra.Battle.Skills.Summon;

/// <summary>Copies of the targets, made from what is stored about them, fight for the caster's side for a while.</summary>
public sealed class IllusionSkillViewModel(IllusionActiveSkillModel model, Picture? icon) : SkillViewModel(model, icon)
{
    private const string CloneTag = "Clone";

    private static readonly Vector2 Offset = new(0, 2);

    public new IllusionActiveSkillModel Model => (IllusionActiveSkillModel)base.Model;

    /// <summary>The clone of a unit, ready to fight; it marches straight up or down to the destination's height.</summary>
    public static SceneObject SpawnUnitClone(UnitSide side, Vector2 destination, Vector2 spawnPoint, UnitViewModel clone)
    {
        var place = Summons.PlaceAbout(spawnPoint);
        return Summons.Spawn(clone, CloneTag, side, place, place with { Y = destination.Y });
    }

    /// <summary>The clone of a hero, ready to fight.</summary>
    public static SceneObject SpawnHeroClone(UnitSide side, Vector2 destination, Vector2 spawnPoint, JobBasedHeroViewModel clone)
    {
        var body = HeroFactory.BuildHeroBody(clone, "Default");
        body.Tag = CloneTag;
        return BattleUnit.Enter(body, Summons.PlaceAbout(spawnPoint), ai => ai.SetHeroClone(clone, side, resetThreat: true), clone, side, destination).Body!;
    }

    /// <summary>Colours the clone and lets it die when its time is up.</summary>
    public void StartCloneLifetime(SceneObject clone, UnitSide side)
    {
        clone.Add<CloneEffect>().Set(Model.TimeToLive, side);
        TimeToLive.Give(clone.Get<AIInterface>()!, Model.TimeToLive, Model);
    }

    /// <summary>A clone that casts makes no further clones.</summary>
    protected override bool Run(Cast cast, List<ObjectRef> targets)
    {
        if (cast.CasterObject.Tag == CloneTag)
        {
            return false;
        }

        var spot = cast.Origin.Position + (cast.Side == UnitSide.Player ? Offset : -Offset);
        var destination = cast.CasterObject.Get<BaseUnitController>()?.Destination ?? spot;
        foreach (var target in Living(targets))
        {
            if (!CanClone(cast, target) || Copy(cast, target) is not { } clone)
            {
                continue;
            }

            for (var i = 0; i < Model.CloneCount; i++)
            {
                var body = clone is JobBasedHeroViewModel hero
                    ? SpawnHeroClone(cast.Side, destination, spot, hero)
                    : SpawnUnitClone(cast.Side, destination, spot, (UnitViewModel)clone);
                StartCloneLifetime(body, cast.Side);
                Summons.ShowSide(body, cast.CasterAi);
            }

            PlayActivateSound(cast.CasterObject);
        }

        ApplyOnHitSkills(cast.Caster, cast.Side, cast.CasterObject, cast.Origin, null);
        return true;
    }

    private static bool CanClone(Cast cast, AIInterface target) =>
        target.Object.Tag != CloneTag && target.CanBeCloned && (!target.IsBoss || target == cast.CasterAi);

    /// <summary>The combatant that all clones of the target share: as it was made, not as it fares in this battle.</summary>
    private ICombatant? Copy(Cast cast, AIInterface target)
    {
        if (target.Combatant is JobBasedHeroViewModel { IsClone: false } hero)
        {
            var clone = HeroFactory.Instance.Build(DeepCloneHelper.DeepClone(hero.GetModel()), hero.PlayerId, includeZoneBonuses: true);
            (clone.IsClone, clone.StrengthMultiplier, clone.Owner) = (true, Model.StrengthMultiplier, cast.CasterAi.Combatant);
            clone.Refresh();
            (clone.Armor, clone.Health, clone.Damage, clone.Dodge) = Weaken(clone);
            return clone;
        }

        if (target.Combatant is UnitViewModel { IsClone: false } unit)
        {
            var clone = UnitFactory.Build(DeepCloneHelper.DeepClone(unit.Model));
            (clone.IsClone, clone.StrengthMultiplier, clone.Owner) = (true, Model.StrengthMultiplier, cast.CasterAi.Combatant);
            clone.Refresh();
            (clone.Armor, clone.Health, clone.Damage, clone.Dodge) = Weaken(clone);
            return clone;
        }

        return null;
    }

    private static (double Armor, double Health, double Damage, double Dodge) Weaken(ICombatant clone)
    {
        var balance = GameStats.Configuration;
        return (
            clone.Armor * balance.CloneArmorMultiplier, clone.Health * balance.CloneHealthMultiplier,
            clone.Damage * balance.CloneDamageMultiplier, clone.Dodge * balance.CloneDodgeMultiplier);
    }
}
