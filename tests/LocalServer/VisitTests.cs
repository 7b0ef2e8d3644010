/*
 * Checks that one player can move between his home server and a friend's without losing or
 * doubling anything. Play starts a game on a server, runs an action in it and returns the save of
 * the folder "player"; as the folder is the same in each call, every Play goes on from what the
 * one before has left. Most tests take such a save as a baseline, visit the other server, come
 * back and let Changes compare the two saves. HaveEverything fills the first save, LookOn lets the
 * game run for a while, and Clock.Ahead, set between two calls, lets leagues end.
 */
using System.Text.Json.Nodes;
using Vellumbra.LocalServer;

namespace Vellumbra.Tests.LocalServer;

/// <summary>Who plays on a friend's server has changed nothing at home but what he did there.</summary>
public sealed class VisitTests : HostFixture
{
    private const int Seeds = 3;
    private const int Archer = 1;
    private const int Sunguard = 29;

    /// <summary>Work that goes on: where the first order can't be made, the next one begins.</summary>
    private const string Work = "LastItemStartTimeUTC";

    /// <summary>
    /// Changes leaves out what contains this name, since the place on each server may well differ
    /// between two saves.
    /// </summary>
    private const string Places = nameof(StateLevelData.PlacesByServer);

    /// <summary>
    /// Read anew at each use, as every Play starts another game and a manager kept from an earlier
    /// one could belong to a game that has ended.
    /// </summary>
    private static HeroManager Heroes => HeroManager.Instance;

    private static ItemManager Items => ItemManager.Instance;

    /// <summary>The player has everything that the newer version knows, and spends a while where it isn't known.</summary>
    /// <param name="isNewerAtHome">Else his friend has the newer version.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_look_at_another_version_leaves_no_trace(bool isNewerAtHome)
    {
        using var newer = StartServer(host: "newer");
        Play(newer, !isNewerAtHome, HaveEverything);
        // The baseline comes from a second start with the same short look on as the saves compared
        // with it, so what a start changes by itself doesn't count as a trace.
        var before = Play(newer, !isNewerAtHome, LookOn);
        for (var seed = 1; seed <= Seeds; seed++)
        {
            var older = LesserTables.Draw(seed);
            using (var server = StartServer(older, host: "older"))
            {
                // The lesser server takes the role that the newer one hasn't. Where it is the
                // home, the game also gets a pack with the lesser tables, so that both sides know
                // equally little; on a visit the game keeps its own content.
                Play(server, isNewerAtHome, LookOn, isNewerAtHome ? null : LesserTables.PackOf(older));
            }

            // The baseline stays the same for all seeds, while the player's folder goes on. A
            // trace left by seed 1 would still be there at seed 2, so the test stops at the first
            // seed with a change and names it.
            var changes = Changes(before, Play(newer, !isNewerAtHome, LookOn));
            Assert.True(changes.Count == 0, $"Seed {seed}:\n{string.Join('\n', changes)}");
        }
    }

    [Fact]
    public void What_a_guest_does_holds_at_home_and_nothing_else_has_changed()
    {
        using var home = StartServer();
        Play(home, isAway: false, HaveEverything);
        var before = Play(home, isAway: false, LookOn);
        // Beginnings of the paths that have to change. The two counts are known beforehand, while
        // the places of the heroes are added during the visit, when it is clear who they are.
        List<string> done = ["StateLootData.StackableItems[0].Count", "StateLootData.StackableItems[1].Count"];
        using (var friend = StartServer(LesserTables.Draw(seed: 4), host: "friend"))
        {
            Play(friend, isAway: true, () =>
            {
                // The walker is the first hero who wears something on his feet. He may be the
                // pupil himself, which does no harm, as the two paths differ below the hero.
                var (pupil, walker) = (Heroes.Heroes[0], Heroes.Heroes.Find(hero => hero.EquippedItems.ContainsKey(EquipmentSlot.Feet))!);
                Heroes.ResetHeroSkillTree(pupil);
                walker.EquippedItems.Remove(EquipmentSlot.Feet);
                done.AddRange([$"{PlaceOf(pupil)}.Jobs[0]", $"{PlaceOf(walker)}.Equipment.Feet"]);
            });
        }

        // The player's power follows from the rest.
        var changes = Changes(before, Play(home, isAway: false, LookOn)).FindAll(change => !change.StartsWith("PlayerInfo.Power"));
        // Both directions are needed: first no change may lie outside the expected paths, then
        // each expected path must have a change. Paths are compared by their beginning, so
        // "Jobs[0]" covers whatever has changed below that job.
        Assert.Empty(changes.FindAll(change => !done.Exists(change.StartsWith)));
        Assert.All(done, place => Assert.Contains(changes, change => change.StartsWith(place)));

        // Finds the hero's position in the list of the baseline, as paths go by position and not
        // by id. A hero without a saved "Id" is taken for number 0, because members with their
        // default value are left out of the save.
        string PlaceOf(JobBasedHeroViewModel hero) =>
            $"StateHeroData.PlayerHeroes[{before["StateHeroData"]["PlayerHeroes"]!.AsArray().Index().First(one => ((int?)one.Item!["Id"] ?? 0) == hero.Id).Index}]";
    }

