namespace Vellumbra.Core;

/// <summary>Marks what waits for its builder: it does nothing yet, or less than its name says.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class SoonAttribute : Attribute;
