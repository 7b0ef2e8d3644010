/*
 * Presents one recruit, names his price and hires him. Set stores the hero, fills the labels and
 * shows him at once; StepIn then hides him again and runs Enter, which ends by revealing him.
 * Reveal is the switch between the unknown and the known state, and the alpha of Facts carries
 * that state to ShowCost. Set has to come first, since the price, the rarity and the entrance are
 * read from Hero.
 */
using Vellumbra.Drawing;
using Vellumbra.Text;

namespace Vellumbra.Heroes.Screens;

/// <summary>Who stands at the door, and what it costs to keep him.</summary>
public sealed class RecruitableHeroInfoScript : Component
{
    internal const float FigureScale = 0.6f;
    private const double SecondsPerTalent = 0.22;
    private const float DegreesPerSecond = 14;

    /// <summary>
    /// Gold before the roster counts: HireCost multiplies it by the square of the number of heroes.
    /// With 3 heroes a Gifted one costs 1,000,000 * 9 = 9,000,000, and with none the price is 0. A
    /// talent without an entry here makes HireCost throw.
    /// </summary>
    private static readonly Dictionary<TalentLevel, long> BaseCosts = new()
    {
        [TalentLevel.Poor] = 100_000,
        [TalentLevel.Mediocre] = 250_000,
        [TalentLevel.Talented] = 500_000,
        [TalentLevel.Gifted] = 1_000_000,
        [TalentLevel.Genius] = 2_500_000,
    };

    public Label NameLabel { get; set; }

    public Label JobLabel { get; set; }

    public Label TalentLabel { get; set; }

    public Label BackgroundLabel { get; set; }

    public Button RecruitHeroButton { get; set; }

    public Label RecruitHeroButtonLabel { get; set; }

    public Label HireCostLabel { get; set; }

    public SceneObject AvatarPlaceholder { get; set; }

    /// <summary>The figure and its shadow.</summary>
    public SceneObject Guest { get; set; }

    /// <summary>The light in the door, in the talent's colour.</summary>
    public Sprite Shroud { get; set; }

    /// <summary>All that tells who it is.</summary>
    public Widget Facts { get; set; }

    /// <summary>Stands there until that is known.</summary>
    public SceneObject KnockLabel { get; set; }

    /// <summary>Shine only for rare talents.</summary>
    public Sprite Rays { get; set; }

    public Label RareLabel { get; set; }

    public Particles Sparks { get; set; }

    public JobBasedHeroViewModel Hero { get; private set; }

    /// <summary>Each hero that the player has makes the next one dearer.</summary>
    public long HireCost => BaseCosts[Hero.TalentLevel] * HeroManager.Instance.Heroes.Count * HeroManager.Instance.Heroes.Count;

    /// <summary>
    /// Relies on the order of the talents, as the loop in Enter does.
    /// </summary>
    private bool IsRare => Hero.TalentLevel >= TalentLevel.Gifted;

    public void Set(JobBasedHeroViewModel hero)
    {
        Hero = hero;
        var (job, talent) = (hero.ActiveJob.Job.Name, UiUtils.ColoredName(hero.TalentLevel));
        // Only the hero's own name goes through Markup.Literal, so that it shows as plain text,
        // while the talent keeps its colour.
        NameLabel.Text = $"{Markup.Literal(hero.Name)} the {talent} {hero.HeroBackground} {job}";
        (JobLabel.Text, TalentLabel.Text, BackgroundLabel.Text) = (job, talent, $"{hero.HeroBackground}");
        // Without this, the figures of earlier recruits would stay in the placeholder beside the
        // new one.
        SceneObjectUtils.ClearChildren(AvatarPlaceholder);
        UiUtils.CreateHeroPreview(AvatarPlaceholder, hero, NameLabel, FigureScale);
        Shine(hero.TalentLevel);
        Reveal(true);
    }

    /// <summary>The light climbs from talent to talent and stops at the recruit's own. Then he steps in.</summary>
    public void StepIn() => StartRoutine("entrance", Enter());

