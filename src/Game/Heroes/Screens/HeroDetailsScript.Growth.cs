/*
 * Handles the three ways a hero grows and the prices shown for them. The public handlers lead to
 * LevelUp, LevelUpJob and ReincarnateConfirmed, which take the payment and pass the change to
 * Grow. Grow compares the stats before and after, shows the gains, starts Celebrate and notifies
 * HeroManager. ShowLevelUpPrices and ShowBreakthrough change nothing on the hero; they bring
 * buttons and labels in line with it. The handlers work on Hero, which must be set before they
 * run.
 */
using Vellumbra.Drawing;
using Vellumbra.Figures;

namespace Vellumbra.Heroes.Screens;

/// <summary>Levels for gold, ranks for certificates, and breakthroughs for scrolls.</summary>
public sealed partial class HeroDetailsScript
{
    /// <summary>So many levels at once, if there is gold for them.</summary>
    private const int ManyLevels = 10;

    /// <summary>
    /// Multiplied by the number of the breakthrough: the first brings 10 books, the third 30.
    /// </summary>
    private const int BooksPerBreakthrough = 10;

    public Button CharLevelUpButton { get; set; }

    public Label LevelUpCharButtonCostLabel { get; set; }

    public Button LevelUpButton10 { get; set; }

    public Label LevelUpCharButtonLabel10 { get; set; }

    public Label LevelUpCharButtonCostLabel10 { get; set; }

    public Button BreakthroughButton { get; set; }

    public Label BreakthroughButtonLabel { get; set; }

    public Label BreakthroughItemCost { get; set; }

    public Label ReincCountLabel { get; set; }

    public Label ReincNextLabel { get; set; }

    public Label ReincStatsLabel { get; set; }

    public ItemNeedScript ReincCost { get; set; }

    public ItemDisplayBoxScript ReincReward { get; set; }

    public Label ReincRewardLabel { get; set; }

    public Button HeroDoReincarnateButton { get; set; }

    public Label HeroDoReincarnateButtonLabel { get; set; }

    /// <summary>Shows while another breakthrough is possible.</summary>
    public SceneObject ReinHideOnMaxed { get; set; }

    // What a change has brought lies over the numbers for a while.
    public StatBoxScript HealthGain { get; set; }

    public StatBoxScript DamageGain { get; set; }

    public StatBoxScript ArmorGain { get; set; }

    public StatBoxScript DpsGain { get; set; }

    public Particles LevelUpEffect { get; set; }

    public SceneObject StandingHero { get; set; }

    public void LevelUpChar() => LevelUp(1);

    /// <summary>
    /// The count is worked out anew at the press, with ten as the limit, so it can be lower than
    /// ten; LevelUp ignores zero.
    /// </summary>
    public void LevelUpChar10() => LevelUp(GameDefinitions.GetAffordableHeroLevelUps(Hero!.Level, Hero.MaxLevel, ManyLevels, Hero.ReincarnationCount).Levels);

    public void ShowHeroPromotePopup() => PromoteHeroPopupScript.Instance.Show(Hero!).WithOption("Promote", _ => PromptLevelUpJob());

    public void PromptLevelUpJob()
    {
        if (!Hero!.IsAtHighestRank)
        {
            YesNoDialog.Instance.Show($"Promote {Hero.Name} to rank {Hero.ActiveJob.JobLevel + 1}?", LevelUpJob);
        }
    }

    /// <summary>
    /// The first check that fails decides the message: cap, then level, then scrolls. A hero at the
    /// cap is therefore not sent to the shop. Nothing is spent until the player agrees and
    /// ReincarnateConfirmed runs.
    /// </summary>
    public void Reincarnate()
    {
        var hero = Hero!;
        if (hero.ReincarnationCount >= GameStats.Configuration.HeroMaxReincarantionCount)
        {
            OkayDialog.Instance.Show("Breakthrough cap reached.");
        }
        else if (hero.Level < hero.MaxLevel)
        {
            OkayDialog.Instance.Show($"{hero.Name} must have a character level of {hero.MaxLevel} before they can be reincarnated.");
        }
        else if (!CanPayBreakthrough(hero))
        {
            UiUtils.OfferShop("Scrolls");
        }
        else
        {
            YesNoDialog.Instance.Show(
                $"Breakthrough {hero.Name}?\n\nIncreases hero base stats by 25% and allows them to progress another 50 character levels.", ReincarnateConfirmed);
        }
    }

    private void LevelUp(int levels)
    {
        var hero = Hero!;
        var gold = GameDefinitions.GetHeroMultiLevelUpCost(hero.Level, levels, hero.ReincarnationCount);
        // TrySpend stands last because it takes the gold, and a refused count must cost nothing.
        // At level 45 with a maximum of 50, five levels can pass, while ten are refused without a
        // message.
        if (levels > 0 && hero.Level + levels <= hero.MaxLevel && CurrencyManager.Instance.TrySpend(CurrencyType.Gold, gold))
        {
            Grow(() => hero.AddLevels(levels), SFXCollection.Instance.LevelUpClips);
        }
    }

