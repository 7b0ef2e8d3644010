namespace Vellumbra.Pvp;

/// <summary>The league: fights for rating against the formations that others have left behind.</summary>
public partial class RankedPvPScript : Single<RankedPvPScript>
{
    /// <summary>Whom the player fights or has fought last, and what that is worth.</summary>
    public ELOOpponent? OpponentRecord { get; set; }

    /// <summary>The player's own standing before that fight.</summary>
    public ELORecord? PrevPlayerRecord { get; set; }

    /// <summary>Looks for the next opponent, and begins the fight unless the player objects.</summary>
    [Soon]
    public void FindOpponentAutoStart()
    {
    }
}
