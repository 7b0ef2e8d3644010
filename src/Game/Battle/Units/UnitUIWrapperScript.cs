namespace Vellumbra.Battle.Units;

/// <summary>Shows a hero's battle body on a screen, with a text above and one below.</summary>
public sealed class UnitUIWrapperScript : Component
{
    public SceneObject? Unit { get; private set; }

    public SceneObject UnitContainer { get; set; }

    public Label TopLabel { get; set; }

    public Label BottomLabel { get; set; }

    public AIInterface? UnitAI { get; private set; }

    public UnitUIWrapperScript Set(JobBasedHeroViewModel hero)
    {
        if (Unit != null)
        {
            Engine.Pools.Return(Unit);
        }

        Unit = SceneObjectUtils.AttachChild(UnitContainer, HeroFactory.BuildHeroBody(hero, "UI"), -1, false);
        (Unit.LocalScale, Unit.LocalPosition) = (new Vector2(50), new Vector2(0, -63));
        UnitAI = Unit.Get<AIInterface>();

        // It only stands there: it neither fights nor shows a health bar.
        Unit.Get<BaseUnitController>()!.IsOn = false;
        Unit.Active = true;
        UnitAI!.SetOverlayVisible(false);
        SceneObjectUtils.SetLayer(Unit, UnitContainer.Layer);
        TopLabel.Text = BottomLabel.Text = "";
        return this;
    }

    public UnitUIWrapperScript SetTopLabel(string text)
    {
        TopLabel.Text = text;
        return this;
    }
}
