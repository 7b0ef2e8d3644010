/*
 * Checks the game's records: when a saved state counts as valid, when two items are equal, and how
 * rows, items and names turn into values and text. The validity theory takes its cases from
 * Changes, which pairs a factory for a sound state with one change that spoils it, or with null
 * for none. The other tests build their own objects and share nothing.
 */
namespace Vellumbra.Tests;

public class RecordTests
{
    public static TheoryData<Func<StateBase>, Action<StateBase>?> Changes
    {
        get
        {
            var cases = new TheoryData<Func<StateBase>, Action<StateBase>?>();
            // Makes one case for the untouched state, one for an empty PlayerId and one for each
            // given break. The factory is passed on, not a finished state, so every case spoils a
            // fresh object. The cast back to T holds because the same factory made the state.
            void Add<T>(Func<T> valid, params Action<T>[] breaks) where T : StateBase
            {
                cases.Add(valid, null);
                cases.Add(valid, state => state.PlayerId = "");
                foreach (var change in breaks)
                {
                    cases.Add(valid, state => change((T)state));
                }
            }

            Add(() => new StateAchievementData { PlayerId = "p" }, s => s.WeeklyCollectedAchievementIds = null!, s => s.DailyAchievementIds = null!);
            Add(() => new StateCurrencyData { PlayerId = "p", MaxEnergy = 1, MaxPvpTickets = 5 }, s => s.MaxEnergy = 0, s => s.MaxPvpTickets = 0);
            // A PlayerId of one blank still counts as valid, while a hero list that is there but
            // empty does not.
            Add(() => new StateHeroData { PlayerId = " ", PlayerHeroes = [new()], HeroIdsOfActiveSpells = [] }, s => s.PlayerHeroes.Clear(), s => s.HeroIdsOfActiveSpells = null!);
            Add(
                () => new StateLevelData
                {
                    PlayerId = "p",
                    WorldProgress = new() { [0] = new() { CompletedZonesById = [], CollectedRewardStars = [], DailyZoneCollectedRewards = [] } },
                    CurrentZoneProgress = new() { CompletedTiles = [], BonusEffects = [] },
                },
                s => s.WorldProgress[0].WorldDefinitionId = -1, s => s.WorldProgress[1] = null!, s => s.CurrentZoneProgress!.BonusEffects = null!);
            Add(() => new StateLootData { PlayerId = "p", Items = [], EquippedRunes = [], OfflineLootPerMinute = [] }, s => s.OfflineLootPerMinute = null!);
            Add(() => new StateSocialData { PlayerId = "p" });
            Add(() => new StateWorkshopData { PlayerId = "p", BlueprintStacks = [], Workshops = [] }, s => s.Workshops = null!);
            return cases;
        }
    }

    /// <summary>
    /// The cases hold delegates, which xUnit can't serialize, so they are enumerated when the test
    /// runs and not at discovery.
    /// </summary>
    [Theory]
    [MemberData(nameof(Changes), DisableDiscoveryEnumeration = true)]
    public void A_state_is_valid_until_something_it_needs_is_taken_away(Func<StateBase> valid, Action<StateBase>? change)
    {
        var state = valid();
        change?.Invoke(state);
        Assert.Equal(change is null, state.IsValid());
    }

    [Fact]
    public void Owned_items_are_equal_but_for_their_lock()
    {
        static UpgradableItem Item(int? look = null) => new() { Id = 2, ItemId = 5, ItemBaseLevel = 1, TransmogItemId = look };
        // The fixed number demands a hash that is the same in every process, which
        // HashCode.Combine with its random seed can't give.
        Assert.Equal(110_829_249, Item().GetHashCode());
        Assert.True(Item() == new UpgradableItem { Id = 2, ItemId = 5, ItemBaseLevel = 1, IsLocked = true });
        // A missing look differs from look 0 and from look -1, so null must not be folded into
        // either number when items are compared.
        Assert.True(Item() != Item(0));
        Assert.False(Item(-1) == Item());
        Assert.True((UpgradableItem?)null == null);
        Assert.False(Item() == null);
    }

    /// <summary>
    /// The entry is split at #: the second piece is the value, the third the name, and further
    /// pieces are ignored. A missing or unreadable number gives 0 without losing the name.
    /// </summary>
    [Theory]
    [InlineData("x#12.5#Kim#more", 12.5, "Kim")]
    [InlineData("x", 0, "")]
    [InlineData("x#many#Kim", 0, "Kim")]
    public void A_leaderboard_row_is_read_from_its_stored_entry(string lookup, double value, string name)
    {
        var row = new LeaderboardResultItem(new DbEntry { PK = "PLAYER_p1", LOOKUP = lookup });
        Assert.Equal(("p1", value, name), (row.PlayerId, row.Value, row.Name));
    }

    [Fact]
    public void Items_describe_their_numbers_in_a_fixed_order()
    {
        // Crit is put in before damage but described after it, so the order comes from the
        // description's own rule and not from the dictionary. The unknown key leaves no line.
        var bow = new EquipmentItem
        {
            EquipmentType = EquipmentType.WeaponBow,
            ElementType = ElementType.Fire,
            Properties = new() { [ItemProperties.STATBONUS_CRITRATE_ABS] = 0.05, [ItemProperties.STATBONUS_DAMAGE_REL] = 0.1, ["OTHER"] = 1 },
        };
        Assert.Equal("[FF5F00]Fire[-]\n[00FF00]+10% Damage[-]\n[00FF00]+5% Crit[-]\n", bow.Description);
        Assert.Equal(
            "Increase GoldDropRate by [00FF00]50%[-] for [00FF00]1,500[-] battles in this zone.",
            new BuffItem { BonusType = BonusType.GoldDropRate, BonusPercentage = 0.5, BonusDuration = 1500 }.Description);
        Assert.Equal("+5.00% CritRate", new StatJobUnlock(StatType.CritRate, 0.05f).Description);
        Assert.False(new GameSpeedUpItem { Properties = new() { ["SpeedModifier"] = 2 } }.IsValid);
    }

    /// <summary>From before a game said on which server it is, which can be a friend's or the player's own.</summary>
    [Fact]
    public void An_old_games_zone_goes_on_where_it_is_opened_and_at_home()
    {
        var levels = new StateLevelData { CurrentWorldDefinitionId = 1, CurrentZoneProgress = new() { ZoneId = 3 } };
        levels.MoveTo(7);
        Assert.Equal((1, 3), (levels.CurrentWorldDefinitionId, levels.CurrentZoneProgress?.ZoneId));
        // With the progress cleared, the move to 0 can bring back zone 3 only if the first move
        // kept it.
        levels.CurrentZoneProgress = null;
        levels.MoveTo(0);
        Assert.Equal((1, 3), (levels.CurrentWorldDefinitionId, levels.CurrentZoneProgress?.ZoneId));
    }

    [Fact]
    public void Names_are_drawn_from_whole_lines()
    {
        Assert.InRange(NameHelper.Names.Length, 400, 1000);
        // A carriage return or blank left over from splitting the lines would break this pattern.
        Assert.All(NameHelper.Names, name => Assert.Matches("^[A-Z][a-z]+$", name));
        Assert.Contains(NameHelper.GetRandomName(), NameHelper.Names);
    }
}
