namespace Vellumbra.Battle.Skills;

public static class ScreenShaker
{
    /// <summary>Shakes the battle's camera once, unless the player has switched that off.</summary>
    public static void ShakeScreen() => throw new NotImplementedException();
}
