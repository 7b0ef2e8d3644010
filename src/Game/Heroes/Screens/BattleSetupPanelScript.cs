namespace Vellumbra.Heroes.Screens;

/// <summary>
/// What the player sees before a battle that he has chosen: who awaits him, and the formation that he sends. Open it with
/// <see cref="Show"/>, then say with which formation and against whom:
/// <code>BattleSetupPanelScript.Instance.Show(Begin, null).WithAttackerFormation(FormationKey.PVE_1).WithStage(stage, level, seed, mode);</code>
/// </summary>
public sealed class BattleSetupPanelScript : Popup<BattleSetupPanelScript>
{
    private Action? onProceed;
    private Action? onCancel;
    private Func<bool>? proceedCondition;
    private FormationKey baseKey;
    private Routine? countdown;

    public Template ButtonPrefab { get; set; }

    public FormationDisplayScript AttackerFormationScript { get; set; }

    public FormationDisplayScript DefenderFormationScript { get; set; }

    public StageDefinitionDisplayScript StageDefinitionDisplayScript { get; set; }

    public Grid FormationKeyButtonGrid { get; set; }

    public Button ProceedButton { get; set; }

    public Label ProceedLabel { get; set; }

    /// <summary>Stands in the button's place when the player can only look.</summary>
    public SceneObject TooFarLabel { get; set; }

    /// <param name="proceed">Begins the battle. The panel is closed by then, and the formation chosen is the active one.</param>
    /// <param name="cancel">Runs when the player stays out of it.</param>
    public BattleSetupPanelScript Show(Action proceed, Action? cancel)
    {
        (onProceed, onCancel, proceedCondition) = (proceed, cancel, null);
        StopCountdown();
        return WithProceedButton(true).Open();
    }

    /// <summary>Offers the player's own formations of a kind, beginning with the one that he chose last.</summary>
    /// <param name="baseKey">The first of them.</param>
    public BattleSetupPanelScript WithAttackerFormation(FormationKey baseKey) => WithAttackerFormationOf(ServerManager.Instance.PlayerInfo, baseKey);

    /// <summary>The same for any player. Those of others can only be looked at.</summary>
    public BattleSetupPanelScript WithAttackerFormationOf(PlayerInfo player, FormationKey baseKey)
    {
        this.baseKey = baseKey;
        ShowFormation(player, HeroManager.Instance.GetActiveFormationKey(baseKey));
        return this;
    }

    /// <summary>Against another player's defence. <see cref="RankingService.CacheOpponentData"/> must know his heroes by now.</summary>
    /// <param name="attack">The first of the player's own formations to choose from.</param>
    public BattleSetupPanelScript WithDefenderFormation(PlayerInfo opponent, FormationKey attack)
    {
        ShowOpponent(DefenderFormationScript);
        DefenderFormationScript.Set(attack == FormationKey.ELO_5V5_PVP_1 ? FormationKey.ELO_5V5_PVP_DEFENCE : FormationKey.CLASSIC_PVP_DEFENCE, editable: false, opponent);
        return this;
    }

    /// <summary>Against the creeps of a tile.</summary>
    /// <param name="seed">Of the tile, see <see cref="RandomGenerator.GetTileSeed"/>.</param>
    public BattleSetupPanelScript WithStage(FiniteStage stage, int baseLevel, int seed, ZoneMode mode)
    {
        ShowOpponent(StageDefinitionDisplayScript);
        StageDefinitionDisplayScript.Set(stage, baseLevel, seed, mode);
        return this;
    }

    public BattleSetupPanelScript WithProceedButton(bool visible)
    {
        (ProceedButton.Object.Active, TooFarLabel.Active) = (visible, !visible);
        return this;
    }

    /// <param name="condition">Asked once the chosen formation is the active one. If it refuses, it tells the player why.</param>
    public BattleSetupPanelScript WithProceedCondition(Func<bool> condition)
    {
        proceedCondition = condition;
        return this;
    }

    /// <summary>Begins by itself after so many seconds, unless the player objects.</summary>
    public BattleSetupPanelScript WithAutoProceed(float delay)
    {
        countdown = StartRoutine("countdown", CountDown(delay));
        return this;
    }

    /// <summary>While the panel counts down, a press only stops that.</summary>
    public void Proceed()
    {
        if (countdown == null)
        {
            TryProceed();
        }
        else
        {
            StopCountdown();
        }
    }

    public void Cancel()
    {
        Close();
        HeroManager.Instance.ReturnToPveFormation();
        onCancel?.Invoke();
    }

    protected override void Created() => Engine.Canvas.Pressed += LetLook;

    protected override void Destroyed() => Engine.Canvas.Pressed -= LetLook;

    /// <summary>Whoever presses anything else here isn't ready, and no battle begins behind what he looks at.</summary>
    private void LetLook(Control pressed)
    {
        if (countdown != null && pressed != ProceedButton && pressed.Object.IsBelow(Object))
        {
            StopCountdown();
        }
    }

    /// <summary>Nor is he who takes up a hero.</summary>
    protected override void Frame()
    {
        if (countdown != null && AttackerFormationScript.HeldSlot != null)
        {
            StopCountdown();
        }
    }

    private void TryProceed()
    {
        var key = AttackerFormationScript.Key;
        if (!AttackerFormationScript.SaveChanges())
        {
            return;
        }

        FormationManager.Instance.ActivateFormation(key);
        if (proceedCondition?.Invoke() == false || !FormationManager.Instance.CheckHasHeroes())
        {
            return;
        }

        HeroManager.Instance.SetActiveFormationKey(baseKey, key);
        Close();
        onProceed?.Invoke();
    }

    private void ShowFormation(PlayerInfo player, FormationKey key)
    {
        AttackerFormationScript.Set(key, editable: player.PlayerId == ServerManager.GetPlayerId(), player);
        FormationKeyScript.Fill(FormationKeyButtonGrid, ButtonPrefab, baseKey, key, chosen =>
        {
            HeroManager.Instance.SetActiveFormationKey(baseKey, chosen);
            ShowFormation(player, chosen);
        });
    }

    private void ShowOpponent(Component display)
    {
        StageDefinitionDisplayScript.Object.Active = display == StageDefinitionDisplayScript;
        DefenderFormationScript.Object.Active = display == DefenderFormationScript;
    }

    private IEnumerator<Wait> CountDown(float left)
    {
        for (; left > 0; left--)
        {
            ProceedLabel.Text = $"Cancel ({left:N0})";
            yield return Wait.RealSeconds(1);
        }

        StopCountdown();
        TryProceed();
    }

    private void StopCountdown()
    {
        StopRoutine("countdown");
        countdown = null;
        ProceedLabel.Text = "To Battle";
    }
}
