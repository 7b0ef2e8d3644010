/*
 * Lets the player choose a name and a flag for a new guild and asks the server to found it. Show
 * starts with a random name and the first flag; the name dialog and the two flag buttons change
 * guildName and flagIndex, and Refresh redraws both after each change. CreateGuild sends the pair
 * and, once the server has made the guild, stores its id for the player.
 */
using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>Founds a guild: it needs a name and a flag.</summary>
public sealed class CreateGuildPopupScript : Popup<CreateGuildPopupScript>
{
    private string guildName = "";
    /// <summary>
    /// Index into Flags. TurnTo wraps it, so it stays between 0 and Flags.Count - 1.
    /// </summary>
    private int flagIndex;

    public Label NameLabel { get; set; }

    public Sprite GuildFlag { get; set; }

    public Sprite PrevFlagSprite { get; set; }

    public Sprite NextFlagSprite { get; set; }

    private static IReadOnlyList<Picture> Flags => PrefabFactory.Instance.TempGuildFlags;

    public void Show()
    {
        (guildName, flagIndex) = (NameHelper.GetRandomName(), 0);
        Refresh();
        Open();
    }

    public void ChangeName() => InputDialogScript.Instance.Show(guildName, SetName).SetTitle("Guild Name").SetMinLength(3).ShowCancelButton();

    public void NextFlag() => TurnTo(flagIndex + 1);

    public void PrevFlag() => TurnTo(flagIndex - 1);

    public void CreateGuild()
    {
        // Both are read before the request starts, so it sends what was chosen at the click. The
        // flag goes out as the bare file name of its picture, without a folder.
        var (name, flag) = (guildName, Path.GetFileName(Flags[flagIndex].Name));
        Ask(
            () => ServerManager.Instance.CreateGuild(ServerManager.GetPlayerId(), name, flag),
            guild =>
            {
                GuildInfoHolder.SetGuildId(guild.GuildId);
                Close();
                TransientNotifcationPopup.Instance.Show($"The guild {Markup.Literal(guild.GuildName)} has been created!");
            },
            "Loading...",
            failed: () => OkayDialog.Instance.Show("This name can't be used, or another guild has it. Choose another one with 3 to 24 letters or digits."));
    }

    /// <summary>
    /// Adding Flags.Count first keeps -1 from leaving a negative remainder: with 5 flags, -1
    /// becomes 4 and 5 becomes 0.
    /// </summary>
    private static int Wrap(int index) => (index + Flags.Count) % Flags.Count;

    private void SetName(string name)
    {
        guildName = name;
        Refresh();
    }

    private void TurnTo(int index)
    {
        flagIndex = Wrap(index);
        Refresh();
    }

    private void Refresh()
    {
        NameLabel.Text = Markup.Literal(guildName);
        (PrevFlagSprite.Picture, GuildFlag.Picture, NextFlagSprite.Picture) = (Flags[Wrap(flagIndex - 1)], Flags[flagIndex], Flags[Wrap(flagIndex + 1)]);
    }
}
