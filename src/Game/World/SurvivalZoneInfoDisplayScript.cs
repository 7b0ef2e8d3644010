/*
 * Loads the running ranking of a survival world, lists its survivors, counts down to its end and
 * lets the player pay to enter the zone. Setup stores world and zone and starts
 * DisplaySurvivalZone, which resets the screen and asks for the ranking through LoadRanking;
 * ShowRanking then fills it in. The ranking field is null until that answer arrives, and the list,
 * rewards and countdown do nothing meanwhile. When the time runs out, UpdateTimeLeft starts the
 * same path again.
 */
namespace Vellumbra.World;

/// <summary>Tells about a survival zone: who has lasted longest there, and where the player stands among them.</summary>
public sealed class SurvivalZoneInfoDisplayScript : Screen<SurvivalZoneInfoDisplayScript>
{
    private const string Unknown = "N/A";

    private WorldDefinition world = null!;
    private ZoneDefinition zone = null!;
    private SurvivalZoneRanking? ranking;

    public Label TopText { get; set; }

    public Label SurvivedWavesLabel { get; set; }

    public Label YourRankLabel { get; set; }

    public Label TotalPlayersLabel { get; set; }

    public ItemDisplayBoxScript EntryCost { get; set; }

    public Button EnterButton { get; set; }

    public Toggle TopTenButton { get; set; }

    /// <summary>All that needs a ranking.</summary>
    public SceneObject Survivors { get; set; }

    public Grid TopSurvivorsGrid { get; set; }

    public SceneObject NoFriendsLabel { get; set; }

    public Template PlayerLineSummaryPrefab { get; set; }

    public SceneObject LoadingIndicator { get; set; }

    protected override string NeedsConnection => "Survival";

    public void Setup(WorldDefinition world, ZoneDefinition zone)
    {
        (this.world, this.zone) = (world, zone);
        EntryCost.Set(ItemHelper.CreateOwnedItem(ItemHelper.SURVIVAL_SUPPLIES_ITEM_ID, 1, 0)).WithOwnedCount(true);
        DisplaySurvivalZone();
    }

    /// <summary>The list shows the best players, or the player's friends.</summary>
    public void ShowSurvivors(bool isTopTen)
    {
        // The local copy ties the question to the ranking shown at the tap, even if the field is
        // reset later.
        if (ranking is { } shown)
        {
            // Emptied before asking, so that the old list doesn't stand under the newly chosen tab
            // while the answer is awaited.
            TopSurvivorsGrid.Clear();
            Ask(() => RankingService.GetPlayers(shown, isTopTen), ShowRows);
        }
    }

    public void ShowRewards()
    {
        if (ranking != null)
        {
            RankingTableRewardPopup.Instance.Show(ranking);
        }
    }

    public void EnterSelectedZone()
    {
        var items = ItemManager.Instance;
        if (!items.HasItemStack(ItemHelper.SURVIVAL_SUPPLIES_ITEM_ID, 1))
        {
            // Looks only at the first item that each offer gives.
            var isSoldToday = ShopManager.Instance.TradeShopItems.Any(offer => offer.GetItems[0].Item.ItemId == ItemHelper.SURVIVAL_SUPPLIES_ITEM_ID);
            OkayDialog.Instance.Show(
                $"Not enough supplies. Complete daily zones or open loot chests to obtain supplies.{(isSoldToday ? "\n\nToday the shop sells them, too." : "")}");
            return;
        }

        // Supplies are taken only after both checks, so a player without heroes loses none.
        if (FormationManager.Instance.CheckHasHeroes())
        {
            items.RemoveItem(ItemHelper.SURVIVAL_SUPPLIES_ITEM_ID, 1);
            StageManager.Instance.EnterZone(world, zone, null, ZoneMode.Normal, autoConquest: false);
        }
    }

    internal void ShowRanking(SurvivalZoneRanking table, List<PlayerInfo> survivors)
    {
        // Has to be set before ShowRows, which takes ranks and waves from this field.
        ranking = table;
        JoinRanking(table.PK!);
        var players = table.Players ?? [];
        // A player who isn't in the table yet keeps the "N/A" that ShowLoadingState wrote for
        // waves and rank.
        if (players.Find(player => player.PlayerId == ServerManager.GetPlayerId()) is { } own)
        {
            (SurvivedWavesLabel.Text, YourRankLabel.Text) = ($"{own.Points}", $"{RankingService.GetRank(own.PlayerId, players)}");
        }

        TotalPlayersLabel.Text = $"OF {players.Count}";
        // Set before ShowRows, which reads the toggle to decide on the label about missing
        // friends. The list for this tab is already at hand, so the change is made without a
        // notification.
        TopTenButton.Set(on: true, notify: false);
        EnterButton.Object.Active = Survivors.Active = true;
        LoadingIndicator.Active = false;
        ShowRows(survivors);
        Every(1, UpdateTimeLeft);
    }

