namespace Vellumbra.Model;

public static partial class GameStats
{
    public static StatType GetStatTypeOfProperty(string key) => ItemStats.StatOf(key);

    /// <summary>The value of one number of an item at its level, as screens show and compare it.</summary>
    public static float GetItemPropertyValue(double value, int level, Rarity rarity, bool flat, StatType stat) => ItemStats.Value(value, level, flat, stat);

    public static float GetFlatPropertyValue(double value, int level, Rarity rarity, StatType stat) => ItemStats.FlatValue(value, level, stat);

    /// <summary>For equipment that gains levels from experience.</summary>
    public static int GetEquipmentStatValue(EquipmentBase piece, int baseValue) =>
        baseValue * LevelCurves.GetLevelFromExperience(piece.Experience, piece.Rank) * piece.Rank;

    /// <summary>Adds an item's absolute bonuses.</summary>
    public static void AddItemBonuses(Dictionary<StatType, double> target, OwnedItem item)
    {
        if (Definition(item) is { } definition)
        {
            ItemStats.AddBonuses(target, definition, item.ItemLevel);
        }
    }

    /// <summary>The absolute bonuses of all that the hero wears; only the stats that some item raises.</summary>
    public static Dictionary<StatType, double> GetEquipmentBonuses(JobBasedHeroViewModel hero)
    {
        var bonuses = new Dictionary<StatType, double>();
        foreach (var item in hero.EquippedItems.Values)
        {
            AddItemBonuses(bonuses, item);
        }

        return bonuses;
    }

    /// <summary>Adds an item's bonuses that are parts of the hero's own values.</summary>
    public static void AddRelativeItemBonuses(
        Dictionary<StatType, double> target, OwnedItem item, Dictionary<ElementType, Dictionary<StatType, double>>? elementMultipliers)
    {
        if (Definition(item) is { } definition)
        {
            ItemStats.AddRelativeBonuses(target, definition, item.ItemLevel, elementMultipliers);
        }
    }

    public static double GetElementMultiplier(
        ItemBase? definition, StatType stat, Dictionary<ElementType, Dictionary<StatType, double>>? elementMultipliers) =>
        ItemStats.ElementMultiplier(definition, stat, elementMultipliers);

    /// <summary>What the hero's orbs make of the bonuses of items of each element; 1 without orbs.</summary>
    public static Dictionary<ElementType, Dictionary<StatType, double>> GetMasteryOrbItemBonusMultipliersByElement(JobBasedHeroViewModel hero)
    {
        var multipliers = new Dictionary<ElementType, Dictionary<StatType, double>>();
        multipliers.PopulateWithValues(() => Filled(1.0));
        foreach (var orb in hero.GetOrbs<ItemBonusStatMultiplierOrb>())
        {
            Add(multipliers[orb.ElementType], orb.StatMultipliers);
        }

        return multipliers;
    }

    /// <summary>The relative bonuses of all that the hero wears, without those of its sets.</summary>
    public static Dictionary<StatType, double> GetRelativeEquipmentBonuses(JobBasedHeroViewModel hero)
    {
        var bonuses = Filled(0.0);
        var multipliers = GetMasteryOrbItemBonusMultipliersByElement(hero);
        foreach (var item in hero.EquippedItems.Values)
        {
            AddRelativeItemBonuses(bonuses, item, multipliers);
        }

        return bonuses;
    }

    /// <summary>Factors on the hero's own base values; 1 without orbs.</summary>
    public static Dictionary<StatType, double> GetBaseStatMultiplierOrbBonuses(JobBasedHeroViewModel hero)
    {
        var factors = Filled(1.0);
        foreach (var orb in hero.GetOrbs<BaseStatMultiplierOrb>())
        {
            Add(factors, orb.StatMultipliers);
        }

        return factors;
    }

    /// <summary>What the two runes that reach the position add. Without runes of its own, the player's active formation counts.</summary>
    public static Dictionary<StatType, double> GetRuneBonuses(int position, string? playerId, Dictionary<int, OwnedItem?>? runes)
    {
        var bonuses = new Dictionary<StatType, double>();
        if (position < 0 || string.IsNullOrWhiteSpace(playerId))
        {
            return bonuses;
        }

        var (row, column) = Formations.RuneSlots(position);
        foreach (var slot in (ReadOnlySpan<int>)[row, column])
        {
            if ((runes is null ? FormationManager.Instance.GetFormationRune(playerId, slot) : runes.GetValueOrDefault(slot)) is { } rune)
            {
                AddRelativeItemBonuses(bonuses, rune, null);
            }
        }

        return bonuses;
    }

    /// <summary>What the orbs of the whole formation add for a hero at this position. A broken orb costs its bonus, not the battle.</summary>
    public static Dictionary<StatType, double> GetRelativeOrbBonuses(JobBasedHeroViewModel hero, int position)
    {
        var bonuses = Filled(0.0);
        if (string.IsNullOrWhiteSpace(hero.PlayerId))
        {
            return bonuses;
        }

        try
        {
            foreach (var (holderPosition, holder) in FormationManager.Instance.GetFormationHeroes(hero.PlayerId))
            {
                // The formation's own hero may be in another job than the one that is asked about.
                Formations.AddOrbBonuses(bonuses, (holder.Id == hero.Id ? hero : holder).GetOrbs<MasteryOrbBase>(), holderPosition, position);
            }
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
        }

        return bonuses;
    }

    public static bool IsOrbTargetPosition(FormationPositionOffset offset, int holder, int target) => Formations.Reaches(offset, holder, target);

    /// <summary>Adds an item's resistances.</summary>
    public static void AddElementalResistances(Dictionary<ElementType, float> resistances, OwnedItem item)
    {
        if (Definition(item) is { } definition)
        {
            ItemStats.AddResistances(resistances, definition, item.ItemLevel);
        }
    }

    /// <summary>The bonuses of the zone that the player is in; only the stats that one raises.</summary>
    public static Dictionary<StatType, double> GetZoneBonuses()
    {
        var bonuses = new Dictionary<StatType, double>();
        foreach (var bonus in Engine.Current.One<StageManager>()?.CurrentZoneProgress?.BonusEffects ?? [])
        {
            if (Enum.TryParse<StatType>(bonus.BonusType.ToString(), out var stat))
            {
                bonuses[stat] = bonuses.GetValueOrDefault(stat) + bonus.PercentageAmount;
            }
        }

        return bonuses;
    }

    private static void Add(Dictionary<StatType, double> target, Dictionary<StatType, double> parts)
    {
        foreach (var (stat, part) in parts)
        {
            target[stat] += part;
        }
    }
}
