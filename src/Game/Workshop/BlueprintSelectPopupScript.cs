/*
 * Lets the player pick a blueprint or a recipe, set a number of units and start the production in
 * the given workshop. Both ways of showing it end in BlueprintSelected(null), which clears the
 * choice, resets the slider and fills the list. Choosing a box runs the same method with a
 * blueprint, and each change of the number goes through ShowCount, which updates the preview and
 * decides which buttons can be used. The fields for workshop, mode and choice are shared by all of
 * these steps.
 */
namespace Vellumbra.Workshop;

/// <summary>Chooses what a workshop makes next, and how many: from the player's blueprints, or from the recipes that everybody knows.</summary>
public sealed class BlueprintSelectPopupScript : Popup<BlueprintSelectPopupScript>
{
    private bool isCombining;
    private WorkshopRecord? workshop;
    private BlueprintRecord? chosen;

    public Label TitleText { get; set; }

    public Label CountLabel { get; set; }

    public FilterButtonScript ItemFilterButton { get; set; }

    public ScrollView ScrollView { get; set; }

    public Grid BlueprintSelectGrid { get; set; }

    public Template BlueprintBoxPrefab { get; set; }

    /// <summary>Shows while the list is empty.</summary>
    public Label EmptyLabel { get; set; }

    public ChoiceListScript ChoiceList { get; set; }

    public BlueprintDisplayBoxScript BlueprintView { get; set; }

    public Slider NumberToBuildSlider { get; set; }

    public Label NumberToBuildText { get; set; }

    public Button HalfButton { get; set; }

    public Button MaxButton { get; set; }

    public Button BlueprintSelectQueueButton { get; set; }

    /// <summary>The slider's first place stands for one, too.</summary>
    private int NumberToBuild => Math.Max(1, NumberToBuildSlider.Step);

    /// <summary>
    /// Halves what can be made, not what the slider allows, and rounds down: 7 gives 3, and 1 still
    /// gives 1.
    /// </summary>
    private int Half => Math.Max(1, Most / 2);

    /// <summary>
    /// Limited by copies and by materials: 10 copies with materials for 4 units give 4. It stays at
    /// 1 even when nothing is chosen or nothing can be paid; the check of materials in ShowCount
    /// then keeps the start button off.
    /// </summary>
    private int Most => Math.Max(1, (int)CraftingHelper.GetMaxCraftCount(chosen));

    /// <summary>Offers the player's blueprints that fit the filter; it stays as it was.</summary>
    public void Show(WorkshopRecord workshop) => Show(workshop, combining: false);

    public void ShowWithCombineBlueprints(WorkshopRecord workshop)
    {
        // The filter button is hidden in this mode, so a filter left over from before would hide
        // recipes with no way to remove it.
        ItemFilterButton.Clear();
        Show(workshop, combining: true);
    }

    /// <summary>The slider was moved.</summary>
    public void ShowCount()
    {
        if (chosen != null)
        {
            // Recipes are shown with products of level 1, while blueprints use the level that the
            // player's strongest heroes lead to.
            BlueprintView.Setup(chosen, NumberToBuild, chosen.IsCombineBlueprint ? 1 : CraftingHelper.GetBlueprintItemLevel());
            NumberToBuildText.Text = $"{NumberToBuild:N0} / {CraftingHelper.GetBlueprintCount(chosen):N0}";
        }

        // Also false while nothing is chosen. It asks for materials only; the number of copies is
        // kept in bounds by the slider's last step.
        BlueprintSelectQueueButton.CanUse = CraftingHelper.HasRequiredItems(chosen, NumberToBuild);
        (HalfButton.CanUse, MaxButton.CanUse) = (chosen != null && NumberToBuild != Half, chosen != null && NumberToBuild != Most);
    }

    public void BuildHalf() => SetBuildCount(Half);

    public void BuildMax() => SetBuildCount(Most);

