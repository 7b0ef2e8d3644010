/*
 * Builds a battlefield scene that brings ground, scenery, fighters, bars, effects and numbers
 * together in one view. Show makes one parent object, the field, and hangs everything below it, so
 * places are given in field units from that parent's origin. The helpers each add one kind of
 * thing through Add, and Dress then clothes the figures that Fighter returns. Content may be null;
 * picture lookups then give null or an empty list, and the scene is still built.
 */
using System.Numerics;
using Vellumbra.Figures;
using Vellumbra.Text;
using Vellumbra.Widgets;

namespace Vellumbra.Drawing;

/// <summary>Ground, scenery, fighters, their bars, missiles, fire and numbers: all that covers each other on the battlefield.</summary>
public sealed class BattlefieldSample : ISample
{
    private const string Hero = "hero_equipment/";

    public string Name => "battlefield";

    public void Show(Engine engine)
    {
        // Puts the field's point (10, 17.8) where the camera looks, which is the middle of the
        // canvas. With the camera at (9.5, 2) the field's origin lies at (-0.5, -15.8). The camera
        // is read once, so the field does not follow if it moves later.
        var field = new SceneObject(Name) { LocalPosition = engine.Camera.Position - new Vector2(10, 17.8f) };
        var ground = Add<SpriteView>(field, new Vector2(10, 17.8f));
        (ground.Picture, ground.Depth) = (engine.Content?.FindPicture("battlefield/meadow"), FieldDepth.Ground);

        // Picture name without its folder, then x and y in the field.
        foreach (var (picture, x, y) in ((string, float, float)[])
            [("tower", 10, 25.8f), ("pine", 1, 19), ("pine", 19, 21), ("tree", 18.5f, 3), ("tree", 1.5f, 1), ("lantern", 1.5f, 11), ("brazier", 14, 25.5f), ("gold-chest", 9, 5), ("fence", 13, 1), ("bush", 4.5f, 17)])
        {
            Add<SpriteView>(field, new Vector2(x, y)).Picture = engine.Content?.FindPicture("battlefield/" + picture);
        }

        var striker = Fighter(field, "hero", new Vector2(4, 12), "Slash", 0.8f);
        Dress(striker, "farmer", ("PrimaryMeleeWeapon", "sword.meleeweapon1h"), ("Shield", "lid.shield"));
        var mage = Fighter(field, "hero", new Vector2(13, 4), "Cast", 0.6f);
        Dress(mage, "wizard", ("PrimaryMeleeWeapon", "crook.meleeweapon2h"));
        Fighter(field, "skeleton", new Vector2(6.3f, 12.2f), "Attack", 0.4f, true);
        Fighter(field, "ogre", new Vector2(12, 13), "Run", 0.9f, true);
        Fighter(field, "jelly", new Vector2(16.5f, 18), "Idle", 0.3f, true);
        Fighter(field, "cactus", new Vector2(6, 19), "Idle", 1, true);

        Burn(field, new Vector2(16.3f, 18));
        Fly(field, new Vector2(10, 8.5f));
        Number(field, "128", "#FFFFFF", new Vector2(9, 16.5f));
        Number(field, "212", "#FFD166", new Vector2(14.5f, 18));
    }

    private static T Add<T>(SceneObject parent, Vector2 place) where T : Component, new() =>
        new SceneObject(typeof(T).Name, parent) { LocalPosition = place }.Add<T>();

    /// <summary>
    /// Adds a figure with a health bar above it. Health is the filled share of the bar, from 0 to
    /// 1. Figures are drawn facing right, so isLeft mirrors them with a negative x scale; it also
    /// picks the other bar picture.
    /// </summary>
    private static Figure Fighter(SceneObject field, string body, Vector2 place, string clip, float health, bool isLeft = false)
    {
        var figure = Add<Figure>(field, place);
        figure.Definition = body;
        figure.Stance = clip;
        figure.Object.LocalScale = new Vector2(isLeft ? -1 : 1, 1);

        // Widgets count in canvas units, also on the battlefield.
        var overlay = new SceneObject("Overlay", field) { LocalPosition = place + new Vector2(0, 5), LocalScale = new Vector2(1 / Camera.Zoom) };
        var back = overlay.Add<Sprite>();
        (back.Picture, back.Size) = (field.Engine.Content?.FindPicture("bar"), new Vector2(116, 24));
        // Centred on the back and 8 units smaller each way, which leaves a rim of 4 on every side.
        // Depth 1 brings it in front.
        var fill = Add<Sprite>(overlay, Vector2.Zero);
        (fill.Picture, fill.Size, fill.Fill, fill.Depth) = (field.Engine.Content?.FindPicture(isLeft ? "bar-blood" : "bar-leaf"), new Vector2(108, 16), health, 1);
        return figure;
    }

