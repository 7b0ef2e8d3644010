/*
 * Builds one read-only culture from the invariant one and, when the module is initialized, makes
 * it the default for both formatting and resource lookup.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Vellumbra.Model;

/// <summary>American English for every thread, so that a number or a date reads the same on every machine.</summary>
public static class GameCulture
{
    public static CultureInfo Instance { get; } = Create();

    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "Texts are formatted from the first one on.")]
    internal static void Apply() => CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = Instance;

    private static CultureInfo Create()
    {
        // InvariantCulture itself is read-only, so the patterns are set on a writable clone.
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        // Pattern 1 leaves no space before the sign: 0.25 as P0 gives "25%" rather than "25 %".
        culture.NumberFormat.PercentPositivePattern = 1;
        culture.NumberFormat.PercentNegativePattern = 1;
        culture.NumberFormat.CurrencySymbol = "$";
        culture.DateTimeFormat.ShortDatePattern = "M/d/yyyy";
        culture.DateTimeFormat.LongDatePattern = "dddd, MMMM d, yyyy";
        culture.DateTimeFormat.ShortTimePattern = "h:mm tt";
        culture.DateTimeFormat.LongTimePattern = "h:mm:ss tt";
        // The instance is shared, so a later write to it throws.
        return CultureInfo.ReadOnly(culture);
    }
}
