namespace Vellumbra.Battle.Skills;

public static class ScreenShaker
{
    /// <summary>Shakes the battle's camera once, unless the player has switched that off.</summary>
    public static void ShakeScreen()
    {
        if (GameSettings.Instance.ScreenShakeEnabled != false)
        {
            Engine.Current.Camera.Shake();
        }
    }
}
