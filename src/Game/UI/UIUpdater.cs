namespace Vellumbra.UI;

/// <summary>The bars around the battle: currencies, portraits, wave, tabs.</summary>
public partial class UIUpdater : Single<UIUpdater>
{
    /// <summary>Shows the player's power as it is now.</summary>
    public void RefreshPlayerPower() => throw new NotImplementedException();

    /// <summary>May be called from any thread.</summary>
    public void UpdateResourceAvailable(CurrencyType type, double amount) => throw new NotImplementedException();
}
