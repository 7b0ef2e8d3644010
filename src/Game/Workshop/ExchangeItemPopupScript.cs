namespace Vellumbra.Workshop;

/// <summary>Opens the exchange over the bag, for the kind of items that it shows.</summary>
public sealed class ExchangeItemPopupScript : Popup<ExchangeItemPopupScript>
{
    public ExchangePanelScript ExchangePanelScript { get; set; }

    public void ShowEquipmentOnly() => Show(typeof(EquipmentItem));

    public void ShowRunesOnly() => Show(typeof(RuneItem), typeof(MasteryOrbBase));

    public void ShowAll() => Show(typeof(EquipmentItem), typeof(RuneItem));

    private void Show(params Type[] itemTypes)
    {
        ExchangePanelScript.ItemTypes = itemTypes;
        Open();
    }
}