    /// <summary>Home has fewer jobs than the friend, and the player has only one hero.</summary>
    /// <param name="isFirstJob">He has never had another.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_has_taken_up_a_friends_job_can_still_play_at_home(bool isFirstJob)
    {
        var older = WithoutSunguard();
        using var home = StartServer(older);
        using var friend = StartServer(host: "friend");
        // The baseline is taken on the friend's server here, since only there the new job is
        // known. The stop at home that follows has to get ready without it and must leave it in
        // the save.
        var before = Play(friend, isAway: true, () =>
        {
            var hero = Heroes.Heroes.Single();
            hero.ChangeJob(HeroFactory.Instance.GetJob(Sunguard));
            // With isFirstJob only the Sunguard remains, so at home the hero has no job that is
            // known there. Otherwise the condition is false for each job and his earlier one stays
            // to fall back on.
            hero.Jobs.RemoveAll(job => isFirstJob && !job.IsActive);
        });
        Play(home, isAway: false, LookOn, LesserTables.PackOf(older));
        Assert.Empty(Changes(before, Play(friend, isAway: true, LookOn)));
    }

    /// <summary>Where nobody knows a Sunguard he is an Archer, and is given a bow.</summary>
    [Fact]
    public void In_his_own_job_a_hero_has_his_own_weapon_again()
    {
        using var home = StartServer();
        using var friend = StartServer(WithoutSunguard(), host: "friend");
        int sword = 0, bow = 0;
        Play(home, isAway: false, () =>
        {
            var hero = Heroes.Heroes.Single();
            // Taking both jobs in turn puts both on the hero's list and leaves the Sunguard
            // active. With the others removed, the Archer is the only one of his jobs that the
            // friend's server knows.
            hero.ChangeJob(HeroFactory.Instance.GetJob(Archer));
            hero.ChangeJob(HeroFactory.Instance.GetJob(Sunguard));
            hero.Jobs.RemoveAll(job => job.Job.Id is not (Archer or Sunguard));
            sword = Give(EquipmentType.WeaponMelee1H);
        });
        Play(friend, isAway: true, () =>
        {
            // The sword is neither worn nor among the free things here, so it can't be given away
            // while its job is unknown.
            Assert.Empty(Heroes.Heroes[0].EquippedItems);
            Assert.Empty(Items.GetPlayerItems(false));
            bow = Give(EquipmentType.WeaponBow);
        });
        // A second visit finds the bow still worn and nothing free. Back at home the sword is in
        // his hand again, and the bow, which came along from the visit, is the one free thing.
        Play(friend, isAway: true, () => Assert.Equal((bow, 0), (Worn(), Items.GetPlayerItems(false).Count)));
        Play(home, isAway: false, () => Assert.Equal((sword, bow), (Worn(), Items.GetPlayerItems(false).Single().Id)));

        // Single also checks that exactly one thing is worn: it throws for none and for several.
        static int Worn() => Heroes.Heroes[0].EquippedItems.Single().Value.Id;

        static int Give(EquipmentType type)
        {
            Items.AddItem(Items.ItemIndex.Values.OfType<EquipmentItem>().First(item => item.EquipmentType == type).Id, 1);
            // The thing just added is the last in the list. What is returned is the id of this
            // owned thing, not that of its definition, so it can be found again in later games.
            Heroes.Heroes[0].Equip(EquipmentSlot.RightHand, Items.PlayerItems[^1]);
            return Worn();
        }
    }

