namespace Vellumbra.Shop;

/// <summary>Offers rewards for watching ads.</summary>
public partial class AdManager : Single<AdManager>
{
    public void ShowBattleChestAd(Action onReward) => throw new NotImplementedException();
}
