/*
 * Writes the texts that explain backgrounds, talents, jobs, skills, statistics and stat bonuses to
 * the player. Each method only builds and returns a string, with colour tags from the helpers in
 * this class; numbers come from GameStats, the view models or the caller. Shares are held as
 * fractions and written as percentages, so 0.25 reads as 25 percent. Bonuses given as a dictionary
 * are grouped by their written percentage, so values that differ only beyond its two decimals
 * share a line.
 */
namespace Vellumbra.UI;

public static partial class UiUtils
{
    /// <summary>
    /// The heading and the family's name come first, then an empty line and the coloured lines of
    /// GetBonuses.
    /// </summary>
    public static string GetDescription(HeroBackground background) => $"Family Background:\n{background}\n\n{GetBonuses(background)}";

    /// <summary>A line for each stat that the background changes.</summary>
    public static string GetBonuses(HeroBackground background)
    {
        // Select is lazy: the lines are built only when string.Join below runs through them, in
        // the order in which GameStats yields the pairs.
        var modifiers = GameStats.BackgroundStatModifiers[background].Select(pair =>
        {
            // The three rates are worded as a change to their maximum, every other stat as a
            // change to its base value.
            var kind = pair.Key is StatType.CritRate or StatType.BlockRate or StatType.DodgeRate ? "Max" : "Base";
            var text = $"+{pair.Value:P0} {kind} {pair.Key}";
            // Only a value above zero is green; zero goes with the negative ones to orange.
            return pair.Value > 0 ? GreenText(text) : OrangeText(text);
        });
        return string.Join('\n', modifiers);
    }

    /// <summary>
    /// Shows the whole multiplier, not the gain over normal: 1.2 reads as 120 percent of the base
    /// stats.
    /// </summary>
    public static string GetDescription(TalentLevel talent) =>
        $"Natural Talent Level:\n{ColoredName(talent)}\n\n{GameStats.GetTalentMultiplier(talent):P0} Base Stats";

    /// <summary>Green and orange mark what is far above or below the average of all jobs at this level.</summary>
    public static string GetDescription(HeroJobViewModel heroJob)
    {
        var (job, level) = (heroJob.Job, heroJob.JobLevel);
        // The base percentage already holds for level 1, so growth counts from the level after it:
        // a base of 1.0 with 0.1 per level makes 1.2 at level 3. The average and deviation are
        // asked for the same level, or a high rank would look strong merely for being high.
        var health = Compare(
            job.BaseHealthPercent + (job.PerLevelHealthPercent * (level - 1)),
            GameStats.GetAverageHealthPercentagePerPromotionLevel(level),
            GameStats.GetDeviationHealthPercentagePerPromotionLevel(level));
        // Armor and damage follow the same formula as health, each measured against its own
        // average and deviation.
        var armor = Compare(
            job.BaseArmorPercent + (job.PerLevelArmorPercent * (level - 1)),
            GameStats.GetAverageArmorPercentagePerPromotionLevel(level),
            GameStats.GetDeviationArmorPercentagePerPromotionLevel(level));
        var damage = Compare(
            job.BaseDamagePercent + (job.PerLevelDamagePercent * (level - 1)),
            GameStats.GetAverageDamagePercentagePerPromotionLevel(level),
            GameStats.GetDeviationDamagePercentagePerPromotionLevel(level));
        return $"Rank {level} {job.Name}\n\nBase Health: {health}\nBase Armor: {armor}\nBase Damage: {damage}\n\n{job.Description}";

        static string Compare(double value, double average, double deviation)
        {
            // The text is rounded to whole percents, but the comparison below uses the exact
            // value, so two stats that read alike may differ in colour.
            var text = $"{value:P0}";
            // With an average of 1.2 and a deviation of 0.1, 1.35 is green, 1.05 orange and 1.25
            // plain. A value exactly on either border stays plain.
            return value > average + deviation ? GreenText(text) : value < average - deviation ? OrangeText(text) : text;
        }
    }

    /// <summary>A skill's name, and whom, how often and with what it strikes.</summary>
    /// <param name="progress">Follows the name.</param>
    public static string GetSummary(SkillViewModel skill, string progress = "") =>
        $"{skill.Name}{progress}\nTarget: {skill.TargetType}\nCooldown: {skill.BaseCoolDown}s\n{ColoredName(skill.ElementType)}";

