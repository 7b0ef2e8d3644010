using Vellumbra.Drawing;
using Vellumbra.Figures;
using Vellumbra.Text;

namespace Vellumbra.Heroes.Screens;

/// <summary>Where flyers bring new heroes to the door, one at a time: the player hires them, or sends them away for a consolation.</summary>
public sealed class RecruitHeroPopupScript : Popup<RecruitHeroPopupScript>
{
    public const int FlyersPerRecruit = 10;

    internal const double WelcomeSeconds = 1.8;

    private static readonly HashSet<TalentLevel> RareTalents = [TalentLevel.Gifted, TalentLevel.Genius];

    private HashSet<TalentLevel> autoFireTalents = [];
    private int drawsUntilSync;

    public ItemNeedScript RefreshItemBox { get; set; }

    public ItemNeedScript PremiumRefreshItemBox { get; set; }

    public ItemNeedScript FriendRefreshItemBox { get; set; }

    public Button SendButton { get; set; }

    public Label SendButtonLabel { get; set; }

    public Button PremiumButton { get; set; }

    public Label PremiumButtonLabel { get; set; }

    /// <summary>What another recruit costs while one is at the door.</summary>
    public Label NextCostLabel { get; set; }

    public ProgressBar SeraphMeter { get; set; }

    public Label SeraphMeterLabel { get; set; }

    /// <summary>Shows while nobody is at the door.</summary>
    public SceneObject SummonView { get; set; }

    public Label ChooseSummonText { get; set; }

    /// <summary>Whom the player has hired just now, in place of that text.</summary>
    public SceneObject Newcomer { get; set; }

    public SceneObject NewcomerPlaceholder { get; set; }

    public Particles WelcomeEffect { get; set; }

    public RecruitableHeroInfoScript RecruitableHeroInfoScript { get; set; }

    public ItemDisplayGridScript FireWorthItemGrid { get; set; }

    public Label AutoFireButtonText { get; set; }

    private static HeroManager Roster => HeroManager.Instance;

    private static JobBasedHeroViewModel? Recruit => Roster.RecruitableHeroes.FirstOrDefault();

    /// <summary>Tells the player when there is no room for another hero.</summary>
    public static bool HasRoom()
    {
        if (Roster.Heroes.Count < GameDefinitions.GetMaxHeroCount())
        {
            return true;
        }

        OkayDialog.Instance.Show("You have too many heroes. Please retire an existing hero and try again.");
        return false;
    }

    public void Show()
    {
        Open();
        Rebuild();
        ShowNextRecruit();
        ShowAutoFireTalents();
    }

    /// <summary>Shows who is at the door, if anybody.</summary>
    public void ShowNextRecruit()
    {
        // Nobody sends away by a double press whom he has not seen yet.
        Engine.Input.Rest();
        SummonView.Active = Recruit == null;
        RecruitableHeroInfoScript.Object.Active = Recruit != null;
        EndWelcome();
        if (Recruit is { } recruit)
        {
            RecruitableHeroInfoScript.Set(recruit);
            FireWorthItemGrid.Set(GameStats.GetRetireWorth(recruit, excludeTalentTokens: false));
            if (autoFireTalents.Contains(recruit.TalentLevel))
            {
                FireRecruit(recruit);
            }
        }
    }

    /// <summary>The hired hero cheers in the door before he joins the others, if nobody waits behind him.</summary>
    public void Welcome(JobBasedHeroViewModel hero)
    {
        ShowNextRecruit();
        StepIn();
        if (Recruit == null)
        {
            StartRoutine(nameof(Welcome), Cheer(hero));
        }
    }

    public void StartRefreshHeroes() => AskForRecruit(premium: false);

    public void StartRefreshHeroesPremium() => AskForRecruit(premium: true);

    /// <summary>Brings a new recruit without asking about the present one.</summary>
    /// <returns>False when the player lacks the flyers.</returns>
    public bool RefreshHeroes(bool payTokens) => Draw(premium: false, payTokens);

    public void FireHero()
    {
        var recruit = Recruit!;
        AskIfRare("This is a recruitable Gifted or Genius hero. Are you sure you want to fire him?", "Firing", () => FireRecruit(recruit));
    }

    /// <summary>Lets the player choose which talents are sent away as soon as they come. Rare ones can't be among them.</summary>
    public void ShowFireThresholdSelect() => EnumSelectDialog.Instance.Show(
        autoFireTalents,
        () =>
        {
            autoFireTalents = EnumSelectDialog.Instance.GetCheckedOptions<TalentLevel>();
            ShowAutoFireTalents();
        },
        RareTalents);

    public void Refer() => UiUtils.GetReferralLink(link => UiUtils.ShareTextOnly($"Join me in #vellumbra and get a Gifted hero! {link}"));