    /// <param name="zone">With a map, or for survival, where the fight goes on by itself.</param>
    [Theory]
    [InlineData(5)]
    [InlineData(10)]
    public void A_zone_waits_where_it_was_entered(int zone)
    {
        using var home = StartServer();
        using var friend = StartServer(host: "friend");
        var before = Play(home, isAway: false, () =>
        {
            Veteran.Grow(20);
            Enter(zone);
            LookOn();
        });
        var there = Play(friend, isAway: true, () =>
        {
            // The zone entered at home must not follow him to a server where he has been in none
            // yet.
            Assert.False(StageManager.Instance.IsInZone());
            LookOn();
            StageManager.Instance.SelectWorld(StageManager.Instance.WorldDefinitions[1]);
            // Enter takes its zone from world 0, whichever world was selected before. Zone 3 is
            // neither of those used at home, 5 and 10, so places mixed up between the servers
            // would show.
            Enter(3);
        });
        // Nothing is done in these two games, so that the save shows the place as it was loaded,
        // before a fight that goes on by itself can move it much.
        Assert.Equal(Place(before), Place(Play(home, isAway: false, () => { })));
        Assert.Equal(Place(there), Place(Play(friend, isAway: true, () => { })));

        static void Enter(int zone)
        {
            var world = StageManager.Instance.WorldDefinitions[0];
            StageManager.Instance.EnterZone(world, world.ZoneDefinitions[zone], null, ZoneMode.Normal, autoConquest: false);
        }

        // Joins world and progress into one text for a plain comparison. A world id that is left
        // out of the save prints as nothing, but the progress has to be there.
        static string Place(Dictionary<string, JsonNode> saved) =>
            $"{saved["StateLevelData"]["CurrentWorldDefinitionId"]}: {saved["StateLevelData"]["CurrentZoneProgress"]!.ToJsonString()}";
    }

    /// <summary>The player is in a league of the friend's server when the one at home ends.</summary>
    [Fact]
    public void A_league_at_home_counts_after_a_visit()
    {
        using var home = StartServer();
        using var friend = StartServer(host: "friend");
        Play(home, isAway: false, WinInLeague);
        Play(friend, isAway: true, () => Ask(server => server.JoinTournement(ServerManager.GetPlayerId())));
        // Set between two games, so the next start already finds the league at home ended, while
        // the player's latest league is the friend's.
        Clock.Ahead = TimeSpan.FromHours(25);
        Play(home, isAway: false, () => CountLeague(inAll: 1));
    }

    /// <summary>The friend's server goes away before the next league begins there, and comes back when one at home has ended, too.</summary>
    [Fact]
    public void A_league_counts_once_although_its_server_still_has_the_player_in_it()
    {
        using var home = StartServer();
        using var friend = StartServer(host: "friend");
        Play(friend, isAway: true, WinInLeague);
        Play(home, isAway: false, WinInLeague);
        Clock.Ahead = TimeSpan.FromHours(25);
        Play(friend, isAway: true, () => CountLeague(inAll: 1));
        Play(home, isAway: false, () => CountLeague(inAll: 2));
        // Both servers are visited once more after their leagues were counted. The total has to
        // stay 2; if either league were taken again it would be 3.
        Play(friend, isAway: true, () => CountLeague(inAll: 2));
        Play(home, isAway: false, () => CountLeague(inAll: 2));
    }

    /// <summary>
    /// Runs the request on a thread of the pool and blocks until it is done, so the next step of a
    /// test finds its result. A failure arrives here as an AggregateException.
    /// </summary>
    private static void Ask(Action<ServerManager> question) => Task.Run(() => question(ServerManager.Instance)).Wait();

