namespace Vellumbra.Progression;

/// <summary>The player's achievements: those of the campaign, of the day and of the week.</summary>
public partial class AchievementManager : Single<AchievementManager>
{
    /// <summary>Draws anew what a new day or week asks for; says whether it did.</summary>
    public bool CheckForResets(bool markChange) => throw new NotImplementedException();
}