    private void LevelUpJob()
    {
        var (hero, job) = (Hero!, Hero!.ActiveJob);
        // The rank before the promotion sets the cost and both requirements below.
        var cost = ItemHelper.GetPromotionCost(job.JobLevel);
        // Only looks, so that a hero who fails a later requirement keeps the certificates;
        // TrySpend in the last branch takes them.
        if (!ItemManager.Instance.HasItemStack(ItemHelper.CERTIFICATE_ITEM_ID, cost))
        {
            UiUtils.OfferShop("Certificates");
        }
        else if (hero.ReincarnationCount < ItemHelper.GetPromotionReincarnationsRequired(job.JobLevel))
        {
            OkayDialog.Instance.Show($"Breakthrough requirement not met\n\n{hero.Name} can break through at level {hero.MaxLevel}.");
        }
        else if (job.AllocatedSkillPoints < ItemHelper.GetPromotionSkillPointsRequired(job.JobLevel))
        {
            OkayDialog.Instance.Show($"Skill point allocation requirement not met\n\nSpend more skill books on {hero.Name}'s masteries.");
        }
        else if (ItemManager.Instance.TrySpend(ItemHelper.CERTIFICATE_ITEM_ID, cost))
        {
            PromoteHeroPopupScript.Instance.Close();
            Grow(hero.LevelUpJob, SFXCollection.Instance.PromoteClips);
            TransientNotifcationPopup.Instance.Show($"{hero.Name} has been promoted to rank {hero.ActiveJob.JobLevel}!");
        }
    }

    private void ReincarnateConfirmed()
    {
        var hero = Hero!;
        // Counted before Grow runs hero.Reincarnate, so that the books match the number that
        // ShowBreakthrough displays with the same formula. Change both together.
        var books = BooksPerBreakthrough * (hero.ReincarnationCount + 1);
        if (ItemManager.Instance.TrySpend(ItemHelper.SCROLL_ITEM_ID, GameDefinitions.GetReincarnationCost(hero)))
        {
            ItemManager.Instance.AddItem(ItemHelper.SKILL_BOOK_ITEM_ID, books);
            Grow(hero.Reincarnate, SFXCollection.Instance.ReincarnateClips);
            TransientNotifcationPopup.Instance.Show($"{hero.Name} has broken through! {books} Skill Books have been added to your bag.");
        }
    }

    /// <summary>Changes the hero, and lets the player see and hear it.</summary>
    private void Grow(Action change, IReadOnlyList<string> clips)
    {
        var hero = Hero!;
        // The old figures have to be taken before the change runs, or there would be nothing to
        // compare with. GetProtection reads hero.Armor at each call, so it gives the old value
        // here and the new one further down.
        var (health, damage, protection, perSecond) = (hero.Health, hero.Damage, GetProtection(), hero.DamagePerSecond);
        change();
        hero.Refresh();
        ShowGain(HealthGain, UiUtils.FormatStatChange(hero.Health, health, changeOnly: true));
        ShowGain(DamageGain, UiUtils.FormatStatChange(hero.Damage, damage, changeOnly: true));
        ShowGain(ArmorGain, UiUtils.FormatStatChange(GetProtection(), protection, part => $"{part:P2}", changeOnly: true));
        ShowGain(DpsGain, UiUtils.FormatStatChange(hero.DamagePerSecond, perSecond, changeOnly: true));
        StartRoutine(nameof(Celebrate), Celebrate());
        UIUpdater.Instance.PlayOneOf(clips);
        HeroManager.Instance.NotifyHeroesChanged();

        // In the unit of the figure that it lies over.
        double GetProtection() => SkillMath.GetArmorReduction(null, hero.Armor);
    }

    /// <summary>
    /// Plays the effects, leaves the gains up for five seconds of real time, and then clears them.
    /// </summary>
    private IEnumerator<Wait> Celebrate()
    {
        LevelUpEffect.Play();
        // A punch still running from an earlier change could leave the hero at an odd size, so it
        // is stopped and the scale reset before the new one starts.
        Engine.Tweens.StopAll(StandingHero);
        StandingHero.LocalScale = Vector2.One;
        Tween.Punch(StandingHero, new(0.06f), 0.4f, 3);
        (StandingHero.GetBelow<Figure>() ?? ReincarnationPanel.Object.GetBelow<Figure>())?.Play("Cheer");
        yield return Wait.RealSeconds(5);
        ClearStatUpgrade();
    }

    private static void ShowGain(StatBoxScript box, string gain)
    {
        box.Object.Active = gain != "";
        box.NumberLabel.Text = gain;
    }

