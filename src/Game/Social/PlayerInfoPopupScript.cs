/*
 * Fills the player's own profile, lets him page through the VIP levels and sells him a new name.
 * Show draws the header, calls Rebuild for the figures that change with play, and starts the VIP
 * text at the current level. PrevVipLevelDescription and NextVipLevelDescription move
 * describedVipLevel, which Rebuild leaves alone, so a redraw doesn't turn the page back. A rename
 * passes through PromptRenamePlayer, PromptNewName, ConfirmRename and Rename, and gems are spent
 * only in the last of these.
 */
using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>The player himself: his honour, what he has done, and what his VIP level brings.</summary>
public sealed class PlayerInfoPopupScript : Popup<PlayerInfoPopupScript>
{
    /// <summary>
    /// The question in PromptRenamePlayer has this price written out as text, so the two must be
    /// changed together.
    /// </summary>
    private const double GemsForNewName = 500;

    /// <summary>The level whose perks are told.</summary>
    private int describedVipLevel;

    public Label TitleBarLabel { get; set; }

    public Widget AvatarPlaceholder { get; set; }

    public Label HonourLevelLabel { get; set; }

    public ProgressBar HonourLevelProgressBar { get; set; }

    public Label HonourLevelProgressLabel { get; set; }

    public SceneObject StatsContainer { get; set; }

    public Grid StatsTextGrid { get; set; }

    public Template KeyValueTextLinePrefab { get; set; }

    public SceneObject VipContainer { get; set; }

    public Label VipLevelLabel { get; set; }

    public ProgressBar VipLevelProgressBar { get; set; }

    public Label VipLevelProgressLabel { get; set; }

    public Label AdsWatchedLabel { get; set; }

    public Label DaysPlayedLabel { get; set; }

    public Label ExtraVipPointsLabel { get; set; }

    public Label VipLevelDescriptionLabel { get; set; }

    public Button PrevButton { get; set; }

    public Button NextButton { get; set; }

    public Label StatToggleButtonLabel { get; set; }

    private static PlayerInfo Player => ServerManager.Instance.PlayerInfo;

    public void Show()
    {
        TitleBarLabel.Text = Markup.Literal(Player.Name);
        // The popup is used again and again; without this, each Show would add another preview to
        // the earlier ones.
        SceneObjectUtils.ClearChildren(AvatarPlaceholder.Object);
        UiUtils.CreateHeroPreview(AvatarPlaceholder, HeroManager.Instance.GetAvatarHero());
        Rebuild();
        DescribeVipLevel(GameDefinitions.GetVipLevel());
        Open();
    }

    /// <summary>
    /// Swaps the two states, so it works as a toggle only while exactly one panel is active. The
    /// button names the panel that the next tap brings, not the one in view.
    /// </summary>
    public void ToggleStatsVip()
    {
        (StatsContainer.Active, VipContainer.Active) = (VipContainer.Active, StatsContainer.Active);
        StatToggleButtonLabel.Text = VipContainer.Active ? "Stats" : "VIP";
    }

    public void PrevVipLevelDescription() => DescribeVipLevel(describedVipLevel - 1);

    public void NextVipLevelDescription() => DescribeVipLevel(describedVipLevel + 1);

    public void PromptRenamePlayer() =>
        YesNoDialog.Instance.Show("Are you sure you want to change your player name? This action will cost 500 gems.", PromptNewName);

    protected override void Rebuild()
    {
        var nextLevel = LevelCurves.GetCaptainExperienceForLevel(Player.CaptainLevel, 1);
        HonourLevelLabel.Text = $"Honour Level {Player.CaptainLevel}";
        HonourLevelProgressLabel.Text = $"{UiUtils.AbbreviateNumber(Player.CaptainExp)}/{UiUtils.AbbreviateNumber(nextLevel)}";
        HonourLevelProgressBar.Value = LevelCurves.GetCaptainProgress(Player);
        PopulateStatsGrid();
        PopulateVipPanel();
    }

    /// <summary>
    /// Perks formatted with P0 are stored as fractions, so 0.25 reads as 25 percent; the others are
    /// plain amounts shown as they are. A perk without an arm gives null, which counts as empty
    /// text when the caller joins it.
    /// </summary>
    private static string? Describe(VipPerk perk, double value) => perk switch
    {
        VipPerk.DailyItems => $"Increase stack size of items in the Daily Shop by {UiUtils.GreenText($"{value:P0}")}.",
        VipPerk.ItemBagSpace => $"Item bag limit increased by {UiUtils.GreenText($"{value}")}.",
        VipPerk.DailyDungeonTokens => $"{UiUtils.GreenText($"+{value}")} extra free dungeon(s) per day.",
        VipPerk.HeroRetireItemReturn => $"{UiUtils.GreenText($"+{value:P0}")} more items when a hero is retired.",
        VipPerk.OfflineExp => $"{UiUtils.GreenText($"+{value:P0}")} offline experience.",
        VipPerk.OfflineGold => $"{UiUtils.GreenText($"+{value:P0}")} offline gold.",
        VipPerk.AutoChestPickupChance => $"{UiUtils.GreenText($"{value:P0}")} chance a loot chest will be auto collected at the end of a stage.",
        VipPerk.MaxHeroCap => $"Maximum number of total heroes increased by {UiUtils.GreenText($"{value}")}.",
        VipPerk.PotionDuration => $"Potion duration increased by {UiUtils.GreenText($"{value}")}.",
        VipPerk.ExtraWorkshopSlot => $"+{UiUtils.GreenText($"{value}")} extra workshop.",
        _ => null,
    };

