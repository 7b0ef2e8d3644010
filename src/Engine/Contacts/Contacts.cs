namespace Vellumbra;

/// <summary>Who touches whom: queries and new contacts among the living colliders, in steps of fixed game time.</summary>
public sealed class Contacts(Engine engine)
{
    /// <summary>Waves and pushes move by the step, so its length is part of the balance.</summary>
    public const float StepSeconds = 0.02f;

    private float due;

    internal void Step(float seconds)
    {
        for (due += seconds; due >= StepSeconds; due -= StepSeconds)
        {
            _ = engine;
        }
    }
}
