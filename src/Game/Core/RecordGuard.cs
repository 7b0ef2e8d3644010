using System.Diagnostics.CodeAnalysis;

namespace Vellumbra.Core;

/// <summary>Stops a login that lost a record on its way, before a manager goes on without it and saves the loss.</summary>
public static class RecordGuard
{
    public static T Need<T>([NotNull] T? record) where T : StateBase
    {
        if (record != null)
        {
            return record;
        }

        AnalyticsEvents.CustomEvent("NullSaveData", new() { ["class"] = typeof(T).Name, ["PlayerId"] = ServerManager.GetPlayerId() });
        throw new ArgumentNullException(typeof(T).Name);
    }
}
