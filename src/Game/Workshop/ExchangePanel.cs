/*
 * Lets the player trade things he can spare for rewards, while a subclass says what is in stock,
 * what it is worth and how it is taken. Clicks on the boxes and the two selection buttons change
 * the chosen amounts, and Refresh then rebuilds the three grids and the buttons from the stock and
 * those amounts. ConfirmExchange asks first, and PerformExchange checks the stock again, removes
 * the things, clears the choice and hands over the rewards. The amount left to choose is not
 * stored but worked out as stock minus chosen.
 */
namespace Vellumbra.Workshop;

/// <summary>
/// The player puts in what he can spare, sees what that is worth, and takes it. What he has put in stays there, also while the
/// panel is hidden.
/// </summary>
/// <typeparam name="TKind">Tells apart what does not lie in one box.</typeparam>
public abstract class ExchangePanel<TKind> : Component where TKind : notnull
{
    /// <summary>
    /// How much of each kind is put in, in the order of choosing. An entry is above zero, since
    /// Move removes one that falls to zero, so an empty dictionary means that nothing is chosen.
    /// </summary>
    private readonly OrderedDictionary<TKind, double> chosen = [];

    public ScrollView ItemSelectScrollView { get; set; }

    public Grid AvailableItemsGrid { get; set; }

    public Grid ItemsToExchangeGrid { get; set; }

    public Grid ItemsFromExchangeGrid { get; set; }

    public Template ItemDisplayBoxPrefab { get; set; }

    public Template ChosenBoxPrefab { get; set; }

    public Template RewardBoxPrefab { get; set; }

    public SceneObject NoItemsSelected { get; set; }

    public Label NothingLeft { get; set; }

    public FilterButtonScript FilterButton { get; set; }

    public Button AllButton { get; set; }

    public Button NoneButton { get; set; }

    public Button ExchangeButton { get; set; }

    public Label ExchangeButtonLabel { get; set; }

    public void SelectAll()
    {
        foreach (var (kind, count) in GetAvailable(GetStock()))
        {
            // The available count already leaves out what is chosen: with 10 in stock and 3 put
            // in, 7 are added and 10 result. Kinds that the filter hides keep their amount.
            chosen[kind] = chosen.GetValueOrDefault(kind) + count;
        }

        ShowFromTop();
    }

    public void SelectNone()
    {
        chosen.Clear();
        ShowFromTop();
    }

    /// <summary>Also for a list that is narrowed otherwise: what was put in stays.</summary>
    public void ShowFromTop()
    {
        ItemSelectScrollView.ResetPosition();
        Refresh();
    }

    public void ConfirmExchange()
    {
        if (GetWorth(chosen).Count > 0)
        {
            // Counts are summed by rarity across kinds, so 3 of one legendary kind and 2 of
            // another are named as 5.
            var rare = chosen.GroupBy(one => RarityOf(one.Key), one => one.Value)
                .Where(alike => alike.Key >= Rarity.Legendary)
                .OrderByDescending(alike => alike.Key)
                .Select(alike => $"{alike.Sum():N0} {UiUtils.ColoredName(alike.Key)}")
                .ToList();
            YesNoDialog.Instance.Show(rare.Count > 0 ? $"Confirm Exchange?\n\nAmong them: {string.Join(", ", rare)}" : "Confirm Exchange?", PerformExchange);
        }
        else
        {
            OkayDialog.Instance.Show("Please select something to exchange.");
        }
    }

    /// <summary>All that the player can spare, the rarest first.</summary>
    protected abstract IReadOnlyDictionary<TKind, double> GetStock();

    /// <summary>
    /// Narrows the list to choose from, but not what is already chosen.
    /// </summary>
    protected abstract bool IsOffered(TKind kind);

    protected abstract Rarity RarityOf(TKind kind);

    protected abstract void Show(ItemDisplayBoxScript box, TKind kind, double count, Action click);

    /// <summary>
    /// An empty list means that these things bring nothing; the exchange button is then not golden
    /// and ConfirmExchange refuses.
    /// </summary>
    protected abstract List<ClientItemStack> GetWorth(IReadOnlyDictionary<TKind, double> things);

    /// <summary>Takes things that are in stock from the player.</summary>
    protected abstract bool Remove(IReadOnlyDictionary<TKind, double> things);

    /// <summary>Gives the player what he gets for them.</summary>
    protected abstract void Finish(List<ClientItemStack> rewards);

    protected override void Enabled()
    {
        FilterButton.Clear();
        ShowFromTop();
    }

    protected void Refresh()
    {
        var stock = GetStock();
        // This comes before the lists are built, or stock minus chosen could fall below zero and
        // the player would be shown things he no longer has.
        DropWhatIsGone(stock);
        var available = GetAvailable(stock);
        NoItemsSelected.Active = chosen.Count == 0;
        (AllButton.CanUse, NoneButton.CanUse) = (available.Count > 0, chosen.Count > 0);
        NothingLeft.Text = available.Count > 0 ? "" : chosen.Count > 0 ? "You give all of it." : "There is nothing to give away.";
        AvailableItemsGrid.Fill(available, ItemDisplayBoxPrefab, (ItemDisplayBoxScript box, KeyValuePair<TKind, double> one) => Show(box, one.Key, one.Value, () => Move(one.Key, 1)));
        // The sort is stable, so kinds of equal rarity stay in the order in which they were put
        // in.
        ItemsToExchangeGrid.Fill(chosen.OrderByDescending(one => RarityOf(one.Key)), ChosenBoxPrefab, (ItemDisplayBoxScript box, KeyValuePair<TKind, double> one) => Show(box, one.Key, one.Value, () => Move(one.Key, -1)));
        var worth = chosen.Count > 0 ? GetWorth(chosen) : [];
        UiUtils.SetGolden(ExchangeButton, ExchangeButtonLabel, worth.Count > 0);
        ItemsFromExchangeGrid.Fill(worth, RewardBoxPrefab, (ItemDisplayBoxScript box, ClientItemStack stack) => box.Set(stack.Item, stack.Count));
    }

    /// <summary>What the lists offer and has not been put in.</summary>
    private List<KeyValuePair<TKind, double>> GetAvailable(IReadOnlyDictionary<TKind, double> stock) =>
        [.. stock
            .Where(one => IsOffered(one.Key))
            .Select(one => KeyValuePair.Create(one.Key, one.Value - chosen.GetValueOrDefault(one.Key)))
            .Where(one => one.Value > 0)];

    private void Move(TKind kind, int count)
    {
        chosen[kind] = chosen.GetValueOrDefault(kind) + count;
        if (chosen[kind] <= 0)
        {
            chosen.Remove(kind);
        }

        Refresh();
    }

    private void DropWhatIsGone(IReadOnlyDictionary<TKind, double> stock)
    {
        // The loop runs over a copy because entries are removed on the way.
        foreach (var (kind, count) in chosen.ToList())
        {
            // A kind that falls short goes out whole and is not cut down: with 5 chosen and 4 left
            // in stock, none stays chosen.
            if (stock.GetValueOrDefault(kind) < count)
            {
                chosen.Remove(kind);
            }
        }
    }

    private void PerformExchange()
    {
        // The stock may have changed while the dialog was open, so the choice is checked and its
        // worth worked out anew.
        DropWhatIsGone(GetStock());
        var rewards = GetWorth(chosen);
        if (rewards.Count > 0 && Remove(chosen))
        {
            // Cleared only after Remove succeeds, so that a failed removal leaves the choice as it
            // was and gives no rewards.
            chosen.Clear();
            Refresh();
            Finish(rewards);
        }
    }
}
