/*
 * Shows one guild's flag, name, description, member count and, where there is a label for it, the
 * power it asks for. GuildPopupScript uses it for the rows of its list and for the large display,
 * whose Guild it reads back when the player joins or leaves. Set has to come before
 * SetClickAction, because it clears the action.
 */
using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>A guild's flag and what there is to say of it, in a list or large above one.</summary>
public sealed class GuildInfoDisplayScript : Component
{
    private Action<GuildInformation>? clickAction;

    public GuildInformation? Guild { get; private set; }

    public Sprite GuildFlag { get; set; }

    public Label NameLabel { get; set; }

    public Label DescriptionLabel { get; set; }

    public Label MemberCountLabel { get; set; }

    public Label? PowerNeededLabel { get; set; }

    public SceneObject? SelectedSprite { get; set; }

    public GuildInfoDisplayScript Set(GuildInformation guild)
    {
        (Guild, clickAction) = (guild, null);
        GuildFlag.Picture = PrefabFactory.Instance.GetGuildFlag(guild.GuildFlagSpriteName);
        NameLabel.Text = Markup.Literal(guild.GuildName);
        DescriptionLabel.Text = Markup.Literal(guild.GuildDescription ?? "");
        // A minimum that is missing, zero or negative leaves the text empty, which also wipes what
        // an earlier guild left there.
        PowerNeededLabel?.Text = guild.GuildSettings?.MinimumPower is > 0 and var least ? $"Asks for a power of {UiUtils.AbbreviateNumber(least)}" : "";
        MemberCountLabel.Text = $"{guild.RankByMemberPlayerId?.Count ?? 0}/{GuildInformation.MostMembers}";
        return this;
    }

    public GuildInfoDisplayScript SetClickAction(Action<GuildInformation> action)
    {
        clickAction = action;
        return this;
    }

    public void SetSelected(bool isSelected) => SelectedSprite?.Active = isSelected;

    public void OnClick() => clickAction?.Invoke(Guild!);
}