    /// <summary>What the next recruit costs.</summary>
    protected override void Rebuild()
    {
        RefreshItemBox.Set(ItemHelper.RECRUIT_REFRESH_ITEM_ID, FlyersPerRecruit);
        PremiumRefreshItemBox.Set(ItemHelper.PREMIUM_REFRESH_ITEM_ID, 1);
        FriendRefreshItemBox.Set(ItemHelper.FRIEND_REFRESH_ITEM_ID, 1);
        UiUtils.ShowPrice(NextCostLabel, ItemNeedScript.GetText(ItemHelper.RECRUIT_REFRESH_ITEM_ID, FlyersPerRecruit));
        RecruitableHeroInfoScript.ShowCost();
        var canSend = ItemManager.Instance.HasItemStack(ItemHelper.RECRUIT_REFRESH_ITEM_ID, FlyersPerRecruit);
        UiUtils.SetGolden(SendButton, SendButtonLabel, canSend);
        UiUtils.SetGolden(PremiumButton, PremiumButtonLabel, !canSend && ItemManager.Instance.HasItemStack(ItemHelper.PREMIUM_REFRESH_ITEM_ID, 1));
        var (steps, range) = PityMeterDialog.Progress;
        SeraphMeter.Value = (float)steps / range;
        SeraphMeterLabel.Text = $"Level {Roster.GetSeraphMeterLevel()} ({steps}/{range})";
    }

    /// <summary>Who lets a rare talent go is given an emblem that makes one.</summary>
    private static ItemBase ConsolationFor(JobBasedHeroViewModel recruit) =>
        ItemManager.Instance.ItemIndex[recruit.TalentLevel == TalentLevel.Genius ? ItemHelper.BACKGROUND_CHANGE_ITEM_ID : ItemHelper.GIFTED_SKIP_ITEM_ID];

    /// <summary>Asks first when a rare talent is at the door.</summary>
    private static void AskIfRare(string question, string loss, Action letGo)
    {
        if (Recruit is { } recruit && RareTalents.Contains(recruit.TalentLevel))
        {
            YesNoDialog.Instance.Show($"{question} ({loss} will also grant you a {ConsolationFor(recruit).Name})", letGo);
        }
        else
        {
            letGo();
        }
    }

    private void AskForRecruit(bool premium)
    {
        if (HasRoom())
        {
            AskIfRare("There is a recruitable Gifted or Genius hero. Are you sure you want to refresh?", "Skipping", () => Draw(premium));
        }
    }

    private bool Draw(bool premium, bool payTokens = true)
    {
        var (flyer, price) = premium ? (ItemHelper.PREMIUM_REFRESH_ITEM_ID, 1) : (ItemHelper.RECRUIT_REFRESH_ITEM_ID, FlyersPerRecruit);
        if (payTokens && !ItemManager.Instance.TrySpend(flyer, price))
        {
            UiUtils.OfferShop(premium ? "Golden Flyers" : "Recruit Flyers");
            return false;
        }

        var skipped = Recruit;
        List<JobBasedHeroViewModel> waiting = [.. Roster.RecruitableHeroes.Skip(1)];
        Roster.SetRecruitableHeroes([.. Roster.RefreshRecruitableHeroes(premium), .. waiting]);
        ShowNextRecruit();
        Rebuild();
        if (skipped != null && RareTalents.Contains(skipped.TalentLevel))
        {
            var title = $"{skipped.TalentLevel} Skipped";
            LootRewardPopup.Give([ItemHelper.CreateItemStack(ConsolationFor(skipped).Id, 1)], title, title, StepIn);
        }
        else
        {
            StepIn();
        }

        CountForSync();
        return true;
    }

    /// <summary>Now and then the server gets to know the luck that the player has had.</summary>
    private void CountForSync()
    {
        if (drawsUntilSync == 0)
        {
            drawsUntilSync = Chance.Show.Range(25, 100);
        }

        if (--drawsUntilSync == 0)
        {
            ServerManager.Instance.SyncSaveStateToServer();
        }
    }

    private void StepIn()
    {
        if (RecruitableHeroInfoScript.Object.IsActive)
        {
            RecruitableHeroInfoScript.StepIn();
        }
    }

    private IEnumerator<Wait> Cheer(JobBasedHeroViewModel hero)
    {
        (Newcomer.Active, ChooseSummonText.Object.Active) = (true, false);
        SceneObjectUtils.ClearChildren(NewcomerPlaceholder);
        UiUtils.CreateHeroPreview(NewcomerPlaceholder, hero, ChooseSummonText, RecruitableHeroInfoScript.FigureScale).GetBelow<Figure>()!.Play("Cheer");
        WelcomeEffect.Play();
        UIUpdater.Instance.PlayOneOf(SFXCollection.Instance.PromoteClips);
        yield return Wait.RealSeconds(WelcomeSeconds);
        EndWelcome();
    }

    private void EndWelcome()
    {
        StopRoutine(nameof(Welcome));
        (Newcomer.Active, ChooseSummonText.Object.Active) = (false, true);
    }

    private void FireRecruit(JobBasedHeroViewModel recruit)
    {
        var worth = GameStats.GetRetireWorth(recruit, excludeTalentTokens: false);
        Roster.SetRecruitableHeroes(Roster.RecruitableHeroes.FindAll(other => other != recruit));
        ItemManager.Instance.AddItemStacks(worth, notify: true);
        TransientNotifcationPopup.Instance.ShowLatest($"{Markup.Literal(recruit.Name)} fired. Bonus item(s) have been added to your bag!");
        ShowNextRecruit();
        StepIn();
        MarkChanged();
    }

    private void ShowAutoFireTalents() =>
        AutoFireButtonText.Text = autoFireTalents.Count == 0 ? "None" : string.Join(", ", autoFireTalents.Order().Select(UiUtils.ColoredName));
}
