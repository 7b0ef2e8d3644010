/*
 * Stages three units in a row at x -6, 0 and 6 in an offline game, so that their overlays can be
 * compared. The callback spawns the hero, the boss and the creep, and Show then brings each into
 * the same state through its AI.
 */
namespace Vellumbra.Battle.Units;

/// <summary>What floats above a hero, a boss and a creep that are hurt, stunned and enchanted.</summary>
internal sealed class OverlaySample() : Sample("overlays", engine =>
{
    OfflineGame.Start();
    engine.Camera.Position = new Vector2(0, 2);
    var hero = HeroFactory.Instance.Build(HeroFactory.Instance.CreateLeveledHeroModel(1, TalentLevel.Genius, HeroBackground.Noble, 30, 5));
    Show(BattleUnit.Spawn(hero, UnitSide.Player, new(-6, 0), new(-6, 0)));
    foreach (var (i, name) in ((string[])["Ogre", "Slime"]).Index())
    {
        var unit = UnitFactory.Instance.BuildScaledCreep(500, 500, UnitFactory.Instance.GetCreepModel(name)!.Id, 1, 1);
        Show(BattleUnit.Spawn(unit, i == 0 ? "Boss" : "Creep", UnitSide.Enemy, new(i * 6, 0), new(i * 6, 0)));
    }
})
{
    private static void Show(BattleUnit unit)
    {
        var ai = unit.Ai.Value!;
        // Losing 0.4 of the maximum leaves a share of 0.6; a bar that isn't a sign stays hidden at
        // full health.
        ai.ApplyDamage(ai.MaxHealth * 0.4, null, handleDeath: false);
        foreach (var icon in (ReadOnlySpan<string>)["Damage", "Heart"])
        {
            var buff = new TimedBuffActiveSkillModel { Name = icon, IconSpriteName = icon, BuffPercentage = 0.1f, BuffLength = 100, BaseNumberOfTargets = 1 };
            // An icon prints its count only above 1, so each buff is activated twice. The second
            // follows at once, hence ignoreCooldown.
            for (var stack = 0; stack < 2; stack++)
            {
                UnitFactory.Build(buff).Activate(ai.Combatant!, ai.Side, ai.Object, ai.Object, [ai.Object], ignoreCooldown: true);
            }
        }

        SceneObjectUtils.TryStun(ai.Object, 1, 100);
    }
}