    private static void WinInLeague() => Ask(server =>
    {
        // Joining returns the league with its players, from which the opponent is picked: the
        // first who isn't the player himself. Each of the twelve wins is awaited before the next
        // is sent, so they arrive one by one.
        var (me, league) = (ServerManager.GetPlayerId(), server.JoinTournement(ServerManager.GetPlayerId()));
        for (var i = 0; i < 12; i++)
        {
            server.SendPvpBattleResult(me, league.Players!.First(one => one.PlayerId != me).PlayerId, league.PK!, attackerWon: true, 400, null).Wait();
        }
    });

    /// <summary>"Exchange All" takes all that is free.</summary>
    [Fact]
    public void What_is_in_use_at_home_is_not_free_where_nobody_can_use_it()
    {
        using var home = StartServer();
        List<OwnedItem> things = [];
        var wearer = "";
        Play(home, isAway: false, () =>
        {
            Veteran.Grow(20);
            foreach (var boots in Items.ItemIndex.Values.OfType<EquipmentItem>().Where(item => item is { EquipmentType: EquipmentType.Feet, Rarity: Rarity.Legendary }))
            {
                Items.AddItem(boots.Id, 1);
                things.Add(Items.PlayerItems[^1]);
            }

            var hero = Heroes.Heroes.First(one => one.IsOpen(EquipmentSlot.Feet));
            hero.Equip(EquipmentSlot.Feet, things[0]);
            wearer = hero.ActiveJob.Job.Name;
            // Of the three pairs the first is worn and the third has given its look to the second,
            // which leaves only the second free. A fourth legendary pair in the tables would be
            // free, too, and fail the next line.
            Items.ApplyTransmog(things[1], things[2]);
            Assert.Equal([things[1]], Free());
        });

        // The one pair is of no use to its wearer there, the other pair's look belongs to what is not known.
        var content = ServerContent.OfPack();
        Change("job_definitions", $"{wearer}.json", job => job["UsableEquipmentTypes"]!.AsArray().RemoveAll(type => (string?)type == "Feet"));
        Change("item_definitions", "ItemDefinitions.json", table => table.AsArray().RemoveAll(item => (int?)item!["Id"] == things[1].ItemId));
        using var friend = StartServer(content, host: "friend");
        // The second pair isn't known here and so can't be listed. The first and the third are
        // known, but must count as in use although the reason for it can't be seen on this server.
        Play(friend, isAway: true, () => Assert.Empty(Free()));

        // Compares by id, because the things were noted in the game at home and a later game has
        // loaded objects of its own. The query runs afresh each time it is read, so it shows the
        // game that is running then.
        IEnumerable<OwnedItem> Free() => things.Where(thing => Items.GetPlayerItems(false).Exists(item => item.Id == thing.Id));

        // The bundles hold their tables as text, so a table is parsed, changed and written back.
        // This happens before the friend's server is started with the content.
        void Change(string bundle, string file, Action<JsonNode> change)
        {
            var table = JsonNode.Parse(content.Bundles[bundle][file])!;
            change(table);
            content.Bundles[bundle][file] = table.ToJsonString();
        }
    }

    /// <summary>The friend's server still knows him by his older name, and somebody else by the new one.</summary>
    [Fact]
    public void A_name_that_was_taken_at_home_stays_after_a_visit()
    {
        using var home = StartServer();
        using var friend = StartServer(host: "friend");
        var luna = "";
        // Another player takes the name on the friend's server, and his game ends before the first
        // Play begins. Only his id is kept, to tell him from the player later.
        using (StartVeteran(friend.Url, "Luna"))
        {
            luna = ServerManager.GetPlayerId();
        }

        Play(home, isAway: false, () => ServerManager.Instance.RenamePlayer("Maren"));
        Play(friend, isAway: true, LookOn);
        Play(home, isAway: false, () => ServerManager.Instance.RenamePlayer("Luna"));
        // By now the friend's server has seen the player as Maren, and Luna is somebody else
        // there. He is told about the name Maren, but keeps Luna as his own. The two calls of
        // AddFriend show that ids decide and not names: his own is refused, the other Luna's is
        // accepted.
        Play(friend, isAway: true, () =>
        {
            Hand.Until(Engine.Current, () => TransientNotifcationPopup.Instance.Object.GetAllBelow<Label>().Exists(label => label.Text.Contains("MAREN")));
            Assert.Equal("LUNA", ServerManager.Instance.PlayerInfo.Name);
            Assert.False(SocialManager.Instance.AddFriend(ServerManager.GetPlayerId()));
            Assert.True(SocialManager.Instance.AddFriend(luna));
        });
    }

