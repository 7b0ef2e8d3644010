namespace Vellumbra.UI;

/// <summary>How a floating text leaves its place.</summary>
public enum FloatingTextAnimation
{
    Punch,
    Drift,
    RandomPunchDrift,
}

/// <summary>A short text that rises from a point of the battlefield or a screen, fades and returns to its pool by itself.</summary>
public sealed class FloatingTextScript : Component
{
    /// <summary>A text farther from its unit would seem to be another's.</summary>
    private const float HighestLift = 4;

    private const float Gap = 0.01f;

    public FloatingTextAnimation FloatType { get; set; }

    public Label TextMesh { get; set; }

    /// <summary>Where all texts of this moment drift: if each went its own way, one would run into another. It turns slowly.</summary>
    private Vector2 Way => new(2.5f + (1.5f * (float)Math.Sin(Engine.Time / 3)), 2.5f + (1.5f * (float)Math.Cos(Engine.Time / 5)));

    private Vector2 Extent => TextMesh.TextSize * TextMesh.Object.LocalScale;

    /// <summary>Shows the text. The caller has placed the object and set its scale.</summary>
    public void Set(string text, Colour colour, FloatingTextAnimation animation)
    {
        TextMesh.Colour = colour;
        TextMesh.Text = text;
        FloatType = animation;
        MakeRoom();
        Object.Active = true;
        Animate();
    }

    public void Animate()
    {
        SetAlpha(1);
        var (offset, seconds, fadesAfter) = FloatType switch
        {
            FloatingTextAnimation.Punch => (new Vector2(0, 2), 1f, 0.5f),
            FloatingTextAnimation.Drift => (new Vector2(-2, 3), 1f, 0.5f),
            FloatingTextAnimation.RandomPunchDrift => (Way, 1.5f, 1f),
            _ => (Vector2.Zero, 0f, 0f),
        };
        if (seconds == 0)
        {
            return;
        }

        Tween.MoveInScene(Object, Object.Position + offset, seconds).Then(ReturnObject);
        Tween.Value(Object, 1, 0, 0.25f, SetAlpha).Delay(fadesAfter);
        if (FloatType != FloatingTextAnimation.Drift)
        {
            Tween.Punch(Object, new Vector2(1.05f), 0.5f, 3);
        }
    }

    public void SetAlpha(float alpha) => TextMesh.Colour = TextMesh.Colour.WithAlpha(alpha);

    public void ReturnObject() => Engine.Pools.Return(Object);

    /// <summary>Texts begin above each other, not on each other.</summary>
    private void MakeRoom()
    {
        var place = Object.Position;
        var texts = Engine.Scene.Tagged("FloatingText");
        for (var i = 0; i < texts.Count && place.Y < Object.Position.Y + HighestLift; i++)
        {
            var room = (Extent + texts[i].Get<FloatingTextScript>()!.Extent) / 2;
            var apart = Vector2.Abs(place - texts[i].Position);
            if (apart.X < room.X && apart.Y < room.Y)
            {
                // There may be another text, which is looked for from the beginning.
                place.Y = texts[i].Position.Y + room.Y + Gap;
                i = -1;
            }
        }

        Object.Position = place;
    }
}
