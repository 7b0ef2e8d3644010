/*
 * Sets up a small skirmish: a meadow, three heroes that differ only in outfit and place, and an
 * AI_Controller that sends in the creeps. The heroes are built before the controller, which
 * collects its targets a single time when it starts.
 */
using Vellumbra.Drawing;
using Vellumbra.Figures;

namespace Vellumbra.Unreached.Skirmish;

/// <summary>Three heroes to command, and creeps from both sides.</summary>
internal sealed class SkirmishSample() : Sample("skirmish", engine =>
{
    engine.Camera.Position = Vector2.Zero;
    var meadow = new SceneObject("Meadow").Add<SpriteView>();
    (meadow.Picture, meadow.Depth) = (engine.Content!.FindPicture("battlefield/meadow"), FieldDepth.Ground);
    new SceneObject("Managers").Add<PrefabFactory>();
    foreach (var (i, outfit) in ((string[])["knight", "farmer", "woodsman"]).Index())
    {
        var hero = engine.Templates.Find("SkirmishHero").Build();
        // Gives (-4, 0), (0, -1) and (4, -2), a row that steps downwards to the right.
        hero.Position = new Vector2((i * 4) - 4, -i);
        var figure = hero.GetBelow<Figure>()!;
        CharacterAppearanceBuilder.SetBodyParts(figure, new()
        {
            Head = "human",
            Body = "human",
            Ears = "human",
            Hair = "short",
            Eyebrows = "soft",
            Eyes = "eyes-round",
            Mouth = "smile",
            HairColor = [0.42f, 0.25f, 0.14f],
            SkinColor = [0.95f, 0.76f, 0.6f],
            EyeColor = [0.3f, 0.5f, 0.7f],
        });
        CharacterAppearanceBuilder.SetEquipmentParts(
            figure, new() { Armor = outfit, Boots = outfit, Gloves = outfit, Shield = "kite", Weapons = ["sword"], WeaponType = "Melee1H" }, hideHelmet: false, hideBack: false);
    }

    var leader = engine.Templates.Find("Skirmish").Build().Get<AI_Controller>()!;
    /// <summary>
    /// Three skeletons come first, then one ogre; each wave makes the minions look for targets a
    /// frame later.
    /// </summary>
    leader.After(0.1, leader.SpawnSkeletons);
    leader.After(5, leader.SpawnOgre);
});
