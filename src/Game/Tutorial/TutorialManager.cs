namespace Vellumbra.Tutorial;

/// <summary>Leads new players through the game.</summary>
[Soon]
public partial class TutorialManager : Single<TutorialManager>
{
    /// <summary>The list in the player's own record.</summary>
    public static List<int> GetCompletedTutorialIds() => ServerManager.Instance.PlayerInfo.CompletedTutorialIds ??= [];
}