    /// <summary>
    /// Picks a sentence by the statistic and sets the shortened value into it. Some sentences tell
    /// what was done, others read as a goal, so the value may be a count or a target.
    /// </summary>
    public static string GetDescription(PlayerStatistic statistic, double value)
    {
        // Each statistic that can reach this method needs its own sentence with the placeholder
        // {0}; one without an arm throws instead of showing an empty line.
        var sentence = statistic switch
        {
            PlayerStatistic.TilesCompleted => "{0:N0} Zone Tiles Completed",
            PlayerStatistic.ZonesCompleted => "{0:N0} Zones Completed",
            PlayerStatistic.CreepsKilled => "{0:N0} Creeps Eliminated",
            PlayerStatistic.HeroesKilled => "{0:N0} Heroes Eliminated",
            PlayerStatistic.LootChestsCollected => "{0:N0} Loot Chests Collected",
            PlayerStatistic.ItemsCrafted => "{0:N0} Blueprints Crafted",
            PlayerStatistic.ItemLevelsUpgraded => "{0:N0} Item Levels Upgraded",
            PlayerStatistic.ItemsCombined => "{0:N0} Trade Items Crafted",
            PlayerStatistic.TotalGoldEarned => "{0:N0} Total Gold Earned",
            PlayerStatistic.TotalGemsEarned => "{0:N0} Total Gems Earned",
            PlayerStatistic.PvpGamesWon => "{0:N0} PvP Arena Games Won",
            PlayerStatistic.PvpGamesPlayed => "{0:N0} PvP Arena Games Played",
            PlayerStatistic.TournamentsWon => "{0:N0} PvP Tournaments Won",
            PlayerStatistic.TournamentsPlayed => "{0:N0} PvP Tournaments Entered",
            PlayerStatistic.TotalCharacterLevels => "Leveled Up Heroes {0:N0} Times",
            PlayerStatistic.MaxEverCharacterLevel => "Get a Hero to Level {0:N0}",
            PlayerStatistic.TotalJobLevels => "Promote Heroes {0:N0} Times",
            PlayerStatistic.MaxHeroReincarnation => "Breakthrough a Hero {0:N0} Times",
            PlayerStatistic.ReincarnationCount => "{0:N0} Total Hero Breakthroughs",
            PlayerStatistic.TotalHeroCount => "Recruit {0:N0} Heroes",
            PlayerStatistic.ItemsExchanged => "{0:N0} Items Exchanged for Parts",
            PlayerStatistic.AdsViewed => "Viewed {0:N0} Ads (Thanks!)",
            PlayerStatistic.ItemsPurchased => "Purchased {0:N0} Premium Items or Gem Packs (Thanks!)",
            PlayerStatistic.FiveVFiveGamesWon => "Win {0:N0} games of Vellumbra 5v5",
            PlayerStatistic.FiveVFiveGamesPlayed => "Play {0:N0} games of Vellumbra 5v5",
            PlayerStatistic.SurvivalGamesPlayed => "Play {0:N0} games of Survival",
            PlayerStatistic.DailyZonesCompleted => "Complete {0:N0} Daily Zones",
            PlayerStatistic.DungeonsCompleted => "Complete {0:N0} dungeons",
            PlayerStatistic.NineVNineGamesWon => "Win {0:N0} games of Vellumbra 9v9",
            PlayerStatistic.NineVNineGamesPlayed => "Play {0:N0} games of Vellumbra 9v9",
            _ => throw new NotImplementedException("PlayerStatistic not supported"),
        };
        // AbbreviateNumber hands over finished text, and string.Format applies N0 only to numbers.
        // The look of the value is therefore decided there, not by the sentences above.
        return string.Format(sentence, AbbreviateNumber(value));
    }

    /// <summary>What each level of the job adds.</summary>
    public static string GetJobBaseStatBonusText(HeroJobViewModel heroJob) => string.Join(
        '\n',
        GreenText($"+{heroJob.Job.PerLevelHealthPercent:P0} Base Health"),
        GreenText($"+{heroJob.Job.PerLevelDamagePercent:P0} Base Damage"),
        GreenText($"+{heroJob.Job.PerLevelArmorPercent:P0} Base Armor"));

    /// <summary>"+5.00% Health, Damage": what rises alike is told together.</summary>
    public static string GetDescription(IReadOnlyDictionary<StatType, double> bonuses) => string.Join('\n', bonuses
        .Where(bonus => bonus.Value > 0)
        .GroupBy(bonus => $"{bonus.Value:P2}", bonus => bonus.Key)
        .Select(alike => $"+{alike.Key} {string.Join(", ", alike)}"));
}
