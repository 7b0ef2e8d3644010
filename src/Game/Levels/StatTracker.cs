namespace Vellumbra.Levels;

/// <summary>Counts who did what in the present battle.</summary>
public partial class StatTracker : Single<StatTracker>;