    /// <summary>
    /// Asks the server to complete the league and compares the two totals, which are equal because
    /// each league here was won. The first check matters for repeated visits: there is still a
    /// league that could be counted, so an unchanged total isn't due to a missing one.
    /// </summary>
    private static void CountLeague(int inAll)
    {
        Assert.NotNull(ServerManager.Instance.PlayerInfo.PvpLeagueId);
        Ask(server => server.CompletePvpTournement());
        LookOn();
        Assert.Equal((inAll, inAll), (GameStats.AllTimeStatistics[PlayerStatistic.TournamentsPlayed], ServerManager.Instance.PlayerInfo.TotalTournementWins));
    }

    /// <summary>
    /// The job goes together with its skill tree and its mastery tree, so no tree is left behind
    /// for a job that isn't there.
    /// </summary>
    private static ServerContent WithoutSunguard()
    {
        var content = ServerContent.OfPack();
        content.Bundles["job_definitions"].Remove("Sunguard.json");
        content.Bundles["job_skill_definitions"].Remove("SunguardSkillTree.json");
        content.Bundles["job_skill_definitions"].Remove("SunguardMasteryTree.json");
        return content;
    }

    private static void LookOn() => Watch(2);

    /// <summary>
    /// Asks for losses in both directions, so that what was added is found as well as what is gone.
    /// Ongoing work and the places by server are dropped, as they may change without anything being
    /// wrong.
    /// </summary>
    private static List<string> Changes(Dictionary<string, JsonNode> before, Dictionary<string, JsonNode> after) =>
        [.. SavedGame.Lost(before, after).Concat(SavedGame.Lost(after, before)).Where(change => !change.Contains(Work) && !change.Contains(Places))];

