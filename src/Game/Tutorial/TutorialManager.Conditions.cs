namespace Vellumbra.Tutorial;

/// <summary>When each tutorial begins.</summary>
public partial class TutorialManager
{
    // The ids that the players' records name. There is no 11.
    private const int FirstZone = 0;
    private const int LevelUp = 1;
    private const int Recruit = 2;
    private const int Breakthrough = 3;
    private const int Promotion = 4;
    private const int Formation = 5;
    private const int Vault = 6;
    private const int ClassSkills = 7;
    private const int Shop = 8;
    private const int Workshops = 9;
    private const int Tournament = 10;
    private const int SpeedPotions = 12;

    private static StageManager Stages => StageManager.Instance;

    private void RegisterTutorials()
    {
        tutorials.Add(FirstZone, (() => HasPlayerName() && Stages.CurrentWorldDefinitionId == 0 && IsShown("ZoneEnterButton"), EnterFirstZone));
        tutorials.Add(LevelUp, (
            () => IsTutorialCompleted(FirstZone) && Stages is { CurrentWorldDefinitionId: 0, CurrentZoneProgress.ZoneId: 1 } && IsAtPeace(), LevelUpAndEquip));
        tutorials.Add(Recruit, (() => HasHonourLevel(4) && IsAtPeace(), RecruitHero));
        tutorials.Add(Breakthrough, (() => IsHeroRecruitButtonShown() && HasHeroAtLevelAndReincarnations(BreakthroughLevel, 0) && IsAtPeace(), BreakThrough));
        tutorials.Add(Promotion, (() => IsHeroRecruitButtonShown() && HasHeroReadyToPromote() && IsAtPeace(), PromoteHero));
        tutorials.Add(Formation, (() => IsTutorialCompleted(LevelUp) && IsBattleSetupOpen() && HasHeroCount(2), ArrangeFormation));
        tutorials.Add(Vault, (
            () => IsTutorialCompleted(LevelUp) && HasHonourLevel(7) && IsOfflineLootVaultFull() && IsShown("MapMenuVaultButton") && !Stages.IsAutoConquestOn() && IsAtPeace(), EmptyVault));
        tutorials.Add(ClassSkills, (() => IsTutorialCompleted(LevelUp) && IsHeroRecruitButtonShown() && IsAtPeace(), LearnSkill));
        tutorials.Add(Shop, (() => IsTutorialCompleted(ClassSkills) && HasLostBattle(), VisitShop));
        tutorials.Add(Workshops, (() => HasHonourLevel(13) && WorkshopPanelScript.Instance.IsOpen && IsAtPeace(), UseWorkshop));
        tutorials.Add(Tournament, (
            () => HasHonourLevel(15) && CurrencyManager.Instance.HasEnough(CurrencyType.PvpTickets, 1) && IsShown("PvpButton") && !UIUpdater.Instance.TabsContainer.IsActive && IsAtPeace(),
            JoinTournament));

        // The bag's button hides behind pages; the player may look around on them first.
        tutorials.Add(SpeedPotions, (
            () => IsTutorialCompleted(LevelUp) && IsZoneOpen() && Stages.CurrentZoneProgress!.ZoneId > 0 && IsShown("LootBagButton") && IsAtPeace(), UseSpeedPotion));
    }

    /// <summary>The player is busy with something else. The popups that lead into a battle and out of it are parts of the way.</summary>
    private static bool IsAnyPopupOpen() => UIUpdater.Instance.Object.GetAllBelow<IBeginsClosed>().Exists(popup => popup is not (StageCompletePopup or BattleSetupPanelScript));

    private static bool HasPlayerName() => !ServerManager.Instance.IsGuest;

    private static bool HasHonourLevel(int level) => ServerManager.Instance.PlayerInfo.CaptainLevel >= level;

    private static bool HasHeroCount(int count) => Heroes.Count == count;

    private static bool HasWonFirstZone() => Stages.IsZoneComplete(0, 0);

    /// <summary>No battle runs or is being prepared, and the player has seen all that the last one has brought.</summary>
    private static bool IsAtPeace() => !Stages.IsBattleRunning() && !IsStageCompletePopupOpen() && !IsBattleSetupOpen() && !HonourLevelUpDialogScript.Instance.IsComing;

    private static bool IsBattleSetupOpen() => BattleSetupPanelScript.Instance.IsOpen;

    private static bool IsStageCompletePopupOpen() => StageCompletePopup.Instance.IsOpen;

    /// <summary>The result of a lost battle is to be seen.</summary>
    private static bool HasLostBattle() => StageCompletePopup.Instance is { IsOpen: true, Title.Text: "Defeat" };

    private static bool IsOfflineLootVaultFull() => LootManager.Instance.GetOfflineLootFillFraction() >= 1;

    private static bool IsZoneOpen() => Stages is { CurrentWorldDefinitionId: not null, CurrentZoneProgress: not null };

    /// <summary>The heroes' page is open.</summary>
    private static bool IsHeroRecruitButtonShown() => IsShown("HeroRecruitButton");

    private static bool IsShown(string name) => FindTarget(name).IsEnabled;
}
