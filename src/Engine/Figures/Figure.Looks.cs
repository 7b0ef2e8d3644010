using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Drawing;

namespace Vellumbra.Figures;

public sealed partial class Figure : IDrawn
{
    public const string DefaultExpression = "Default";

    private const float BlendSeconds = 0.1f;

    // Art is measured in canvas units, of which the battlefield shows 54 for one of its own.
    private const float CanvasUnits = 54;

    private readonly Dictionary<string, string> worn = [];
    private readonly Dictionary<string, Colour> tints = [];
    private readonly Dictionary<string, Face> faces = [];
    private readonly HashSet<string> hidden = [];
    private string expression = DefaultExpression;
    private Picture?[] pictures = [];
    private Colour[] colours = [];
    private Pose[] poses = [];
    private Pose[] before = [];
    private Matrix3x2[] places = [];
    private Picture? shadow;
    private bool isDressed;
    private bool hasPose;
    private double blendBegan = double.NegativeInfinity;

    public int Depth { get; set; }

    /// <summary>Colours everything, and lets the figure fade.</summary>
    public Colour Colour { get; set; } = Colour.White;

    /// <summary>Of the shadow on the ground, in canvas units; 0 for none.</summary>
    public float ShadowWidth { get; set; } = 120;

    /// <summary>The face that shows; one that was never set looks like the default one.</summary>
    public string Expression
    {
        get => expression;
        set
        {
            if (expression != value)
            {
                (expression, isDressed) = (value, false);
            }
        }
    }

    /// <summary>Hangs a picture into a slot, or leaves the slot empty.</summary>
    public void Dress(string slot, string? picture) => (worn[slot], isDressed) = (picture ?? "", false);

    /// <summary>The picture that was hung into the slot.</summary>
    public string? WornIn(string slot) => worn.GetValueOrDefault(slot) is { Length: > 0 } picture ? picture : null;

    /// <summary>Back to what the figure wears by itself, in its own colours and with its own face.</summary>
    public void Undress()
    {
        worn.Clear();
        tints.Clear();
        faces.Clear();
        hidden.Clear();
        isDressed = false;
    }

    /// <summary>Colours a slot, or all pictures that say they take this tint: "skin", "hair".</summary>
    public void Tint(string name, Colour colour) => (tints[name], isDressed) = (colour, false);

    public void Hide(string slot, bool isHidden = true)
    {
        _ = isHidden ? hidden.Add(slot) : hidden.Remove(slot);
        isDressed = false;
    }

    /// <summary>What the face looks like while the expression shows; a picture that is missing leaves its slot empty.</summary>
    public void SetFace(string expression, string? eyebrows, string? eyes, string? mouth) =>
        (faces[expression], isDressed) = (new Face(eyebrows, eyes, mouth), false);

    public void Draw(DrawList list)
    {
        if (rig == null)
        {
            return;
        }

        if (!isDressed)
        {
            ChoosePictures(rig);
        }

        Pose(rig);
        var ground = Matrix3x2.CreateScale(1 / CanvasUnits) * Object.World;
        if (shadow != null && ShadowWidth > 0)
        {
            list.Picture(shadow, ground, shadow.Size * (ShadowWidth / shadow.Size.X), new Colour(1, 1, 1, Colour.A));
        }

        foreach (var i in rig.FromRoot)
        {
            var part = rig.Parts[i];
            var pose = poses[i];
            var turn = Matrix3x2.CreateScale(pose.Scale) * Matrix3x2.CreateRotation(pose.Angle * (MathF.PI / 180));
            turn.Translation = part.Joint + pose.Offset;
            places[i] = Matrix3x2.CreateTranslation(-part.Joint) * turn * (part.Parent < 0 ? ground : places[part.Parent]);
        }

        for (var i = 0; i < rig.Parts.Length; i++)
        {
            var part = rig.Parts[i];
            if ((part.With >= 0 && pictures[part.With] == null) || (part.IsProp && ClipOf(part)?.Tracks[i] == null))
            {
                continue;
            }

            var place = Matrix3x2.CreateTranslation(part.Joint) * places[i];
            foreach (var slot in part.Slots)
            {
                if (pictures[slot] is { } picture)
                {
                    list.Part(picture, place, colours[slot] * part.Shade * Colour);
                }
            }
        }
    }

    /// <summary>An action leaves the legs to a stance that moves them.</summary>
    private FigureClip? ClipOf(FigurePart part) => action != null && (part.IsUpper || stance == Idle) ? action : stanceClip;

    private void Pose(FigureRig rig)
    {
        if (poses.Length != rig.Parts.Length)
        {
            (poses, before, places) = (new Pose[rig.Parts.Length], new Pose[rig.Parts.Length], new Matrix3x2[rig.Parts.Length]);
            hasPose = false;
        }

        var blend = (float)(Engine.Time - blendBegan) / BlendSeconds;
        for (var i = 0; i < poses.Length; i++)
        {
            var clip = ClipOf(rig.Parts[i]);
            var pose = clip?.Tracks[i]?.At(clip == action ? actionTime : stanceTime) ?? Content.Pose.Rest;
            if (blend < 1)
            {
                // The short way round, though clips may count full turns.
                var start = before[i];
                var turns = MathF.Round((pose.Angle - start.Angle) / 360);
                pose = Content.Pose.Lerp(start with { Angle = start.Angle + (360 * turns) }, pose, blend);
            }

            poses[i] = pose;
        }

        hasPose = true;
    }

    private void BeginBlend()
    {
        if (hasPose)
        {
            poses.CopyTo(before, 0);
            blendBegan = Engine.Time;
        }
    }

    private void ChoosePictures(FigureRig rig)
    {
        isDressed = true;
        var pack = Engine.Content!;
        shadow = pack.FindPicture("effects/shadow");
        if (pictures.Length != rig.Slots.Length)
        {
            (pictures, colours) = (new Picture?[rig.Slots.Length], new Colour[rig.Slots.Length]);
        }

        var face = faces.GetValueOrDefault(expression) ?? faces.GetValueOrDefault(DefaultExpression);
        for (var i = 0; i < pictures.Length; i++)
        {
            var slot = rig.Slots[i];
            var name = slot switch
            {
                _ when hidden.Contains(slot) => "",
                "Eyebrows" when face != null => face.Eyebrows,
                "Eyes" when face != null => face.Eyes,
                "Mouth" when face != null => face.Mouth,
                _ => worn.GetValueOrDefault(slot) ?? (rig.Pictures == null ? null : rig.Pictures + slot),
            };
            var picture = string.IsNullOrEmpty(name) ? null : pack.FindPicture(name);
            pictures[i] = picture;
            colours[i] = tints.GetValueOrDefault(slot, Colour.White) * (picture?.Tint is { } tint ? tints.GetValueOrDefault(tint, Colour.White) : Colour.White);
        }
    }

    private sealed record Face(string? Eyebrows, string? Eyes, string? Mouth);
}
