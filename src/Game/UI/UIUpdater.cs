using Vellumbra.Text;

namespace Vellumbra.UI;

/// <summary>The bars around the battle: currencies, power, portraits, wave and tabs. Managers push most of their values in.</summary>
public partial class UIUpdater : Single<UIUpdater>
{
    private const int FormationSize = 9;

    /// <summary>The battlefield shows lower while a page covers its upper part.</summary>
    private const float CoveredViewOffset = -10;

    private const float CountSeconds = 0.4f;

    private double gold;
    private double gems;

    public Label WaveCountObject { get; set; }

    public Label TimeLimitLabel { get; set; }

    /// <summary>Makes room in a battle.</summary>
    public SceneObject TopBar { get; set; }

    public Label GoldAvailableLabel { get; set; }

    public Label CrystalAvailableLabel { get; set; }

    public Label PvpTicketsAvailableLabel { get; set; }

    public Label PlayerNameLabel { get; set; }

    public Label PlayerPowerLabel { get; set; }

    public CaptainLevelLockScript WorkshopLock { get; set; }

    /// <summary>The hero who stands for the player looks out here.</summary>
    public Area CaptainFace { get; set; }

    /// <summary>Holds the pages, and shows only while one of them is open.</summary>
    public SceneObject TabsContainer { get; set; }

    public SceneObject SideButtons { get; set; }

    /// <summary>Lie where pages have their heads.</summary>
    public SceneObject TimedOffers { get; set; }

    public Button SpeedUpButton { get; set; }

    public Label SpeedUpLabel { get; set; }

    /// <summary>Does the view follow the heroes?</summary>
    public Toggle? FollowCameraToggle { get; set; }

    public Label LevelStartLabel { get; set; }

    public Label LevelDescriptionLabel { get; set; }

    public ClipPanel HeroPortraitsPanel { get; set; }

    public Grid HeroPortraitsGrid { get; set; }

    public ClipPanel BossPortraitsPanel { get; set; }

    public Grid BossPortraitsGrid { get; set; }

    public Template HeroPortaitPrefab { get; set; }

    public Template EmptyPortraitPrefab { get; set; }

    public Template BossPortraitPrefab { get; set; }

    public Toggle MapButton { get; set; }

    public SceneObject MenuPanelLoadingIndicator { get; set; }

    public SceneObject SurrenderBattleButton { get; set; }

    /// <summary>The shop switches it on when it has something new.</summary>
    public SceneObject ShopButtonIndicator { get; set; }

    /// <summary>The player's gold can make somebody who fights stronger.</summary>
    public SceneObject GrowthIndicator { get; set; }

    /// <summary>A level of research waits to be taken.</summary>
    public SceneObject ResearchReadyIndicator { get; set; }

    /// <summary>How full the vault is.</summary>
    public Label OfflineLootIndicatorLabel { get; set; }

    /// <summary>Today's login bonus waits.</summary>
    public SceneObject LoginBonusAvailableIndicator { get; set; }

    /// <summary>Achievements whose rewards wait.</summary>
    public Label PendingAchievementLabel { get; set; }

    /// <summary>Letters that the player has not read.</summary>
    public Label NewMessageIndicatorLabel { get; set; }

    /// <summary>Lines in the chat that the player has not seen.</summary>
    public Label NewChatIndicatorLabel { get; set; }

    public SceneObject ChatButton { get; set; }

    private SceneObject? QuorrelStruggleOverlay => Engine.Canvas.Screen("QuorrelStruggleOverlay");

    private SceneObject? WorldSelectionPanel => Engine.Canvas.Screen("WorldSelectionPanel");

    private SceneObject? WorldMap => Engine.Canvas.Screen("Map");

    /// <summary>While a page asks the server for its data.</summary>
    public void SetMenuPanelLoading(bool isLoading) => MenuPanelLoadingIndicator.Active = isLoading;

    public void SetFollowCam(bool state) => FollowCameraToggle?.Value = state;

    public void SetSurrenderButtonActive(bool isActive) => SurrenderBattleButton.Active = isActive;

    /// <summary>Shows the player's name, face and power as they are now.</summary>
    public void RefreshPlayerPower()
    {
        if (Engine.IsShown && HeroManager.Instance.Heroes.Count > 0)
        {
            SceneObjectUtils.ClearChildren(CaptainFace.Object);
            UiUtils.CreateFacePreview(CaptainFace, HeroManager.Instance.GetAvatarHero());
        }

        if (Engine.One<ServerManager>()?.PlayerInfo is { } player)
        {
            ShowPlayer(player);
        }

        PlayerPowerLabel.Text = UiUtils.AbbreviateNumber(HeroManager.Instance.GetPlayerPowerIncludingInactive(false));
    }

