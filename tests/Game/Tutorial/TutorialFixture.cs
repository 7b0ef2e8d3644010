using Vellumbra.Tests.Levels;

namespace Vellumbra.Tests.Tutorial;

/// <summary>A player's game with tutorials.</summary>
public abstract class TutorialFixture : StageFixture
{
    /// <summary>What is tapped on the way to a hero's first skill.</summary>
    protected static readonly string[] Learning =
    [
        "HeroClassButton", "HeroClassSkillsButton", "TreeNode", "SkillTreeNodePopupUpgradeButton", "SkillTreeNodePopupCloseButton", "HeroSkillTreeCloseButton",
        "HeroSummaryButton", "SkillBox", "HeroSkillApplyButton",
    ];

    private const int PatientSteps = 420;

    protected TutorialFixture() => Player.CompletedTutorialIds = [];

    /// <summary>Starts the game, or starts it again where it was saved.</summary>
    protected void Begin()
    {
        var managers = TutorialManager.Instance.Object;
        managers.Remove(TutorialManager.Instance);
        managers.Add<TutorialManager>();
        (Game.One<ManagersInitializer>() ?? managers.Add<ManagersInitializer>()).IsInitialized = true;
        Stages.SetState(Saved(), Worlds, []);
        Stages.RestoreMapView();
    }

    /// <summary>Reads and taps until nobody tells the player anything for a while.</summary>
    /// <returns>What he has tapped.</returns>
    protected List<string> Follow()
    {
        var tapped = new List<string>();
        for (var quiet = 0; quiet < PatientSteps; quiet++)
        {
            Game.Step();
            if (Hand.Follow(tapped))
            {
                quiet = 0;
            }
            else if (HonourLevelUpDialogScript.Instance.IsOpen && !Result.IsOpen && !Game.Canvas.Screen("TutorialLock")!.Active)
            {
                Tap("Onward");
            }
        }

        return tapped;
    }

    /// <summary>Decides the battle.</summary>
    protected void End(bool win) => RunUntil(() => Strike(win ? UnitSide.Enemy : UnitSide.Player) && Result.IsOpen, 60);
}
