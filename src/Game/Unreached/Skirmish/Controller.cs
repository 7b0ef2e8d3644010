namespace Vellumbra.Unreached.Skirmish;

/// <summary>Lets the player command one skirmish character at a time: choose it, send it somewhere, set it on an enemy.</summary>
[Runs(FrameOrder.Movers)]
public sealed class Controller : FirstOnly<Controller>
{
    private CharController? selected;
    private bool wasHeld;
    private bool hasSelected;
    private bool hasTargeted;

    public float MinY { get; set; } = -5;

    public float MaxY { get; set; } = 2;

    /// <summary>Where on the field the pointer went down in this step, if it did, and not on the interface.</summary>
    internal Vector2? Pressed => Engine.Input is { IsHeld: true, IsOnInterface: false, Pointer: { } pointer } && !wasHeld ? Engine.Camera.ToField(pointer) : null;

    public void SelectCharacter(CharController character)
    {
        if (character != selected)
        {
            selected = character;
            character.Object.Tell(one => one.OnSelected());
            hasSelected = true;
        }
    }

    public void OrderAttack(Alive target)
    {
        if (selected != null)
        {
            selected.AttackTarget(target);
            target.Object.Tell(one => one.OnTargeted());
            hasTargeted = true;
        }
    }

    public void DropSelection() => selected = null;

    protected override void Frame()
    {
        if (Engine.Input.IsOtherPressed || selected is { Exists: false } or { IsDead: true })
        {
            DropSelection();
        }

        if (selected != null && !hasSelected && !hasTargeted && Pressed is { } point)
        {
            selected.MoveToPoint(point with { Y = Math.Clamp(point.Y, MinY, MaxY) });
        }

        (hasSelected, hasTargeted, wasHeld) = (false, false, Engine.Input.IsHeld);
    }
}

/// <summary>Does something when the player presses on its object. It runs before the <see cref="Controller"/>, which then gives no other order.</summary>
[Runs(FrameOrder.Controllers)]
public abstract class Pressable : Component
{
    protected abstract void Press(Controller controller);

    protected override void Frame()
    {
        if (Controller.Instance is { Pressed: { } point } controller && Get<Collider>() is { IsEnabled: true } collider && collider.Contains(point))
        {
            Press(controller);
        }
    }
}

public sealed class SelectableByMouse : Pressable
{
    protected override void Press(Controller controller) => controller.SelectCharacter(Get<CharController>()!);
}

public sealed class TargetableByMouse : Pressable
{
    protected override void Press(Controller controller) => controller.OrderAttack(Get<Alive>()!);
}
