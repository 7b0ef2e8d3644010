/*
 * Fixes how ModelJson writes and reads the records of the game's model. Some tests go through the
 * model's types by reflection, so a new type is covered without being named here; the others hold
 * small JSON texts against exact results. Together they settle when a type name is written, which
 * members are left out, how defaults, maps and enumerations behave, and what the message for bad
 * input must contain.
 */
using System.Text.Json;

namespace Vellumbra.Tests;

public class ModelJsonTests
{
    /// <summary>
    /// 1234560 ticks of 100 nanoseconds are 0.123456 seconds, the fraction of "LastUpdated" in the
    /// stored state below.
    /// </summary>
    private static readonly DateTime Noon = new DateTime(2031, 5, 4, 12, 0, 0, DateTimeKind.Utc).AddTicks(1234560);

    [Fact]
    public void An_empty_record_is_an_empty_object() => Assert.Equal("{}", ModelJson.Write(new StateHeroData()));

    [Fact]
    public void Every_kind_keeps_its_type_under_every_base_it_can_stand_for()
    {
        var kinds = typeof(DbEntry).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false } && type.Namespace?.StartsWith("Zorvane") == true).ToList();
        Type[] bases =
        [
            typeof(ActiveSkillModelBase), typeof(ITriggeredSkill), typeof(IJobUnlock), typeof(ISkillTreeNode), typeof(ItemBase), typeof(MasteryOrbBase),
            typeof(StageBase), typeof(BasicUnitModel), typeof(TowerModelBase), typeof(ProductionItem), typeof(GlobalUpgradeModelBase),
        ];
        foreach (var declared in bases)
        {
            var list = typeof(List<>).MakeGenericType(declared);
            foreach (var kind in kinds.Where(declared.IsAssignableFrom))
            {
                // The list is made for the declared type, so the serializer sees each record under
                // that base and not under its own kind.
                var records = (System.Collections.IList)Activator.CreateInstance(list)!;
                records.Add(Activator.CreateInstance(kind));
                var json = JsonSerializer.Serialize(records, list, ModelJson.Options);
                // The type name is written only where the kind differs from the declared one. A
                // rune item in a list of ItemBase needs it; a record whose kind is the declared
                // type must do without.
                Assert.Equal(kind == declared, !json.Contains($"\"$type\":\"{kind.FullName}, ZorvaneServer.Model\""));
                Assert.IsType(kind, ((System.Collections.IList)JsonSerializer.Deserialize(json, list, ModelJson.Options)!)[0]);
            }
        }
    }

    [Fact]
    public void Every_record_survives_storing_and_copying_whole()
    {
        foreach (var type in typeof(DbEntry).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false, IsNested: false } && type.Namespace?.StartsWith("Zorvane") == true))
        {
            var record = SampleRecord.Of(type);
            var json = JsonSerializer.Serialize(record, type, ModelJson.Options);
            // Makes sure that the sample is really filled: a type with a writable property must
            // not come out as "{}", or the comparisons below would prove nothing.
            Assert.Equal(type.GetProperties().Any(member => member.CanWrite), json != "{}");
            // Compares texts, since the records needn't define equality. A member lost in reading
            // or copying is then missing from the second text.
            Assert.Equal(json, JsonSerializer.Serialize(JsonSerializer.Deserialize(json, type, ModelJson.Options), type, ModelJson.Options));
            Assert.Equal(json, JsonSerializer.Serialize(DeepCloneHelper.DeepClone(record), type, ModelJson.Options));
        }
    }

    [Theory]
    [InlineData(typeof(AoeZoneActiveSkillModel), "MaxHitsPerProc", 10)]
    [InlineData(typeof(WaveRangedActiveSkillModel), "Duration", 1f)]
    [InlineData(typeof(BounceRangedActiveSkillModel), "TracksTarget", true)]
    [InlineData(typeof(ChargeActiveSkillModel), "Speed", 12f)]
    [InlineData(typeof(ChargeActiveSkillModel), "PushbackForce", 3f)]
    [InlineData(typeof(JumpActiveSkillModel), "Speed", 20f)]
    [InlineData(typeof(JumpActiveSkillModel), "PushbackForce", 1f)]
    [InlineData(typeof(RetreatActiveSkillModel), "Speed", 12f)]
    [InlineData(typeof(RetreatActiveSkillModel), "Distance", 8f)]
    [InlineData(typeof(SpawnUnitActiveSkillModel), "StrengthRelativeToCaster", 1f)]
    public void A_skill_member_left_out_has_its_own_default_and_an_emptied_one_stays_empty(Type kind, string member, object usual)
    {
        var property = kind.GetProperty(member)!;
        var read = JsonSerializer.Deserialize("{}", kind, ModelJson.Options)!;
        Assert.Equal(usual, property.GetValue(read));
        // A member that still has its usual value is left out, although this value isn't zero.
        Assert.Equal("{}", JsonSerializer.Serialize(read, kind, ModelJson.Options));

        // Gives 0 or false, according to the member's type. This has to be written out: if a Speed
        // of 0 were left out like other zeros, reading would bring back the usual 12 of the charge
        // skill.
        var empty = Activator.CreateInstance(property.PropertyType);
        property.SetValue(read, empty);
        var again = JsonSerializer.Deserialize(JsonSerializer.Serialize(read, kind, ModelJson.Options), kind, ModelJson.Options)!;
        Assert.Equal(empty, property.GetValue(again));
        Assert.Equal(empty, property.GetValue(DeepCloneHelper.DeepClone(again)));
    }

    [Fact]
    public void A_stored_state_reads_back_whole()
    {
        // Holds several special cases at once: an unknown member, a total of 99 that doesn't fit
        // the item, an explicit 0 and an empty list.
        const string json = """
            {"PK":"p","Unknown":[1],"LastUpdated":"2031-05-04T12:00:00.123456Z","LoggedInRewardCountdown":"1.02:03:04",
             "Items":[{"Id":1,"ItemBaseLevel":2,"TransmogItemId":0,"TotalItemLevel":99}],"EquippedRunes":{"4":7},"OfflineLootPerMinute":[],
             "LoginBonusRewardByDay":{"1":{"Count":2.5}}}
            """;
        var loot = ModelJson.Read<StateLootData>(json)!;
        Assert.Equal(Noon, loot.LastUpdated);
        Assert.Equal(DateTimeKind.Utc, loot.LastUpdated.Kind);
        Assert.Equal(new TimeSpan(1, 2, 3, 4), loot.LoggedInRewardCountdown);
        // The 0 that was stored is kept and written again. The stored total of 99 is ignored, as
        // the total follows from the item itself and is 2.
        Assert.Equal((0, 2), (loot.Items[0].TransmogItemId, loot.Items[0].TotalItemLevel));
        Assert.Equal(7, loot.EquippedRunes[4]);
        Assert.Null(loot.StackableItems);
        Assert.Equal(2.5, loot.LoginBonusRewardByDay![1].Count);
        // The empty list is written as such, while the missing StackableItems was read as null and
        // stays out. The unknown member is gone, and the order is the model's, not that of the
        // input.
        Assert.Equal(
            """{"Items":[{"Id":1,"ItemBaseLevel":2,"TransmogItemId":0,"TotalItemLevel":2}],"EquippedRunes":{"4":7},"OfflineLootPerMinute":[],"LoggedInRewardCountdown":"1.02:03:04","LoginBonusRewardByDay":{"1":{"Count":2.5}},"LastUpdated":"2031-05-04T12:00:00.123456Z","PK":"p"}""",
            ModelJson.Write(loot));

        // Keys of a map may be given as name or number, and are written as names: "3" comes back
        // as "HeroesKilled".
        var info = ModelJson.Read<PlayerInfo>("""{"AllTimeStatistics":{"CreepsKilled":1,"3":2},"ActiveFormations":{"PVE_1":2}}""")!;
        Assert.Equal("""{"AllTimeStatistics":{"CreepsKilled":1,"HeroesKilled":2},"ActiveFormations":{"PVE_1":2}}""", ModelJson.Write(info));
    }

    /// <summary>
    /// As values, enumerations are written as numbers, unlike the keys of maps: "Epic" is read and
    /// 3 is written.
    /// </summary>
    [Fact]
    public void Tables_may_name_the_values_of_enumerations() =>
        Assert.Equal("""{"Rarity":3}""", ModelJson.Write(ModelJson.Read<RuneItem>("""{"Rarity":"Epic"}""")));

    [Fact]
    public void Maps_and_lists_keep_the_order_of_the_file()
    {
        // Node 9 comes before node 1 and must stay there. Its "$type" is the last member, so the
        // reader can't rely on finding the type first.
        var tree = ModelJson.Read<SkillTree>("""
            {"SkillNodes":{"9":{"Id":9,"NodeTier":1,"$type":"ZorvaneServer.Model.Model.SkillTree.StatSkillTreeNode, ZorvaneServer.Model"},
                           "1":{"$type":"ZorvaneServer.Model.Model.SkillTree.ActiveSkillReplaceNode, ZorvaneServer.Model","Id":1}}}
            """)!;
        Assert.Equal([9, 1], tree.SkillNodes.Keys);
        Assert.IsType<ActiveSkillReplaceNode>(tree.SkillNodes[1]);
    }

    [Fact]
    public void A_constructors_lists_do_not_hide_that_stored_ones_are_missing()
    {
        // A new record has the lists its constructor made. When one is read, lists missing from
        // the text must not be filled in that way, or IsValid couldn't tell an incomplete record.
        Assert.True(new StateAchievementData { PlayerId = "p" }.IsValid());
        Assert.False(ModelJson.Read<StateAchievementData>("""{"PlayerId":"p"}""")!.IsValid());
    }

    [Theory]
    [InlineData("""{"RankingTableId":"ELO_5v5","PlayerId":"p"}""")]
    [InlineData("""{"PK":"ELO_5v5","SK":"p"}""")]
    [InlineData("""{"PK":"ELO_5v5","SK":"p","RankingTableId":"ELO_5v5","PlayerId":"p"}""")]
    public void A_league_record_reads_from_either_pair_of_keys(string json)
    {
        // Whichever pair the text holds, both are filled afterwards; the third case gives both
        // pairs with the same values.
        var record = ModelJson.Read<ELORecord>(json)!;
        Assert.Equal(("ELO_5v5", "p", "ELO_5v5", "p"), (record.PK, record.SK, record.RankingTableId, record.PlayerId));
    }

    /// <summary>
    /// The cases in turn: a type from outside the model, one of the model that isn't an item, a
    /// number above the Int32 limit of 2147483647, a number without a value in the enumeration, and
    /// a member given twice.
    /// </summary>
    [Theory]
    [InlineData("""[{"$type":"System.IO.FileInfo, System.Runtime"}]""", "$[0]", "System.IO.FileInfo")]
    [InlineData("""[{"$type":"ZorvaneGameServer.Model.PlayerInfo, ZorvaneServer.Model"}]""", "$[0]", "PlayerInfo")]
    [InlineData("""[{"$type":"ZorvaneServer.Model.Model.Equipment.RuneItem, ZorvaneServer.Model","Id":3000000000}]""", "$[0].Id", "Int32")]
    [InlineData("""[{"$type":"ZorvaneServer.Model.Model.Equipment.RuneItem, ZorvaneServer.Model","Rarity":9}]""", "$[0].Rarity", "'9' is not a value of Rarity")]
    [InlineData("""[{"$type":"ZorvaneServer.Model.Model.Equipment.RuneItem, ZorvaneServer.Model","Id":1,"Id":2}]""", "$[0].Id", "Duplicate")]
    public void Bad_input_is_refused_with_file_member_and_reason(string json, string member, string reason)
    {
        var error = Assert.Throws<JsonException>(() => ModelJson.Read<List<ItemBase>>(json, "items.json"));
        Assert.StartsWith("items.json, line 1, ", error.Message);
        Assert.Contains(member, error.Message);
        Assert.Contains(reason, error.Message);
    }

    [Fact]
    public void A_broken_date_is_refused_by_name() =>
        Assert.Contains("$.CreationTime", Assert.Throws<JsonException>(() => ModelJson.Read<PlayerInfo>("""{"CreationTime":"31.12.2030"}""")).Message);
}