    /// <summary>Starts a game, does something in it and ends it.</summary>
    /// <returns>What was saved then.</returns>
    private Dictionary<string, JsonNode> Play(GameServer server, bool isAway, Action play, ContentPack? content = null)
    {
        // The wait also ends when a dialog opens, so a start that is refused doesn't run into a
        // timeout; the check below then fails with the text of that dialog.
        using var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady || OkayDialog.Instance.IsOpen, isAway: isAway, content: content);
        Assert.True(ManagersInitializer.IsGameReady, OkayDialog.Instance.DialogText.Text);
        play();
        // The save is read before the game is disposed, since the returned value is worked out
        // before the using ends.
        return SavedGame.Save(FolderOf("player"));
    }

    private static void HaveEverything()
    {
        Veteran.Grow(30);
        var (stages, workshops, loot, awards) = (StageManager.Instance, WorkshopManager.Instance, LootManager.Instance, AchievementManager.Instance);
        awards.GetOpenAchievements(AchievementType.Campaign).FindAll(awards.IsComplete).ForEach(award => awards.TryCollect(award));
        loot.CollectLoginBonus();
        foreach (var offer in ShopManager.Instance.TimedShopItemDefinitions)
        {
            loot.AddTotalPurchase($"{offer.Id}");
            loot.AddShopItemPurchasesToday(offer.Id, 1);
        }

        foreach (var dungeon in stages.DungeonDefinitions.Keys)
        {
            stages.DungeonProgressById[dungeon] = new() { DungeonId = dungeon, Rank = 5, CompletionCountByRank = new() { [1] = 2 } };
        }

        // Each orb leaves the queue when it is given, so no two heroes share one. When the queue
        // is empty, the remaining heroes go without.
        var orbs = new Queue<OwnedItem>(Items.PlayerItems.Where(item => ItemHelper.GetItemBase(item) is MasteryOrbBase));
        foreach (var hero in Heroes.Heroes)
        {
            var first = hero.ActiveJob.Job;
            // The hero takes up a second job, has its trees filled, and goes back to his first,
            // whose trees are filled as well. The skills are assigned after that, because the
            // unlocked nodes are those of the first job again.
            hero.ChangeJob(HeroFactory.Instance.GetPossibleJobs(hero.Jobs)[0]);
            SkillTreeHelper.MaxOutSkillTrees(hero);
            hero.SetJob();
            hero.ChangeJob(first);
            SkillTreeHelper.MaxOutSkillTrees(hero);
            hero.ActiveJob.Stats.AssignedSkillIds = [.. hero.GetUnlockedActiveSkillNodes().Take(3).Select(node => node.Id)];
            if (orbs.TryDequeue(out var orb))
            {
                hero.ActiveJob.MasteryOrbs[0] = orb.Id;
            }

            foreach (var slot in ItemManager.EquipmentUsableInSlot.Keys)
            {
                // A slot for which the first job has nothing stays empty. The upgrade level is set
                // before the item is put on.
                if (Items.GetEquipmentItems(slot, first).FirstOrDefault() is { } item)
                {
                    item.ItemUpgradeLevel = ItemHelper.GetMaxUpgradeLevel(item);
                    hero.Equip(slot, item);
                }
            }

            hero.Refresh();
        }

        var runes = Items.GetRuneItems(true);
        foreach (var key in Enum.GetValues<FormationKey>())
        {
            // The remainder gives each formation another order of heroes. For a key of value 1,
            // the ids 1 to 6 yield 3, 6, 9, 1, 4, 7, so hero 4 comes first; for 2 they yield 4, 8,
            // 1, 5, 9, 2, and hero 3 does. The limit is asked for level 30, to which the player
            // has grown above.
            var team = Heroes.Heroes.OrderBy(hero => hero.Id * ((int)key + 2) % 11).Take(FormationManager.GetMaxHeroes(key, 30)).ToList();
            Heroes.SaveFormation(key, new()
            {
                HeroIdByPosition = team.Index().ToDictionary(one => one.Index, one => one.Item.Id),
                HeroIdsOfActiveSpells = [.. team.Take(SpellManager.SlotCount).Select(hero => hero.Id)],
                RuneIdByPosition = runes.Take(6).Index().ToDictionary(one => one.Index, one => one.Item.Id),
            }, save: false);
        }

        Heroes.SetActiveFormationKey(FormationKey.PVE_1, FormationKey.PVE_2);
        Heroes.SetAvatarHero(Heroes.Heroes[3]);
        Heroes.SetRecruitableHeroes(HeroFactory.Instance.GetNewHeroes(1, premium: true));
        // A million of everything that is merely counted. Equipment, runes and orbs are left out,
        // as are the two items with special ids.
        foreach (var item in Items.ItemIndex.Values.Where(item => item is not (EquipmentItem or RuneItem or MasteryOrbBase or { Id: ItemHelper.EXPERIENCE_ITEM_ID or ItemHelper.REFERRAL_ITEM_ID })))
        {
            Items.AddItem(item.Id, 1e6, notify: false);
        }

        workshops.AddNewWorkshop();
        // Takes every twentieth blueprint. Index then numbers those chosen anew, so blueprints 0,
        // 20 and 40 get 0, 1 and 2 and go to the workshops 0, 1 and 0 in turn.
        foreach (var (i, blueprint) in workshops.Blueprints.Where((_, i) => i % 20 == 0).Index())
        {
            workshops.AddBlueprint(blueprint.Id, 2, notify: false);
            workshops.StartProduction(workshops.Workshops[i % 2], blueprint, 1);
        }

        workshops.StartProduction(workshops.AddNewWorkshop(), Items.GetEquipmentItems(true).Find(item => item.ItemUpgradeLevel == 0)!, 3);
        Items.ApplyTransmog(Items.GetEquipmentItems(true)[0], Items.GetEquipmentItems(false)[0]);
        foreach (var world in stages.WorldDefinitions.Values)
        {
            // Whoever sees a world gets what its stars have brought.
            stages.SelectWorld(world);
            LookOn();
        }

        foreach (var world in stages.WorldDefinitions.Values)
        {
            stages.EnterZone(world, world.ZoneDefinitions[0], null, ZoneMode.Normal, autoConquest: false);
        }

        OkayDialog.Instance.Close();
    }
}
