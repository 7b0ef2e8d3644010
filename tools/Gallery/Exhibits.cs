/*
 * Collects whatever the gallery can show into one dictionary, from a name to an action that puts
 * the exhibit into an engine. Templates go in first, then figures, then samples found by
 * reflection, and a later entry replaces an earlier one of the same name. Nothing is shown until a
 * caller invokes an action. Screens and figures are placed once, while other templates are played
 * over and over by a component.
 */
using System.Numerics;
using System.Reflection;
using Vellumbra.Content;
using Vellumbra.Drawing;
using Vellumbra.Figures;
using Vellumbra.Templates;
using Vellumbra.Text;
using Vellumbra.Widgets;

namespace Vellumbra.Gallery;

/// <summary>Everything that can be shown, by name: samples, templates and figures.</summary>
internal static class Exhibits
{
    /// <summary>
    /// Horizontal places count from the middle of the canvas and vertical ones from its lower edge,
    /// so only the height is halved.
    /// </summary>
    private static readonly Vector2 Middle = new(0, Canvas.Height / 2);

    public static SortedDictionary<string, Action<Engine>> In(ContentPack content, params Assembly[] assemblies)
    {
        var all = new SortedDictionary<string, Action<Engine>>(StringComparer.Ordinal);
        foreach (var name in TemplateLibrary.Of(content).Names)
        {
            all[name] = engine => ShowTemplate(engine, name);
        }

        foreach (var file in content.Names("figures/"))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            var clips = FigureDefinition.Read(content, name).Clips.Keys.Order(StringComparer.Ordinal).ToList();
            all[$"figure:{name}"] = engine => ShowFigures(engine, name, clips);
            foreach (var clip in clips)
            {
                // The same method shows a single clip: a list of one gives one column and one row,
                // so the figure gets the whole canvas.
                all[$"figure:{name}:{clip}"] = engine => ShowFigures(engine, name, [clip]);
            }
        }

        // A sample fills in what a template alone doesn't show, so it comes before a template of its name.
        foreach (var type in assemblies.SelectMany(assembly => assembly.GetTypes()).Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(ISamples))))
        {
            // Each sample class needs a public constructor without parameters, or CreateInstance
            // throws and the whole list fails.
            foreach (var (name, show) in ((ISamples)Activator.CreateInstance(type)!).In(content))
            {
                all[name] = show;
            }
        }

        return all;
    }

    private static void ShowTemplate(Engine engine, string name)
    {
        var template = engine.Templates.Find(name);
        if (template.Layer == Layers.UI)
        {
            // Popups and pages lie where they open, also those that wait beside the canvas.
            var screen = template.Build(new SceneObject("Gallery") { Layer = Layers.UI });
            screen.Position = Middle;
            screen.Active = true;
            return;
        }

        // The ground lies at the camera's position and one step of depth below the usual ground,
        // so that effects are drawn over it.
        var ground = new SceneObject("Ground") { LocalPosition = engine.Camera.Position }.Add<SpriteView>();
        (ground.Picture, ground.Depth) = (engine.Content?.FindPicture("battlefield/meadow"), FieldDepth.Ground - 1);
        // The template must be set before the component's first frame, which takes an object of it
        // from the pool.
        ground.Object.Add<Again>().Template = template;
    }

    /// <summary>One figure for each clip, as large as there is room; clips that play once begin again.</summary>
    private static void ShowFigures(Engine engine, string name, IReadOnlyList<string> clips)
    {
        // The factor 0.6 makes fewer columns than rows, as the canvas is upright. Ten clips give
        // the root of 6, rounded up to 3 columns, and (10 + 2) / 3 = 4 rows.
        var columns = (int)Math.Ceiling(Math.Sqrt(clips.Count * 0.6));
        var rows = (clips.Count + columns - 1) / columns;
        var room = new Vector2(Canvas.Width / columns, Canvas.Height / rows);
        // The tighter side decides: a cell of 360 by 480 allows 1.125 across and 1.26 down, so
        // 1.125 is taken.
        var scale = Math.Min(room.X / 320, room.Y / 380);
        var home = new SceneObject("Gallery") { Layer = Layers.UI };
        for (var i = 0; i < clips.Count; i++)
        {
            var clip = clips[i];
            // Rows fill from the top, and a figure stands 0.8 of the way down its cell. With 3
            // columns and 4 rows, clip 4 is in column 1 of row 1: in the middle across, and at
            // 0.55 of the height.
            var place = new Vector2(((i % columns) + 0.5f) * room.X, Canvas.Height - (((i / columns) + 0.8f) * room.Y)) - new Vector2(Canvas.Width / 2, 0);
            var one = new SceneObject(clip, home) { LocalPosition = place, LocalScale = new Vector2(Camera.Zoom * scale) };
            var figure = one.Add<Figure>();
            figure.Definition = name;
            figure.Stance = clip;
            var caption = new SceneObject("Caption", home) { LocalPosition = place - new Vector2(0, room.Y * 0.12f) }.Add<Label>();
            (caption.Text, caption.Font) = (clip, TextFont.Small);
        }
    }

    /// <summary>Shows an effect once more when it has ended.</summary>
    private sealed class Again : Component
    {
        private SceneObject? shown;
        /// <summary>
        /// The last real time at which the effect was still seen active; it is renewed on each such
        /// frame, so the pause counts from the end.
        /// </summary>
        private double ended;

        public Template? Template { get; set; }

        protected override void Frame()
        {
            if (shown is { Exists: true, IsActive: true })
            {
                ended = Engine.RealTime;
            }
            else if (shown == null || Engine.RealTime - ended > 0.5)
            {
                // The first effect starts at once, a later one after half a second of pause. It
                // gets its place before it becomes active, so it doesn't start where the pooled
                // object was last.
                shown = Engine.Pools.Take(Template!);
                shown.Position = Object.Position;
                shown.Active = true;
            }
        }
    }
}