    /// <summary>
    /// Relies on the start button being off without a choice: both the workshop and the chosen
    /// blueprint must be set by now.
    /// </summary>
    public void StartProduction()
    {
        WorkshopManager.Instance.StartProduction(workshop!, chosen!, NumberToBuild);
        Close();
    }

    /// <summary>The list is narrowed otherwise. What was chosen stays.</summary>
    public void FiltersChanged()
    {
        ScrollView.ResetPosition();
        LoadBlueprints();
    }

    /// <summary>
    /// Keeps the choice and the slider's place; the list, the preview and the buttons are brought
    /// up to date with the current stock.
    /// </summary>
    protected override void Rebuild()
    {
        LoadBlueprints();
        ShowCount();
    }

    /// <summary>
    /// The mode must be set before the list is loaded, since it decides where the entries come
    /// from.
    /// </summary>
    private void Show(WorkshopRecord workshop, bool combining)
    {
        (this.workshop, isCombining) = (workshop, combining);
        TitleText.Text = combining ? "Trade" : "Blueprints";
        ItemFilterButton.Object.Active = !combining;
        Open();
        ScrollView.ResetPosition();
        BlueprintSelected(null);
    }

    private void BlueprintSelected(BlueprintRecord? blueprint)
    {
        chosen = blueprint;
        // The slider reaches as far as the copies do, even if materials run out sooner: with 10
        // copies and materials for 4, it can go to 10, but the start button is off from 5 on.
        // Recipes use up no copies and get a fixed limit instead.
        NumberToBuildSlider.Last = (int)CraftingHelper.GetBlueprintCount(blueprint);
        NumberToBuildSlider.CanUse = NumberToBuildSlider.Last > 1;
        SetBuildCount(1);
        // Loaded again so that the boxes mark the new choice and the list takes the height that
        // leaves room for it.
        LoadBlueprints();
        // Without a choice the id is null and matches no stack.
        BlueprintSelectGrid.Show<ClientBlueprintStack>(stack => stack.BlueprintId == blueprint?.Id);
    }

    private void SetBuildCount(int count)
    {
        // Set silently, and ShowCount called by hand, so that the update runs even when the slider
        // already stands at this number.
        NumberToBuildSlider.SetStepSilently(count);
        ShowCount();
    }

    private void LoadBlueprints()
    {
        // Recipes are wrapped as stacks of one, so that the filter, the order and the boxes below
        // treat both sources alike.
        IReadOnlyList<ClientBlueprintStack> all = isCombining
            ? [.. WorkshopManager.Instance.CombineBlueprints.Select(blueprint => CraftingHelper.CreateBlueprintStack(blueprint, 1))]
            : WorkshopManager.Instance.BlueprintStacks;
        var shown = CraftingHelper.OrderByRarity(all.Where(stack => ItemFilterButton.ItemFilters.Matches(CraftingHelper.GetBlueprint(stack)))).ToList();
        // Kinds are counted by stack and blueprints by copy: stacks of 3 and 1 read as "2 kinds, 4
        // blueprints". Recipes have no copies to add up.
        CountLabel.Text = isCombining ? Count(shown.Count, "recipe") : $"{Count(shown.Count, "kind")}, {Count(shown.Sum(stack => stack.Count), "blueprint")}";
        // An empty result has two causes with different advice: entries exist but the filter hides
        // them, or there are none at all.
        EmptyLabel.Text = shown.Count > 0 ? "" : all.Count > 0 ? "Nothing fits your filter." : "No blueprints yet. Win fragments in battle, and buy blueprints with them in the shop.";
        ChoiceList.Set(chosen != null, shown.Count);
        BlueprintSelectGrid.Fill(shown, BlueprintBoxPrefab, (ItemDisplayBoxScript box, ClientBlueprintStack stack) =>
        {
            box.Set(stack, BlueprintSelected);
            box.Chosen.Active = stack.BlueprintId == chosen?.Id;
        });

        static string Count(double count, string what) => $"{count:N0} {what}{(count == 1 ? "" : "s")}";
    }
}
