using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Drawing;

namespace Vellumbra.Figures;

public sealed partial class Figure : IDrawn
{
    public const string DefaultExpression = "Default";

    private const float BlendSeconds = 0.1f;
    private const float UsualShadow = 120;

    private readonly Dictionary<string, Picture?> worn = [];
    private readonly Dictionary<string, Colour> tints = [];
    private readonly Dictionary<string, Face> faces = [];
    private readonly HashSet<string> hidden = [];
    private Picture?[] pictures = [];
    private Colour[] colours = [];
    private Pose[] poses = [];
    private Pose[] before = [];
    private Matrix3x2[] places = [];
    private Picture? shadow;
    private float height;
    private bool isDressed;
    private bool hasPose;
    private double blendBegan = double.NegativeInfinity;

    public int Depth { get; set; }

    /// <summary>Colours everything, and lets the figure fade.</summary>
    public Colour Colour { get; set; } = Colour.White;

    /// <summary>How strongly the body lights up, from 0 to 1.</summary>
    public float Flash { get; set; }

    /// <summary>From the ground to the top of the head or hat, in units of the battlefield before the object's scale.</summary>
    public float Height
    {
        get
        {
            if (rig != null && !isDressed)
            {
                ChoosePictures(rig);
            }

            return height;
        }
    }

    /// <summary>Lower left and upper right corner of the head at rest, without hair and hat, or of a whole body that has none; measured like <see cref="Height"/>.</summary>
    public (Vector2 Low, Vector2 High) HeadArea
    {
        get
        {
            if (!isDressed)
            {
                ChoosePictures(rig!);
            }

            var head = Array.Find(rig!.Parts, part => part.Name == "Head");
            return AreaOf(head == null ? rig.Parts : [head]);
        }
    }

    /// <summary>Of the shadow on the ground, in canvas units; 0 for none.</summary>
    public float ShadowWidth { get; set; } = UsualShadow;

    /// <summary>Lies around the shadow and is as wide as that asks for: whose the figure is, say.</summary>
    public Picture? Ring { get; set; }

    public Colour RingColour { get; set; } = Colour.White;

    /// <summary>How far behind its object's place the figure stands, in units of the battlefield before the object's scale.</summary>
    public float Back { get; set; }

    /// <summary>Shows only the head, for small portraits; a figure that has none shows whole.</summary>
    public bool HeadOnly { get; set; }

    /// <summary>The face that shows; one that was never set looks like the default one.</summary>
    public string Expression
    {
        get;
        set
        {
            if (field != value)
            {
                (field, isDressed) = (value, false);
            }
        }
    } = DefaultExpression;

    /// <summary>Hangs a picture into a slot, or leaves the slot empty.</summary>
    public void Dress(string slot, Picture? picture) => (worn[slot], isDressed) = (picture, false);

    /// <summary>Hangs a set into the slots of a group by name, "knight.armor/Torso" into "Armor/Torso", and empties the others.</summary>
    public void Dress(string group, IEnumerable<Picture> set)
    {
        var byName = set.ToLookup(picture => picture.Name[(picture.Name.LastIndexOf('/') + 1)..]);
        foreach (var slot in rig?.Slots ?? [])
        {
            if (slot.StartsWith(group + "/", StringComparison.Ordinal))
            {
                Dress(slot, byName[slot[(group.Length + 1)..]].FirstOrDefault());
            }
        }
    }

    /// <summary>The picture that was hung into the slot.</summary>
    public Picture? WornIn(string slot) => worn.GetValueOrDefault(slot);

    /// <summary>Back to what the figure wears by itself, in its own colours and with its own face.</summary>
    public void Undress()
    {
        worn.Clear();
        tints.Clear();
        faces.Clear();
        hidden.Clear();
        isDressed = false;
    }

    /// <summary>Becomes the other figure's double: its kind, its clothes, its colours, its face.</summary>
    public void CopyLooks(Figure other)
    {
        Definition = other.Definition;
        Undress();
        (WeaponType, Colour, ShadowWidth, Back) = (other.WeaponType, other.Colour, other.ShadowWidth, other.Back);
        Copy(other.worn, worn);
        Copy(other.tints, tints);
        Copy(other.faces, faces);
        hidden.UnionWith(other.hidden);

        static void Copy<T>(Dictionary<string, T> from, Dictionary<string, T> to)
        {
            foreach (var (name, value) in from)
            {
                to[name] = value;
            }
        }
    }

