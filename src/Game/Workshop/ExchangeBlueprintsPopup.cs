namespace Vellumbra.Workshop;

/// <summary>Opens the exchange of blueprints over the bag.</summary>
public sealed class ExchangeBlueprintsPopup : Popup<ExchangeBlueprintsPopup>
{
    public void Show() => Open();
}