    /// <summary>
    /// Slot names for body and armour come from the pictures: what follows the last stroke is put
    /// behind "Body/" or "Armor/", so "hero_bodyparts/human.body/X" goes to "Body/X". A new picture
    /// in those bundles is therefore worn without a change here, if the figure has a slot of that
    /// name. The arms name their slots themselves, with pictures relative to the equipment folder.
    /// </summary>
    private static void Dress(Figure figure, string armour, params ReadOnlySpan<(string Slot, string Picture)> arms)
    {
        foreach (var picture in figure.Engine.Content?.Pictures("hero_bodyparts/human.body/") ?? [])
        {
            figure.Dress("Body/" + picture.Name[(picture.Name.LastIndexOf('/') + 1)..], picture);
        }

        foreach (var picture in figure.Engine.Content?.Pictures($"{Hero}{armour}.armor/") ?? [])
        {
            figure.Dress("Armor/" + picture.Name[(picture.Name.LastIndexOf('/') + 1)..], picture);
        }

        figure.Dress("Head", Find("hero_bodyparts/human.head"));
        figure.Dress("Hair", Find("hero_bodyparts/short.hair"));
        figure.Dress("Helmet", Find($"{Hero}{armour}[FullHair].helmet"));
        figure.SetFace(Figure.DefaultExpression, Find("hero_bodyparts/eyebrows-soft.eyebrows"), Find("hero_bodyparts/eyes-round.eyes"), Find("hero_bodyparts/smile.mouth"));
        figure.Tint("skin", Colour.Parse("#F2C299"));
        figure.Tint("hair", Colour.Parse("#6B3F24"));
        foreach (var (slot, picture) in arms)
        {
            figure.Dress(slot, Find(Hero + picture));
        }

        Content.Picture? Find(string name) => figure.Engine.Content?.FindPicture(name);
    }

    private static void Burn(SceneObject field, Vector2 place)
    {
        // One step above the ground's depth, so that the meadow does not cover the ring.
        var ring = Add<SpriteView>(field, place);
        (ring.Picture, ring.Depth) = (field.Engine.Content?.FindPicture("effects/fire-ring"), FieldDepth.Ground + 1);
        var flames = Add<Particles>(field, place);
        flames.Picture = field.Engine.Content?.FindPicture("effects/flame");
        (flames.Rate, flames.Radius, flames.Direction, flames.Spread) = (30, 3, 90, 10);
        (flames.Size, flames.Growth, flames.Glows) = (new Vector2(0.5f, 0.9f), 0.4f, true);
        flames.Play();
    }

    /// <summary>A ball of light that circles, so that its trail shows.</summary>
    private static void Fly(SceneObject field, Vector2 middle)
    {
        var content = field.Engine.Content;
        var ball = Add<SpriteView>(field, middle);
        (ball.Picture, ball.Glows, ball.Depth) = (content?.FindPicture("effects/glow"), true, FieldDepth.Effects);
        // Trail and sparks sit on the ball's own object, so moving that object carries them along.
        var trail = ball.Object.Add<Trail>();
        (trail.Colour, trail.Width, trail.Seconds, trail.Glows) = (Colour.Parse("#9BE0FA"), 0.7f, 0.3f, true);
        var sparks = ball.Object.Add<Particles>();
        (sparks.Picture, sparks.Rate, sparks.Glows, sparks.Spin) = (content?.FindPicture("effects/twinkle"), 30, true, new Vector2(-90, 90));
        sparks.Play();
        // One turn of radius 2.5 in 1.2 seconds. The angles 0 and Tau give the same point, so
        // starting over without going back shows no jump, and linear easing keeps the speed even
        // across the seam.
        Tween.Value(ball, 0, MathF.Tau, 1.2f, turn => ball.Object.LocalPosition = middle + (new Vector2(MathF.Cos(turn), MathF.Sin(turn)) * 2.5f)).Eased(Ease.Linear).Loop(andBack: false);
    }

    private static void Number(SceneObject field, string text, string colour, Vector2 place)
    {
        var label = Add<Label>(field, place);
        // Undoes the camera's zoom, as for the bars: font size 52 becomes about 0.96 field units.
        label.Object.LocalScale = new Vector2(1 / Camera.Zoom);
        (label.Text, label.Font, label.FontSize, label.Outline, label.Colour) = (text, TextFont.Number, 52, 5, Colour.Parse(colour));
    }
}