    public void Hire()
    {
        // Read once, before HireHero: the price depends on the roster, and growing from 2 to 3
        // heroes would raise the factor from 4 to 9.
        var cost = HireCost;
        if (!RecruitHeroPopupScript.HasRoom())
        {
            return;
        }

        if (!CurrencyManager.Instance.HasEnough(CurrencyType.Gold, cost))
        {
            UiUtils.OfferShop("Gold", "converted from Gems");
        }
        else if (HeroManager.Instance.HireHero(Hero, fromRecruitables: true))
        {
            // Paid only after HireHero has accepted the hero, so a refusal costs nothing.
            CurrencyManager.Instance.SpendCurrency(CurrencyType.Gold, cost);
            SceneObjectUtils.PlaySound(UIUpdater.Instance.Object, "pay");
            RecruitHeroPopupScript.Instance.Welcome(Hero);
            ServerManager.Instance.SyncSaveStateToServerIfDue();
        }
        else
        {
            OkayDialog.Instance.Show($"You already have a hero just like {Markup.Literal(Hero.Name)}.");
        }
    }

    /// <summary>Red while the player can't pay it. Before the recruit is known, it would tell the talent, and nobody hires for an unknown price.</summary>
    public void ShowCost()
    {
        if (Object.Active)
        {
            // The price is worked out even while it is hidden, so Hero must be set whenever this
            // object is active.
            var (isKnown, canPay) = (Facts.Alpha > 0, CurrencyManager.Instance.HasEnoughGold(HireCost));
            UiUtils.ShowPrice(HireCostLabel, isKnown ? UiUtils.AbbreviateNumber(HireCost) : "?", canPay || !isKnown);
            UiUtils.SetGolden(RecruitHeroButton, RecruitHeroButtonLabel, HireCostLabel, canPay || !isKnown);
            // Stays usable when the gold falls short, because Hire then offers the shop.
            RecruitHeroButton.CanUse = isKnown;
        }
    }

    public void ShowMoreDetailsPopup() => HeroStatsPopupScript.Instance.Show(Hero);

    /// <summary>
    /// The remainder is taken in double before the cast, so the angle stays precise however long
    /// the engine runs. One turn takes 360 / 14, about 26 seconds.
    /// </summary>
    protected override void Frame() => Rays.Object.LocalRotation = (float)(Engine.RealTime * DegreesPerSecond % 360);

    private IEnumerator<Wait> Enter()
    {
        Reveal(false);
        // A Talented recruit passes through Poor, Mediocre and Talented, so the last light is his
        // own colour and size.
        for (var talent = TalentLevel.Poor; talent <= Hero.TalentLevel; talent++)
        {
            Shine(talent);
            SceneObjectUtils.PlaySound(UIUpdater.Instance.Object, $"recruit-{(int)talent + 1}");
            // Sets the pace of the climb: three talents take 0.66 seconds, the five in BaseCosts
            // 1.1.
            yield return Wait.RealSeconds(SecondsPerTalent);
        }

        Reveal(true);
        // Must follow Reveal, which sets the guest back to full size; the other way round there
        // would be nothing left to grow.
        Guest.LocalScale = Vector2.Zero;
        Tween.Scale(Guest, Vector2.One, 0.25f).Eased(Ease.OutBack).Real();
        if (IsRare)
        {
            Sparks.Play();
            RareLabel.Object.LocalScale = new(2.5f);
            Tween.Scale(RareLabel.Object, Vector2.One, 0.4f).Eased(Ease.OutBounce).Real();
            SceneObjectUtils.PlaySound(UIUpdater.Instance.Object, Hero.TalentLevel == TalentLevel.Genius ? "genius" : "promote");
        }
    }

    /// <summary>The rarer, the brighter.</summary>
    private void Shine(TalentLevel talent)
    {
        Shroud.Colour = UiUtils.GetColor(talent);
        // A talent of value 4 gives 0.6 + 0.15 * 4 = 1.2.
        Shroud.Object.LocalScale = new Vector2(0.6f + (0.15f * (int)talent));
    }

    private void Reveal(bool isKnown)
    {
        // Comes before ShowCost, which reads this alpha to choose between the price and the
        // question mark.
        Facts.Alpha = isKnown ? 1 : 0;
        ShowCost();
        (Guest.Active, KnockLabel.Active) = (isKnown, !isKnown);
        // Also clears a smaller scale that an unfinished entrance may have left.
        Guest.LocalScale = Vector2.One;
        Rays.Object.Active = RareLabel.Object.Active = isKnown && IsRare;
        (Rays.Colour, RareLabel.Text) = (UiUtils.GetColor(Hero.TalentLevel), $"{Hero.TalentLevel}!");
    }
}
