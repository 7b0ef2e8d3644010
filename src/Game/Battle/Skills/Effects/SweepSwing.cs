namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Swings the blade of the <see cref="MeleeSweepAttack"/> on its object through the arc, and puts it away at the end.</summary>
public sealed class SweepSwing : Component, IContactStep
{
    private const float SlowestSpeed = 0.25f;

    private MeleeSweepAttack sweep;
    private float turned;

    protected override void Enabled()
    {
        sweep = Get<MeleeSweepAttack>()!;
        turned = -1;
        if (sweep.SweepLength > 0)
        {
            Object.LocalScale = new Vector2(sweep.SweepLength);
        }
    }

    void IContactStep.ContactStep()
    {
        // The first step shows the blade where it starts, so that what already touches it is struck.
        if (turned < 0)
        {
            turned = 0;
            return;
        }

        var arc = Math.Abs(sweep.SweepRotations);
        if (turned >= arc)
        {
            sweep.ReturnToPool();
            return;
        }

        var turn = Math.Min(Math.Max(sweep.SweepSpeed, SlowestSpeed) * Contacts.StepSeconds, arc - turned);
        turned += turn;
        Object.Rotation += turn * 360 * Math.Sign(sweep.SweepRotations);
    }
}
