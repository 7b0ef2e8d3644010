namespace Vellumbra.World;

public static partial class GameDefinitions
{
    /// <summary>Scrolls of all breakthroughs that the hero has made.</summary>
    public static double GetTotalReincarnationCost(JobBasedHeroViewModel hero) => throw new NotImplementedException();

    /// <summary>Certificates of all promotions in the hero's active job.</summary>
    public static double GetTotalPromotionCost(JobBasedHeroViewModel hero) => throw new NotImplementedException();

    public static double GetBooksSpentOnSkills(JobBasedHeroViewModel hero, double factor) => throw new NotImplementedException();

    /// <summary>Of one mastery level.</summary>
    public static double GetBooksSpentOnMastery(JobBasedHeroViewModel hero, int masteryLevel) => throw new NotImplementedException();

    /// <summary>Of all mastery levels, times the factor. Write 1.0: a whole number means one level.</summary>
    public static double GetBooksSpentOnMastery(JobBasedHeroViewModel hero, double factor) => throw new NotImplementedException();

    public static double GetMasteryItemsSpent(JobBasedHeroViewModel hero, double factor) => throw new NotImplementedException();
}
