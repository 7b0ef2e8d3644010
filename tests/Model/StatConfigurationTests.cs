/*
 * Checks the shipped balance file and the rules that StatConfiguration applies to itself. Shipped
 * reads the file anew for each call, so a test can spoil its copy without touching another's. One
 * test expects no problems from the file as it is; a theory then resets one key at a time and
 * expects a problem that names it.
 */
using System.Runtime.CompilerServices;

namespace Vellumbra.Tests;

public class StatConfigurationTests
{
    /// <summary>
    /// The compiler fills in the path of this source file, and the table is found relative to it.
    /// The tests therefore need the sources to lie where they were compiled.
    /// </summary>
    private static StatConfiguration Shipped([CallerFilePath] string here = "") =>
        ModelJson.Read<StatConfiguration>(File.ReadAllText(Path.Combine(Path.GetDirectoryName(here)!, "../../content/tables/configuration/StatConfiguration.json")))!;

    [Fact]
    public void The_shipped_balance_can_be_played() => Assert.Empty(Shipped().Problems());

    [Theory]
    [InlineData(nameof(StatConfiguration.MaxPvpTicketsStep))]
    [InlineData(nameof(StatConfiguration.SurvivalLootWavesPerScroll))]
    [InlineData(nameof(StatConfiguration.SurvivalLootWavesPerCert))]
    [InlineData(nameof(StatConfiguration.SurvivalLootWavesPerBlueprintFrag))]
    [InlineData(nameof(StatConfiguration.GemCostConversionCap))]
    [InlineData(nameof(StatConfiguration.StrengthCreepFinalMultiplier))]
    [InlineData(nameof(StatConfiguration.StrengthCalculationHealthMultiplier))]
    [InlineData(nameof(StatConfiguration.StrengthCalculationDamageMultiplier))]
    [InlineData(nameof(StatConfiguration.CreepAdaptivePowerMultiplier))]
    [InlineData(nameof(StatConfiguration.CreepHealthMultiplier))]
    [InlineData(nameof(StatConfiguration.CreepHealthBaseValue))]
    [InlineData(nameof(StatConfiguration.CreepDamageMultiplier))]
    [InlineData(nameof(StatConfiguration.CreepDamageBaseValue))]
    [InlineData(nameof(StatConfiguration.MaxCreepsPerLevel))]
    [InlineData(nameof(StatConfiguration.SurvivalWavesPerBossWave))]
    [InlineData(nameof(StatConfiguration.SurvivalAdChestLevelsPerReset))]
    [InlineData(nameof(StatConfiguration.PvpTicketRestoreTimeMins))]
    [InlineData(nameof(StatConfiguration.HeroMaxCharacterLevel))]
    [InlineData(nameof(StatConfiguration.BaseAttackSpeedCap))]
    [InlineData(nameof(StatConfiguration.HeroTalentPremiumRandomRange))]
    [InlineData(nameof(StatConfiguration.HeroTalentPTable))]
    [InlineData(nameof(StatConfiguration.VipPerksPerLevel))]
    [InlineData(nameof(StatConfiguration.LootTable9v9))]
    public void A_key_that_would_stop_the_game_when_left_out_is_named(string key)
    {
        var configuration = Shipped();
        var property = typeof(StatConfiguration).GetProperty(key)!;
        // Gives the property what it would hold if the key were left out of the file and had no
        // default: zero for a value type, null for a reference.
        property.SetValue(configuration, property.PropertyType.IsValueType ? Activator.CreateInstance(property.PropertyType) : null);
        Assert.Contains(configuration.Problems(), problem => problem.Contains(key));
    }

    /// <summary>
    /// The number is the highest level divided by 50, cut to a whole number, minus 1: 299 gives 5 -
    /// 1 = 4. A highest level of 0 gives -1, not 0.
    /// </summary>
    [Theory]
    [InlineData(250, 4)]
    [InlineData(299, 4)]
    [InlineData(300, 5)]
    [InlineData(0, -1)]
    public void Every_fifty_levels_ask_for_a_breakthrough(int highestLevel, int breakthroughs) =>
        Assert.Equal(breakthroughs, new StatConfiguration { HeroMaxCharacterLevel = highestLevel }.HeroMaxReincarantionCount);
}
