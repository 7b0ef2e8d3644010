/*
 * Shows the price of the next workshop in a box and sells the workshop on a click, after a
 * question and a payment in gems.
 */
namespace Vellumbra.Workshop;

/// <summary>Sells the next workshop.</summary>
public sealed class NewWorkshopDisplayScript : Component
{
    public ItemDisplayBoxScript CostItemDisplay { get; set; }

    public void Setup(ClientItemStack cost) => CostItemDisplay.Set(cost.Item, cost.Count, _ => AddNewWorkshop());

    public void AddNewWorkshop()
    {
        // Worked out at the click, as the price depends on how many workshops there are by then.
        var gems = WorkshopCalculator.GetNewWorkshopCost().Count;
        if (CurrencyManager.Instance.HasEnough(CurrencyType.Crystal, gems))
        {
            YesNoDialog.Instance.Show($"Unlock new workshop for {UiUtils.AbbreviateNumber(gems)} Gems?", () => Buy(gems));
        }
        else
        {
            Refuse();
        }
    }

    private static void Buy(double gems)
    {
        // The gems may have been spent while the question was open, so the payment decides, and
        // the workshop is added only once it succeeds.
        if (CurrencyManager.Instance.TrySpend(CurrencyType.Crystal, gems))
        {
            WorkshopManager.Instance.AddNewWorkshop();
            SceneObjectUtils.PlaySound(UIUpdater.Instance.Object, "pay");
        }
        else
        {
            Refuse();
        }
    }

    private static void Refuse() => OkayDialog.Instance.Show("Sorry, you do not have the required Gems.");
}
