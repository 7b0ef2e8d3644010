/*
 * Shows either the player's own guild with its members or a list of guilds to join, depending on
 * the id in GuildInfoHolder. Show hides all parts, asks the server, and lets ShowOwnGuild or
 * ListGuilds switch on what it needs. The guild in GuildInfoDisplay is the selected one:
 * JoinGuild, LeaveGuild and ShowButtons read it from there. Joining and leaving change the stored
 * id and then call Show again, which picks the other view.
 */
using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>The player's guild and who belongs to it, or all guilds, for who looks for one.</summary>
public sealed class GuildPopupScript : Popup<GuildPopupScript>
{
    /// <summary>
    /// Kept from the last listing so that Select can fill the table again with another row marked.
    /// </summary>
    private List<GuildInformation> guilds = [];

    public Label TitleText { get; set; }

    public GuildInfoDisplayScript GuildInfoDisplay { get; set; }

    public ScrollView ScrollView { get; set; }

    public Grid GuildTable { get; set; }

    public Template GuildJoinLineItemPrefab { get; set; }

    public Grid GuildMemberList { get; set; }

    public Template LineItemPrefab { get; set; }

    public Table ButtonGrid { get; set; }

    public SceneObject CreateButton { get; set; }

    public Button ApplyButton { get; set; }

    public SceneObject LeaveButton { get; set; }

    public void Show()
    {
        Open();
        // Hidden until the answer arrives, so that parts of the view shown before don't mix with
        // the new one.
        GuildInfoDisplay.Object.Active = GuildTable.Object.Active = GuildMemberList.Object.Active = ButtonGrid.Object.Active = false;
        var server = ServerManager.Instance;
        // The stored id can be blank as well as null: the pattern rules out null, IsInGuild the
        // blank one.
        if (GuildInfoHolder.GetGuildId() is { } id && GuildInfoHolder.IsInGuild)
        {
            TitleText.Text = "Your Guild";
            // Two requests run as one piece of work, since the members can be asked for only once
            // the guild's rank table has given their ids. If there is no such guild, the result is
            // null and no members are fetched.
            Ask(
                () => server.GetGuild(id) is { } guild ? new OwnGuild(guild, server.GetPlayerInfo([.. guild.RankByMemberPlayerId!.Keys])) : null,
                own => ShowOwnGuild(own.Guild, own.Members),
                "Loading...",
                failed: Close);
        }
        else
        {
            TitleText.Text = "Guilds";
            Ask(server.ListGuilds, ListGuilds, "Loading...", failed: Close);
        }
    }

    public void JoinGuild()
    {
        // Taken at the click and handed on, so the guild joined is the one named in the question.
        var guild = GuildInfoDisplay.Guild!;
        YesNoDialog.Instance.Show($"Join {Markup.Literal(guild.GuildName)}?", () => ConfirmJoinGuild(guild));
    }

    public void LeaveGuild() => YesNoDialog.Instance.Show($"Leave {Markup.Literal(GuildInfoDisplay.Guild!.GuildName)}?", ConfirmLeaveGuild);

    public void ShowCreateGuild()
    {
        Close();
        CreateGuildPopupScript.Instance.Show();
    }

    /// <summary>
    /// The first guild is selected at once, and Select fills the table. With no guilds there is
    /// nothing to select, so only the buttons are set, which still lets the player found one.
    /// </summary>
    internal void ListGuilds(List<GuildInformation> all)
    {
        guilds = all;
        ScrollView.ResetPosition();
        GuildTable.Object.Active = ButtonGrid.Object.Active = true;
        if (guilds.Count > 0)
        {
            Select(guilds[0]);
        }
        else
        {
            ShowButtons(canApply: false);
        }
    }

