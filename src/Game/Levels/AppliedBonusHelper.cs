namespace Vellumbra.Levels;

/// <summary>The bonuses of the present zone, and the speed at which the game runs.</summary>
public static partial class AppliedBonusHelper
{
    public static void PauseGame() => Engine.Current.TimeScale = 0;
}
