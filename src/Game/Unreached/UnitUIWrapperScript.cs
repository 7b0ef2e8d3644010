namespace Vellumbra.Unreached;

/// <summary>Shows a hero's battle body on a screen, with a text above and one below.</summary>
public sealed class UnitUIWrapperScript : Component
{
    private ObjectRef unit;

    public SceneObject? Unit => unit.Value;

    public AIInterface? UnitAI => Unit?.Get<AIInterface>();

    public SceneObject UnitContainer { get; set; }

    public Label TopLabel { get; set; }

    public Label BottomLabel { get; set; }

    public UnitUIWrapperScript Set(JobBasedHeroViewModel hero)
    {
        if (Unit is { } before)
        {
            Engine.Pools.Return(before);
        }

        var body = SceneObjectUtils.AttachChild(UnitContainer, HeroFactory.BuildHeroBody(hero, "UI"), -1, active: false);
        (body.LocalScale, body.LocalPosition) = (new Vector2(50), new Vector2(0, -63));

        // It only stands there: it doesn't fight, shows no health bar, and stays when the battlefield is cleared.
        body.Get<BaseUnitController>()!.IsOn = false;
        body.Tag = "";
        body.Active = true;
        body.Get<AIInterface>()!.SetOverlayVisible(false);
        SceneObjectUtils.SetLayer(body, UnitContainer.Layer);
        unit = body;
        TopLabel.Text = BottomLabel.Text = "";
        return this;
    }

    public UnitUIWrapperScript SetTopLabel(string text)
    {
        TopLabel.Text = text;
        return this;
    }
}