    /// <summary>Colours a slot, or all pictures that say they take this tint: "skin", "hair".</summary>
    public void Tint(string name, Colour colour) => (tints[name], isDressed) = (colour, false);

    public void Hide(string slot, bool isHidden = true)
    {
        _ = isHidden ? hidden.Add(slot) : hidden.Remove(slot);
        isDressed = false;
    }

    /// <summary>What the face looks like while the expression shows; the default face lends what is missing.</summary>
    public void SetFace(string expression, Picture? eyebrows, Picture? eyes, Picture? mouth) =>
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
        var ground = Matrix3x2.CreateScale(1 / Camera.Zoom) * Matrix3x2.CreateTranslation(-Back, 0) * Object.World;
        if (shadow != null && ShadowWidth > 0)
        {
            list.Picture(shadow, ground, shadow.Size * (ShadowWidth / shadow.Size.X), new Colour(1, 1, 1, Colour.A));
        }

        if (Ring != null)
        {
            list.Picture(Ring, ground, Ring.Size * (ShadowWidth / UsualShadow), RingColour.WithAlpha(Colour.A));
        }

        foreach (var i in rig.FromRoot)
        {
            var part = rig.Parts[i];
            var pose = poses[i];
            var turn = Matrix3x2.CreateScale(pose.Scale) * Matrix3x2.CreateRotation(pose.Angle * (MathF.PI / 180));
            turn.Translation = part.Joint + pose.Offset;
            places[i] = Matrix3x2.CreateTranslation(-part.Joint) * turn * (part.Parent < 0 ? ground : places[part.Parent]);
        }

        var headOnly = HeadOnly && Array.Exists(rig.Parts, static part => part.IsHead);
        for (var i = 0; i < rig.Parts.Length; i++)
        {
            var part = rig.Parts[i];
            if ((headOnly && !part.IsHead) || (part.With >= 0 && pictures[part.With] == null) || (part.IsProp && ClipOf(part)?.Tracks[i] == null))
            {
                continue;
            }

            var place = Matrix3x2.CreateTranslation(part.Joint) * places[i];
            foreach (var slot in part.Slots)
            {
                if (pictures[slot] is { } picture)
                {
                    list.Part(picture, place, colours[slot] * part.Shade * Colour);
                    if (Flash > 0)
                    {
                        list.Part(picture, place, Colour.White.WithAlpha(Flash * Colour.A), glows: true);
                    }
                }
            }
        }
    }

    /// <summary>An action leaves the legs to a stance that moves them.</summary>
    private FigureClip? ClipOf(FigurePart part) => action != null && (part.IsUpper || Stance != Run) ? action : stanceClip;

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
        shadow = pack.FindPicture("creeps/shadow");
        if (pictures.Length != rig.Slots.Length)
        {
            (pictures, colours) = (new Picture?[rig.Slots.Length], new Colour[rig.Slots.Length]);
        }

        var everyday = faces.GetValueOrDefault(DefaultExpression);
        var face = faces.GetValueOrDefault(Expression) ?? everyday;
        for (var i = 0; i < pictures.Length; i++)
        {
            var slot = rig.Slots[i];
            var picture = hidden.Contains(slot) ? null
                : worn.TryGetValue(slot, out var chosen) ? chosen
                : FacePart(slot, face) ?? FacePart(slot, everyday) ?? (rig.Pictures == null ? null : pack.FindPicture(rig.Pictures + slot));
            pictures[i] = picture;
            colours[i] = tints.GetValueOrDefault(slot, Colour.White) * (picture?.Tint is { } tint ? tints.GetValueOrDefault(tint, Colour.White) : Colour.White);
        }

        height = Math.Max(0, AreaOf(rig.Parts).High.Y);
    }

    private (Vector2 Low, Vector2 High) AreaOf(FigurePart[] parts)
    {
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var part in parts)
        {
            foreach (var slot in part.Slots)
            {
                if (pictures[slot] is { } picture && !part.IsProp)
                {
                    (low, high) = (Vector2.Min(low, part.Joint - picture.Pivot), Vector2.Max(high, part.Joint + picture.Size - picture.Pivot));
                }
            }
        }

        return (low / Camera.Zoom, high / Camera.Zoom);
    }

    private static Picture? FacePart(string slot, Face? face) => slot switch
    {
        "Eyebrows" => face?.Eyebrows,
        "Eyes" => face?.Eyes,
        "Mouth" => face?.Mouth,
        _ => null,
    };

    private sealed record Face(Picture? Eyebrows, Picture? Eyes, Picture? Mouth);
}
