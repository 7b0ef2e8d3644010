namespace Vellumbra.Rules;

/// <summary>What things are worth and what they cost.</summary>
public static class Economy
{
    public const int MaxVaultLevel = 51;

    public static double VipPerkValue(StatConfiguration configuration, VipPerk perk, int vipLevel) =>
        configuration.VipPerksPerLevel?.GetValueOrDefault(vipLevel)?.GetValueOrDefault(perk) ?? 0;

    /// <summary>How long the vault gathers loot: five minutes at first, a day at the highest level.</summary>
    public static TimeSpan VaultCapacity(int level) => level == 1 ? TimeSpan.FromMinutes(5) : TimeSpan.FromSeconds(1728 * (level - 1));

    public static int VaultUpgradeCost(int level) => level * level;

    /// <summary>
    /// What a retired hero returns of all that was spent on it, with a gift that grows with its talent; amounts below 1 are
    /// left out.
    /// </summary>
    public static RetireWorth RetireWorth(StatConfiguration configuration, HeroSpending spent, TalentLevel talent, double vipBonus)
    {
        var gift = (int)talent * (int)talent;
        return new(
            Scrolls: Math.Floor(spent.Scrolls * (vipBonus + configuration.HeroRetireScrollMultiplier)),
            Books: Math.Floor((Math.Floor(spent.Books) * (vipBonus + configuration.HeroRetireBookMultiplier)) + ((250 * gift) + 500)),
            Certificates: Math.Floor(spent.Certificates * (vipBonus + configuration.HeroRetireCertMultiplier)) + gift + 1,
            MasteryCertificates: Math.Floor(spent.MasteryCertificates * (vipBonus + configuration.HeroRetireCertMultiplier)));
    }
}

/// <summary>What has been spent on a hero.</summary>
public readonly record struct HeroSpending(double Scrolls, double Books, double Certificates, double MasteryCertificates);

public readonly record struct RetireWorth(double Scrolls, double Books, double Certificates, double MasteryCertificates);
