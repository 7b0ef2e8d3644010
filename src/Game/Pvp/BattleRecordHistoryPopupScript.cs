/*
 * Lists the attacks on one player in one ranking table. Show empties the popup and asks the server
 * for the records, then for the players behind them; LoadHistory pairs the two and draws a row for
 * each pair.
 */
namespace Vellumbra.Pvp;

/// <summary>Who has attacked the player's defence in a ranked league, the latest first.</summary>
public sealed class BattleRecordHistoryPopupScript : Popup<BattleRecordHistoryPopupScript>
{
    public ScrollView ScrollView { get; set; }

    public Grid Grid { get; set; }

    public Label EmptyLabel { get; set; }

    public Template LineItemPrefab { get; set; }

    public void Show(string rankingTableId, string playerId)
    {
        Open();
        Grid.Clear();
        ScrollView.ResetPosition();
        EmptyLabel.Object.Active = false;
        var server = ServerManager.Instance;
        AskToShow(
            () =>
            {
                var records = server.GetBattleRecords(rankingTableId, playerId) ?? [];
                // Distinct asks for each attacker once: five attacks by two players need two ids,
                // and the join in LoadHistory still gives five rows.
                return (Records: records, Attackers: server.GetPlayerInfo([.. records.Select(record => record.AttackingPlayerId).Distinct()]));
            },
            answer => LoadHistory(answer.Records, answer.Attackers),
            "Loading...");
    }

    internal void LoadHistory(List<BattleRecord> records, List<PlayerInfo> attackers)
    {
        // Join keeps the order of the sorted records, and leaves out a record whose attacker the
        // server didn't return.
        var attacks = records.OrderByDescending(record => record.CreationTime)
            .Join(attackers, record => record.AttackingPlayerId, attacker => attacker.PlayerId, (record, attacker) => (record, attacker));
        Grid.Fill(attacks, LineItemPrefab, (BattleHistorySummaryScript row, (BattleRecord Record, PlayerInfo Attacker) one) => row.Set(one.Record, one.Attacker));
        // Goes by the rows, not the records, so it also appears when no attacker is known.
        EmptyLabel.Object.Active = Grid.Count == 0;
    }
}
