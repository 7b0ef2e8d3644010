namespace Vellumbra.Shop;

/// <summary>Offers rewards for watching ads. A desktop shows none, so there is nothing to offer.</summary>
public partial class AdManager : Single<AdManager>, IManager
{
    /// <summary>Ask before promising the player anything.</summary>
    public bool HasBattleChestAd => false;

    /// <summary>Runs the action when the player has earned the reward: without an ad, never.</summary>
    public void ShowBattleChestAd(Action onReward)
    {
    }
}
