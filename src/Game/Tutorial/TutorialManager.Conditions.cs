namespace Vellumbra.Tutorial;

/// <summary>When each tutorial begins.</summary>
public partial class TutorialManager
{
    private const int FirstZone = 0;
    private const int LevelUp = 1;
    private const int SpeedPotions = 12;

    private static StageManager Stages => StageManager.Instance;

    private void RegisterTutorials()
    {
        tutorials.Add(FirstZone, (() => HasPlayerName() && Stages.CurrentWorldDefinitionId == 0 && IsShown("ZoneEnterButton"), EnterFirstZone));
        tutorials.Add(LevelUp, (
            () => IsTutorialCompleted(FirstZone) && Stages is { CurrentWorldDefinitionId: 0, CurrentZoneProgress.ZoneId: 1 } && !IsBattleSetupOpen() && !Stages.IsBattleRunning(),
            LevelUpAndEquip));

        // The bag's button hides behind pages; the player may look around on them first.
        tutorials.Add(SpeedPotions, (
            () => IsTutorialCompleted(LevelUp) && !IsStageCompletePopupOpen() && IsZoneOpen() && Stages.CurrentZoneProgress!.ZoneId > 0 && !Stages.IsBattleRunning() && IsShown("LootBagButton"),
            UseSpeedPotion));
    }

    /// <summary>The player is busy with something else. The popups that lead into a battle and out of it are parts of the way.</summary>
    private static bool IsAnyPopupOpen() => UIUpdater.Instance.Object.GetAllBelow<IBeginsClosed>().Exists(popup => popup is not (StageCompletePopup or BattleSetupPanelScript));

    private static bool HasPlayerName() => !ServerManager.Instance.IsGuest;

    private static bool HasWonFirstZone() => Stages.IsZoneComplete(0, 0);

    private static bool IsBattleSetupOpen() => BattleSetupPanelScript.Instance.IsOpen;

    private static bool IsStageCompletePopupOpen() => StageCompletePopup.Instance.IsOpen;

    private static bool IsZoneOpen() => Stages is { CurrentWorldDefinitionId: not null, CurrentZoneProgress: not null };

    private static bool IsShown(string name) => FindTarget(name).IsEnabled;
}