    /// <summary>
    /// Index counts from 0, so the flag is true for rows 0, 2, 4 and so on, and alternates from
    /// line to line.
    /// </summary>
    private void PopulateStatsGrid() => StatsTextGrid.Fill(
        GameStats.AllTimeStatistics.ToMap().Index(), KeyValueTextLinePrefab, (KeyValueTextLineScript line, (int Index, KeyValuePair<PlayerStatistic, double> Item) one) =>
            line.Set($"{one.Item.Key}", UiUtils.AbbreviateNumber(one.Item.Value), one.Index % 2 == 0));

    private void PopulateVipPanel()
    {
        var points = GameDefinitions.GetVipPoints();
        var level = GameDefinitions.GetVipLevel();
        var next = GameDefinitions.GetVipExperienceForLevel(level + 1);
        AdsWatchedLabel.Text = $"{UiUtils.AbbreviateNumber(points.Ads)} pts";
        DaysPlayedLabel.Text = $"{UiUtils.AbbreviateNumber(points.Days)} pts";
        ExtraVipPointsLabel.Text = $"{UiUtils.AbbreviateNumber(points.Extra, 0)} pts";
        VipLevelLabel.Text = $"VIP Level {level}";
        VipLevelProgressLabel.Text = $"{UiUtils.AbbreviateNumber(points.Total)}/{UiUtils.AbbreviateNumber(next)}";
        // The bar counts from zero points, not from the start of the current level, to match the
        // label: 300 of 1200 points fill a quarter.
        VipLevelProgressBar.Value = (float)(points.Total / next);
    }

    /// <summary>Or the nearest that there is.</summary>
    private void DescribeVipLevel(int level)
    {
        var (first, last) = (GameDefinitions.GetMinVipLevel(), GameDefinitions.GetMaxVipLevel());
        // Paging past an end stays there: if the last level is 10, asking for 11 describes 10
        // again and disables NextButton.
        describedVipLevel = Math.Clamp(level, first, last);
        (PrevButton.CanUse, NextButton.CanUse) = (describedVipLevel > first, describedVipLevel < last);
        List<string> lines = [UiUtils.YellowText($"VIP Level {describedVipLevel}"), ""];
        foreach (var perk in Enum.GetValues<VipPerk>())
        {
            // The level below decides the mark: 0 then 5 is NEW, 5 then 10 is UP, and 10 then 10
            // has none. Perks worth 0 at the described level are left out.
            var (value, before) = (GameStats.GetVipPerkValue(perk, describedVipLevel), GameStats.GetVipPerkValue(perk, describedVipLevel - 1));
            if (value > 0)
            {
                lines.Add(Describe(perk, value) + UiUtils.YellowText(before == 0 ? " NEW!" : before < value ? " UP!" : ""));
            }
        }

        VipLevelDescriptionLabel.Text = string.Join('\n', lines);
    }

    private void PromptNewName()
    {
        // Only a check, so that nobody types a name he can't pay for. Nothing is reserved, and
        // cancelling a later dialog costs nothing.
        if (CurrencyManager.Instance.HasEnough(CurrencyType.Crystal, GemsForNewName))
        {
            InputDialogScript.Instance.Show(Player.Name, ConfirmRename).SetTitle("Rename Player").SetValidator(ServerManager.Instance.ValidatePlayerName, asksServer: true).ShowCancelButton();
        }
        else
        {
            OkayDialog.Instance.Show("You do not have enough gems.");
        }
    }

    /// <summary>
    /// Upper case is for the question only; Rename gets the name as it was entered.
    /// </summary>
    private void ConfirmRename(string name) => YesNoDialog.Instance.Show($"Confirm rename to {name.ToUpperInvariant()}?", () => Rename(name));

    private void Rename(string name)
    {
        // The balance may have changed since PromptNewName looked, so the payment itself decides:
        // if it fails, the name stays.
        if (CurrencyManager.Instance.TrySpend(CurrencyType.Crystal, GemsForNewName))
        {
            ServerManager.Instance.RenamePlayer(name);
            TitleBarLabel.Text = Player.Name;
            TransientNotifcationPopup.Instance.Show("Player rename complete.");
        }
    }
}
