namespace Vellumbra.Tests;

/// <summary>A machine without a network.</summary>
public sealed class Hermitage : Platform
{
    public override bool IsConnected => false;
}
