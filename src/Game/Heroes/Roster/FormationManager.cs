namespace Vellumbra.Heroes.Roster;

/// <summary>Who stands where, for each player whose heroes are fighting or shown.</summary>
public partial class FormationManager : Single<FormationManager>;
