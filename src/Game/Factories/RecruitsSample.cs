/*
 * Lays out figures to look at: twenty random heroes in rows of five with all creeps below them,
 * and one hero for each animation clip. Both samples start the offline game before they read jobs
 * or creeps, then build bodies through the same builders as the game and arrange them by a running
 * index.
 */
using Vellumbra.Figures;

namespace Vellumbra.Factories;

/// <summary>New heroes as their jobs dress them, and every creep below them: what chance and the tables make of the art.</summary>
internal sealed class RecruitsSample() : Sample("recruits", engine =>
{
    const int InRow = 5;
    OfflineGame.Start();
    var field = new SceneObject("recruits") { LocalPosition = engine.Camera.Position - new Vector2(10, 17.8f) };
    var jobs = HeroFactory.Instance.JobDefinitions;
    var shown = 0;
    for (; shown < InRow * 4; shown++)
    {
        // Starts over after the last job, so a short list still fills all four rows.
        var job = jobs[shown % jobs.Count];
        var body = PrefabFactory.Instance.GetGamePrefab(job.PrefabName)!;
        Place(CharacterAppearanceBuilder.Build(body, RandomGenerator.GetRandomBodyParts(), job.DefaultEquipment, "Default"));
    }

    foreach (var creep in UnitFactory.Instance.CreepModels)
    {
        Place(UnitBodyBuilder.Build(UnitFactory.Build(creep), "Default"));
        // Place reads this counter for the position, so it may only go up after the call.
        shown++;
    }

    // Without its unit: nobody fights here.
    void Place(SceneObject unit)
    {
        var figure = unit.GetBelow<Figure>(alsoInactive: true)!.Object;
        figure.SetParent(field, keepPlace: false);
        // The divisions drop the remainder: number 7 is column 2 of row 1, at 10 and 24.
        figure.LocalPosition = new Vector2(2 + (shown % InRow * 4), 29 - (shown / InRow * 5));
        figure.Active = true;
    }
});

/// <summary>Every movement of a hero, with a weapon that fits it.</summary>
internal sealed class MovesSample() : Sample("moves", engine =>
{
    OfflineGame.Start();
    var home = new SceneObject("moves") { Layer = Layers.UI };
    var jobs = HeroFactory.Instance.JobDefinitions;
    var clips = FigureDefinition.Read(engine.Content!, "hero").Clips.Keys.ToList();
    foreach (var (i, clip) in clips.Index())
    {
        // The first match wins; clips that fit none of these get a one-handed weapon.
        var weapon = clip.Contains("Bow") || clip == "Shoot" ? "Bow" : clip is "IdleMelee2H" or "Cast" ? "Melee2H" : clip == "ThrowSupply" ? "Supplies" : "Melee1H";
        // If no job carries such a weapon, the first job's equipment stands in.
        var look = (jobs.FirstOrDefault(job => job.DefaultEquipment.WeaponType == weapon) ?? jobs[0]).DefaultEquipment;
        var hero = CharacterAppearanceBuilder.BuildUI(RandomGenerator.GetRandomBodyParts(), look, 1);
        hero.SetParent(home, keepPlace: false);
        (hero.LocalPosition, hero.LocalScale) = (new Vector2((i % 3 * 330) - 290, 1550 - (i / 3 * 360)), new Vector2(66));
        hero.Active = true;
        hero.GetBelow<Figure>(true)!.Stance = clip;
    }
});