    private void ClearStatUpgrade()
    {
        // Stops the countdown too, so that an earlier one can't hide boxes that a later change
        // fills. Celebrate also comes through here at its own end.
        StopRoutine(nameof(Celebrate));
        foreach (var box in (ReadOnlySpan<StatBoxScript>)[HealthGain, DamageGain, ArmorGain, DpsGain])
        {
            box.Object.Active = false;
        }
    }

    /// <summary>At its highest level the hero can only break through.</summary>
    private void ShowLevelUpPrices()
    {
        var hero = Hero!;
        var isAtCap = hero.Level >= hero.MaxLevel;
        var next = GameDefinitions.GetHeroMultiLevelUpCost(hero.Level, 1, hero.ReincarnationCount);
        CharLevelUpButton.Object.Active = !isAtCap;
        CharLevelUpButton.CanUse = CurrencyManager.Instance.HasEnoughGold(next);
        UiUtils.ShowPrice(LevelUpCharButtonCostLabel, UiUtils.AbbreviateNumber(next), CharLevelUpButton.CanUse);

        // Ten is only the upper limit: with gold for six levels the button reads Level Up x6. A
        // count of one would just repeat the single button, so this one needs at least two.
        var (levels, gold) = GameDefinitions.GetAffordableHeroLevelUps(hero.Level, hero.MaxLevel, ManyLevels, hero.ReincarnationCount);
        LevelUpButton10.Object.Active = levels >= 2;
        // The single button is 660 wide when it stands alone and 340 when the other one shows
        // beside it.
        Widen(CharLevelUpButton, levels >= 2 ? 340 : 660);
        LevelUpCharButtonLabel10.Text = $"Level Up x{levels}";
        UiUtils.ShowPrice(LevelUpCharButtonCostLabel10, UiUtils.AbbreviateNumber(gold));

        BreakthroughButton.Object.Active = hero.CanBreakThrough;
        // Whether the button shows depends on the hero, its golden look on the scrolls, so it
        // stays visible when they are short.
        UiUtils.SetGolden(BreakthroughButton, BreakthroughButtonLabel, BreakthroughItemCost, CanPayBreakthrough(hero));
        UiUtils.ShowPrice(BreakthroughItemCost, ItemNeedScript.GetText(ItemHelper.SCROLL_ITEM_ID, GameDefinitions.GetReincarnationCost(hero)));
    }

    private static bool CanPayBreakthrough(JobBasedHeroViewModel hero) =>
        ItemManager.Instance.HasItemStack(ItemHelper.SCROLL_ITEM_ID, GameDefinitions.GetReincarnationCost(hero));

    /// <summary>To the left, so that the button stays under the pointer.</summary>
    private static void Widen(Button button, float width)
    {
        // With the position at the button's centre, moving it by half the change in width keeps
        // the right edge in place: from 660 to 340, x grows by 160, and the way back takes 160
        // off. An unchanged width moves nothing, so repeated redraws don't drift.
        button.Object.LocalPosition += new Vector2((button.Size.X - width) / 2, 0);
        button.Size = button.Size with { X = width };
    }

    private void ShowBreakthrough()
    {
        var hero = Hero!;
        var bonus = GameStats.Configuration.HeroReincStatMultiplier;
        var canGoOn = hero.ReincarnationCount < GameStats.Configuration.HeroMaxReincarantionCount;
        ReinHideOnMaxed.Active = canGoOn;
        // The total is the bonus times the count, without compounding: a bonus of 0.25 and three
        // breakthroughs would read +75%.
        ReincCountLabel.Text = $"Breakthroughs: {hero.ReincarnationCount}\n{UiUtils.GreenText($"+{bonus * hero.ReincarnationCount:P0} Base Damage, Armor and Health")}";
        ReincNextLabel.Text = canGoOn ? $"Next breakthrough at level {hero.MaxLevel}" : "No further breakthrough";
        ReincStatsLabel.Text = canGoOn
            ? string.Join('\n', new[] { "Health", "Damage", "Armor" }.Select(stat => $"Base {stat}: {UiUtils.GreenText($"+{bonus:P0}")}"))
            : $"{hero.Name} has reached the max breakthrough cap.";
        ReincCost.Set(ItemHelper.SCROLL_ITEM_ID, GameDefinitions.GetReincarnationCost(hero));
        UiUtils.SetGolden(HeroDoReincarnateButton, HeroDoReincarnateButtonLabel, hero.CanBreakThrough && CanPayBreakthrough(hero));
        ReincReward.Set(ItemHelper.CreateOwnedItem(ItemHelper.SKILL_BOOK_ITEM_ID));
        ReincRewardLabel.Text = $"{BooksPerBreakthrough * (hero.ReincarnationCount + 1)}";
    }
}
