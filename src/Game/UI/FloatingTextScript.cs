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
    public FloatingTextAnimation FloatType { get; set; }

    public Label TextMesh { get; set; }

    /// <summary>What the text covers of the battlefield.</summary>
    public Vector2 Extent => TextMesh.TextSize * TextMesh.Object.LocalScale;

    private Vector2 drift;

    /// <summary>Shows the text. The caller has placed the object and set its scale.</summary>
    public void Set(string text, Colour colour, FloatingTextAnimation animation)
    {
        TextMesh.Colour = colour;
        TextMesh.Text = text;
        FloatType = animation;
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
            FloatingTextAnimation.RandomPunchDrift => (drift = FindDrift(), 1.5f, 1f),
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

    /// <summary>The way of the texts that are in the air, so that none crosses another; a new one when there are none.</summary>
    private Vector2 FindDrift() =>
        Engine.Scene.WithTag("FloatingText").Select(one => one.Get<FloatingTextScript>())
            .FirstOrDefault(one => one != null && one != this && one.FloatType == FloatingTextAnimation.RandomPunchDrift)?.drift
        ?? new Vector2(Chance.Show.Range(1f, 4f), Chance.Show.Range(1f, 4f));

    public void SetAlpha(float alpha) => TextMesh.Colour = TextMesh.Colour.WithAlpha(alpha);

    public void ReturnObject() => Engine.Pools.Return(Object);
}
