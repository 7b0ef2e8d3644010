namespace Vellumbra.Content;

/// <summary>Content that is missing, damaged or wrong. The message says which file and what to do, and may be shown to the player.</summary>
public sealed class ContentException(string message, Exception? cause = null) : Exception(message, cause);