    /// <summary>The running ranking, and the players that its list begins with. Asks the server.</summary>
    private static Standing? LoadRanking(int worldId)
    {
        var server = ServerManager.Instance;
        RankingService.ProcessSurvivalTables();
        var table = server.GetSurvivalRankingTable(worldId, refresh: false);
        // A table that ends exactly now counts as over and is fetched again. Without a table the
        // comparison with null is false, so no second request is made and the method returns null.
        if (table?.EndDateTime <= server.GetServerNow())
        {
            table = server.GetSurvivalRankingTable(worldId, refresh: true);
        }

        return table == null ? null : new(table, RankingService.GetPlayers(table, isTopTen: true));
    }

    private void DisplaySurvivalZone()
    {
        // Comes before the checks, so that each early way out leaves the screen without a ranking
        // and without an enter button.
        ShowLoadingState();
        if (!UiUtils.CheckServerConnection(NeedsConnection))
        {
            return;
        }

        if (RankingService.IsProcessingSurvivalTables)
        {
            OkayDialog.Instance.Show("Currently processing survival results. Please return after rewards have been shown.");
        }
        else
        {
            ServerManager.Instance.SyncSaveStateToServerIfDue();
            // Copied so that the question keeps the world it was asked for, even if Setup changes
            // the field in the meantime.
            var worldId = world.Id;
            Ask(() => LoadRanking(worldId), answer => ShowRanking(answer.Ranking, answer.Players));
        }
    }

    private void ShowLoadingState()
    {
        // Switches off ShowSurvivors, ShowRewards and UpdateTimeLeft until ShowRanking sets a new
        // table.
        ranking = null;
        SurvivedWavesLabel.Text = YourRankLabel.Text = TotalPlayersLabel.Text = Unknown;
        TopText.Text = "";
        EnterButton.Object.Active = Survivors.Active = false;
        LoadingIndicator.Active = true;
    }

    /// <summary>The player takes part in the world's ranking from his first look at it.</summary>
    private void JoinRanking(string id)
    {
        var leagues = ServerManager.Instance.PlayerInfo.SurvivalLeagueIdsByWorldId ??= [];
        // Saves and refreshes only when the id changes. A world without an entry yields null,
        // which differs from the table's id, so the first look joins; a later look at the same
        // table does nothing.
        if (leagues.GetValueOrDefault(world.Id) != id)
        {
            leagues[world.Id] = id;
            ServerManager.Instance.SavePlayerInfo(localOnly: true);
            WorldZoneSelectScript.Instance.RefreshSurvivalButton();
        }
    }

    private void ShowRows(List<PlayerInfo> players)
    {
        var table = ranking!.Players!;
        // Ranks come from the whole table, not from the place in this list: friends ranked 3 and
        // 12 show 3 and 12, not 1 and 2. Players without a rank above zero are dropped, and the
        // search for points below relies on the others being in the table.
        var rows = players.Select(player => (Player: player, Rank: RankingService.GetRank(player.PlayerId, table))).Where(row => row.Rank > 0).OrderBy(row => row.Rank);
        // Places count from 0, so the odd ones with a band are the second, fourth and so on.
        // Points lose their fraction when shown as waves.
        TopSurvivorsGrid.Fill(rows.Index(), PlayerLineSummaryPrefab, (PlayerLineSummaryScriptSmall line, (int Place, (PlayerInfo Player, int Rank) Row) entry) => line
            .Set(entry.Row.Player, entry.Row.Rank, entry.Place % 2 == 1)
            .WithWaves((int)table.Find(one => one.PlayerId == entry.Row.Player.PlayerId)!.Points));
        // Read after the fill, as it depends on the rows that were really made; an empty top ten
        // doesn't show the label.
        NoFriendsLabel.Active = TopSurvivorsGrid.Count == 0 && !TopTenButton.Value;
    }

    private void UpdateTimeLeft()
    {
        if (ranking is not { } shown)
        {
            return;
        }

        var left = shown.EndDateTime - ServerManager.Instance.GetServerNow();
        // At exactly zero the text still shows. Once the time is negative, LoadRanking finds the
        // table over as well and requests a refreshed one.
        if (left < TimeSpan.Zero)
        {
            DisplaySurvivalZone();
            return;
        }

        TopText.Text = $"Ends in {UiUtils.DescribeDuration(left)}";
    }

    private sealed record Standing(SurvivalZoneRanking Ranking, List<PlayerInfo> Players);
}