    internal void ShowOwnGuild(GuildInformation guild, List<PlayerInfo> members)
    {
        ShowGuild(guild);
        GuildMemberList.Object.Active = ButtonGrid.Object.Active = true;
        ScrollView.ResetPosition();
        // The rank is looked up by player id, so each member needs an entry in the table. Show
        // meets this by asking for the players that its keys name.
        GuildMemberList.Fill(members, LineItemPrefab, (LineItemSummaryScript row, PlayerInfo member) => row.Set(member.Name)
            .SetAvatar(member)
            .SetSlot1("RANK", $"{guild.RankByMemberPlayerId![member.PlayerId]}")
            .SetSlot3("PWR", UiUtils.AbbreviateNumber(member.Power))
            .SetSlot4("HON", $"{member.CaptainLevel}")
            .SetClickAction(() => PlayerDetailsPopupScript.Instance.Show(member, FormationKey.ELO_5V5_PVP_DEFENCE).WithFriendButton()));
        ShowButtons(canApply: false);
    }

    private void Select(GuildInformation guild)
    {
        ShowGuild(guild);
        // The whole table is filled again to move the selection mark. Each row gets this same
        // method as its click action, after Set has cleared the old one.
        GuildTable.Fill(guilds, GuildJoinLineItemPrefab, (GuildInfoDisplayScript row, GuildInformation one) => row.Set(one).SetClickAction(Select).SetSelected(one == guild));
        // Missing settings don't count as invitation only, and a missing member table doesn't
        // count as full. A guild with exactly MostMembers members can't be applied to.
        ShowButtons(guild.GuildSettings is not { IsInvitationOnly: true } && guild.RankByMemberPlayerId is not { Count: >= GuildInformation.MostMembers });
    }

    private void ShowGuild(GuildInformation guild)
    {
        GuildInfoDisplay.Set(guild);
        GuildInfoDisplay.Object.Active = true;
    }

    private void ShowButtons(bool canApply)
    {
        CreateButton.Active = !GuildInfoHolder.IsInGuild;
        ApplyButton.Object.Active = canApply;
        // Reads the displayed guild, so ShowGuild has to run first. Comparing with a missing
        // minimum gives false and leaves the button usable; if 1000 is asked for, a power of 999
        // disables it and 1000 does not.
        ApplyButton.CanUse = !(GuildInfoDisplay.Guild?.GuildSettings?.MinimumPower > ServerManager.Instance.PlayerInfo.Power);
        LeaveButton.Active = GuildInfoHolder.IsInGuild;
        ButtonGrid.Reposition();
    }

    /// <summary>A guild may ask for a power, and the server knows only the one that it was told last.</summary>
    private void ConfirmJoinGuild(GuildInformation guild)
    {
        var server = ServerManager.Instance;
        // The save starts here and is waited for inside the request, so JoinGuild is sent only
        // after the server has been told the player's present state.
        var telling = server.SyncSaveStateToServer();
        Ask(
            () =>
            {
                telling.Wait();
                return server.JoinGuild(guild.GuildId);
            },
            Enter,
            "Loading...",
            failed: () => TellRefused(guild));
    }

    private void Enter(GuildInformation guild)
    {
        // Stored before Show, which reads the id to choose between the player's guild and the
        // list.
        GuildInfoHolder.SetGuildId(guild.GuildId);
        Show();
    }

    private static void TellRefused(GuildInformation guild)
    {
        var least = guild.GuildSettings?.MinimumPower ?? 0;
        OkayDialog.Instance.Show($"This guild does not take you yet.{(least > 0 ? $"\n\nIt asks for a power of {UiUtils.AbbreviateNumber(least)}." : "")}");
    }

    /// <summary>Who is refused does not belong to it any more.</summary>
    private void ConfirmLeaveGuild() => Ask(ServerManager.Instance.LeaveGuild, _ => Leave(), "Loading...", failed: Leave);

    /// <summary>
    /// Runs whether the server agreed or refused. Clearing the id first makes Show list the guilds.
    /// </summary>
    private void Leave()
    {
        GuildInfoHolder.SetGuildId(null);
        Show();
    }

    private sealed record OwnGuild(GuildInformation Guild, List<PlayerInfo> Members);
}
