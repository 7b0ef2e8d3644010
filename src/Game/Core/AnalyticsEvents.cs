namespace Vellumbra.Core;

/// <summary>Where the game would report events to a service that counts them. A desktop has none: events are dropped.</summary>
public static class AnalyticsEvents
{
    public static void CustomEvent(string name, bool appendKeyMetrics)
    {
    }

    public static void CustomEvent(string name, Dictionary<string, string>? strings, Dictionary<string, long>? longs, Dictionary<string, double>? doubles, bool appendKeyMetrics)
    {
    }
}