    /// <summary>From the battlefield's interface to that of the menus, or back.</summary>
    public void SetGameMenuVisibility(bool isVisible)
    {
        HeroPortraitsPanel.Object.Active = isVisible;
        TopBar.Active = !isVisible;
    }

    public void SetSpeedUpAvailable(float timeAvailable)
    {
        SpeedUpButton.Object.Active = timeAvailable > 0;
        SpeedUpLabel.Text = $"3x Speed\n{timeAvailable}s";
    }

    public void SetQuorrelStruggleOverlayVisibility(bool state) => QuorrelStruggleOverlay?.Active = state;

    public void UpdateLevel(int waveNumber) => WaveCountObject.Text = $"Field {waveNumber}";

    /// <summary>May be called from any thread.</summary>
    public void UpdateResourceAvailable(CurrencyType type, double amount) => Engine.Post(() =>
    {
        switch (type)
        {
            case CurrencyType.Gold:
                CountTo(GoldAvailableLabel, ref gold, amount, sum => UiUtils.AbbreviateNumber(sum));
                GrowthIndicator.Active = Engine.One<HeroManager>()?.Heroes.Exists(hero =>
                    hero.Level < hero.MaxLevel
                    && amount >= GameDefinitions.GetHeroLevelUpCost(hero.Level, hero.ReincarnationCount)
                    && FormationManager.GetFormationsWithHero(hero.Id).Count > 0) == true;
                break;
            case CurrencyType.Crystal:
                CountTo(CrystalAvailableLabel, ref gems, amount, sum => sum <= 9999 ? $"{sum:N0}" : UiUtils.AbbreviateNumber(sum));
                break;
            case CurrencyType.PvpTickets:
                PvpTicketsAvailableLabel.Text = $"{UiUtils.AbbreviateNumber(amount)}/{CurrencyManager.Instance.MaxPvpTickets}";
                break;
        }
    });

    /// <summary>Writes the amount out, at once.</summary>
    public void UpdateGoldAvailable(double goldAvailable) => GoldAvailableLabel.Text = $"{goldAvailable}";

    /// <summary>One of the sounds, as if from the interface itself.</summary>
    public void PlayOneOf(IReadOnlyList<string> clips) => SceneObjectUtils.PlaySound(Object, SFXCollection.OneOf(clips));

    protected override void Created()
    {
        TabsContainer.Active = false;
        MenuPanelLoadingIndicator.Active = false;
        Engine.Canvas.Pressed += PlayPress;
        Engine.Canvas.Refused += PlayRefusal;
        Engine.One<ServerManager>()?.PlayerInfoChanged += ShowPlayer;
        Engine.One<ResearchManager>()?.ReadyChanged += ShowResearch;
    }

    protected override void Destroyed()
    {
        Engine.Canvas.Pressed -= PlayPress;
        Engine.Canvas.Refused -= PlayRefusal;
        Engine.One<ServerManager>()?.PlayerInfoChanged -= ShowPlayer;
        Engine.One<ResearchManager>()?.ReadyChanged -= ShowResearch;
    }

    /// <summary>The number runs to its new sum where somebody looks.</summary>
    private void CountTo(Label counter, ref double sum, double amount, Func<double, string> write)
    {
        var before = sum;
        sum = amount;
        Engine.Tweens.StopAll(counter);
        if (Engine.IsShown && counter.IsEnabled)
        {
            Tween.Value(counter, 0, 1, CountSeconds, way => counter.Text = write(double.Lerp(before, amount, way))).Real();
        }
        else
        {
            counter.Text = write(amount);
        }
    }

    private void PlayRefusal(Control control) => SceneObjectUtils.PlaySound(Object, "refuse");

    /// <summary>Pages have a noise of their own.</summary>
    private void PlayPress(Control control)
    {
        if ((control as Toggle)?.Group != MapButton.Group && Engine.One<SFXCollection>() is { } sounds)
        {
            PlayOneOf(sounds.ButtonPressClips);
        }
    }

    private void ShowResearch() => ResearchReadyIndicator.Active = ResearchManager.Instance.HasReadyLevel;

    private void ShowPlayer(PlayerInfo player)
    {
        PlayerNameLabel.Text = Markup.Literal(player.Name);
        CaptainIconScript.Instance.Set(player);
        WorkshopLock.Refresh();
    }
}
