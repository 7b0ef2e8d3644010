namespace Vellumbra.Battle.Units;

/// <summary>What floats above a hero, a boss and a creep that are hurt, stunned and enchanted.</summary>
internal sealed class OverlaySample : ISample
{
    public string Name => "overlays";

    public void Show(Engine engine)
    {
        OfflineGame.Start();
        engine.Camera.Position = new Vector2(0, 2);
        var hero = HeroFactory.Instance.Build(HeroFactory.Instance.CreateLeveledHeroModel(1, TalentLevel.Genius, HeroBackground.Noble, 30, 5));
        var archer = HeroFactory.BuildHeroBody(hero, "Default");
        archer.Get<AIInterface>()!.SetHero(hero, UnitSide.Player, resetThreat: true);
        Show(archer, hero, UnitSide.Player, -6);
        foreach (var (i, name) in ((string[])["Ogre", "Slime"]).Index())
        {
            var unit = UnitFactory.Instance.BuildScaledCreep(500, 500, UnitFactory.Instance.GetCreepModel(name)!.Id, 1, 1);
            var body = UnitBodyBuilder.Build(unit, "Default");
            body.Get<AIInterface>()!.SetUnit(unit, UnitSide.Enemy, i == 0);
            Show(body, unit, UnitSide.Enemy, i * 6);
        }
    }

    private static void Show(SceneObject body, ICombatant unit, UnitSide side, float x)
    {
        body.Position = new Vector2(x, 0);
        body.Active = true;
        body.Get<BaseUnitController>()!.Setup(unit, side, body.Position);
        var ai = body.Get<AIInterface>()!;
        ai.ApplyDamage(ai.MaxHealth * 0.4, null, handleDeath: false);
        foreach (var icon in (ReadOnlySpan<string>)["Damage", "Heart"])
        {
            var buff = new TimedBuffActiveSkillModel { Name = icon, IconSpriteName = icon, BuffPercentage = 0.1f, BuffLength = 100, BaseNumberOfTargets = 1 };
            for (var stack = 0; stack < 2; stack++)
            {
                UnitFactory.Build(buff).Activate(unit, side, body, body, [body], ignoreCooldown: true);
            }
        }

        SceneObjectUtils.TryStun(body, 1, 100);
    }
}
