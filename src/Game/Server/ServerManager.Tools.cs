/*
 * Makes and refreshes computer-played players: their records are built or read, the managers'
 * caches filled, defence formations and power worked out, and the results saved to the server.
 * Order matters throughout, because ratings and built heroes are asked for by player id alone, so
 * the items must be cached first, and power of a defence can be read only once SetDefence has
 * stored the formation. Recalculations are routines that wait for slow requests and then handle
 * one player a frame. League entry is done by recording a draw against the player who is logged
 * in.
 */
namespace Vellumbra.Server;

/// <summary>
/// For those who look after a game server: players that the computer plays, made and kept up to date. The server allows it
/// only when it was started with its tools. Run the routines on any component.
/// </summary>
public partial class ServerManager
{
    /// <summary>
    /// Both the number of heroes made for a new player and the most that a recalculated classic
    /// defence holds.
    /// </summary>
    private const int HeroesOfAPlayer = 9;
    /// <summary>
    /// Limits how many players' heroes and loot are asked for at once: 250 players are read as 100,
    /// 100 and 50.
    /// </summary>
    private const int BatchSize = 100;

    /// <summary>Makes a player with heroes, items and runes of chance, sends it to the server and enters it in both leagues.</summary>
    /// <returns>Ends when the leagues know the player.</returns>
    public Task AddELOPvpPlayers(IReadOnlyList<JobTypeDefinition> jobDefinitions, IReadOnlyList<EquipmentItem> equipmentItems)
    {
        // The level scales everything else. At level 40 the player gets 520 to 640 games played
        // and 240 to 400 won; since 10 times the level is below 13 times, wins can't exceed games.
        var (id, level) = (Guid.NewGuid().ToString(), Chance.Game.Range(32, 50));
        var player = new PlayerInfo
        {
            PlayerId = id,
            Name = NameHelper.GetRandomName().ToUpperInvariant(),
            CaptainLevel = level,
            CompletedTutorialIds = [],
            HasBeenPromptedToRate = true,
            AllTimeStatistics = new()
            {
                [PlayerStatistic.PvpGamesPlayed] = Chance.Game.Range(13 * level, 16 * level),
                [PlayerStatistic.PvpGamesWon] = Chance.Game.Range(6 * level, 10 * level),
            },
        };
        var heroes = new StateHeroData
        {
            PlayerId = id,
            PlayerHeroes = RandomGenerator.GetRandomHeroes(jobDefinitions, equipmentItems, HeroesOfAPlayer, 8 * level, 16 * level, 1, 3),
            HeroIdsOfActiveSpells = [],
            RecruitableHeroes = [],
        };
        // Must come before the formations are made, as they refer to heroes by these ids.
        Number(heroes);
        var loot = new StateLootData { PlayerId = id, Items = [], EquippedRunes = [], OfflineLootPerMinute = [], ShopItemsPurchasedToday = [], LoginBonusRewardByDay = [] };
        Arm(heroes, loot, equipmentItems);
        // Lets GetLootData find the items of the new id without asking the server, which has not
        // been sent them yet.
        LootDataCache[id] = loot;
        ItemManager.Instance.CachePlayerItems(loot);
        ShowFirstHero(player, heroes);
        // Sums all heroes, active or not, straight from their ratings. The two recalculations use
        // GetPowerOfDefence instead, which counts the formation with its runes.
        player.Power = heroes.PlayerHeroes.Sum(hero => HeroFactory.Instance.GetPowerRating(hero, id, includeZoneBonuses: false));
        var active = heroes.PlayerHeroes.FindAll(hero => hero.IsActive);
        // The list of spells is empty here, not null, so SetDefence takes it as it is and draws no
        // casters. The next call leaves it out and gets three at random.
        SetDefence(player, FormationKey.CLASSIC_PVP_DEFENCE, active, loot, heroes.HeroIdsOfActiveSpells);
        SetDefence(player, FormationKey.ELO_5V5_PVP_DEFENCE, [.. active.OrderByDescending(hero => hero.CharacterLevel).Take(5)], loot);
        SavePlayerInfo(player, localOnly: false, forceSyncFromServer: false);
        SaveHeroData(heroes, localOnly: false);
        SaveLootData(loot, localOnly: false);
        // Only the league entries run on a worker; everything above has run on the caller's
        // thread. A failed entry shows in the returned task, so it should be awaited.
        return Task.Run(() =>
        {
            foreach (var league in PvpConstants.RankedLeagues.Values)
            {
                SaveEloBattleRecord(id, GetPlayerId(), league, WinningPlayer.Draw);
            }
        });
    }

    /// <summary>Works out power and defence of all players of the present tournament, the leaderboards and the last week.</summary>
    public IEnumerator<Wait> RecalculatePlayersPower()
    {
        // GetNotedPlayers makes several blocking requests, so it runs on a worker while the
        // routine waits.
        var asking = Task.Run(GetNotedPlayers);
        yield return Wait.For(asking);
        var players = asking.Result;
        Log.Info($"{players.Count} retrieved.");
        var done = 0;
        foreach (var batch in players.Chunk(BatchSize))
        {
            var batchIds = batch.Select(player => player.PlayerId).ToList();
            // ToDictionary throws on a repeated id; GetNotedPlayers has already made the ids
            // distinct.
            var reading = Task.Run(() => (GetHeroData(batchIds).ToDictionary(record => record.PlayerId), GetLootData(batchIds).ToDictionary(record => record.PlayerId)));
            yield return Wait.For(reading);
            var (heroes, loot) = reading.Result;
            // Players without heroes or without loot are passed over and not counted, so the last
            // "Completed" may stay below the total.
            foreach (var player in batch.Where(player => heroes.ContainsKey(player.PlayerId) && loot.ContainsKey(player.PlayerId)))
            {
                var (own, items) = (heroes[player.PlayerId], loot[player.PlayerId]);
                ItemManager.Instance.CachePlayerItems(items);
                HeroManager.Instance.CacheOpponentHeroes(own);
                // The list is finished before any position changes, so the ratings all rest on the
                // heroes as they were read.
                var strongest = own.PlayerHeroes
                    .Select(hero => (Hero: hero, Power: HeroFactory.Instance.GetPowerRating(hero, player.PlayerId, includeZoneBonuses: false)))
                    .OrderByDescending(one => one.Power).Take(HeroesOfAPlayer).ToList();
                foreach (var (position, one) in strongest.Index())
                {
                    // Positions run from 0 to 8 in order of power. SetDefence uses them as keys,
                    // and two heroes at one position would make it throw. The hero records are not
                    // saved in this routine; the new places reach the server in the player's
                    // formations.
                    one.Hero.FormationPosition = position;
                }

                SetDefence(player, FormationKey.CLASSIC_PVP_DEFENCE, [.. strongest.Select(one => one.Hero)], items);
                SetDefence(player, FormationKey.ELO_5V5_PVP_DEFENCE, [.. strongest.Take(5).Select(one => one.Hero)], items);
                // Needs the classic formation set just above, and the items and heroes cached at
                // the start of the loop.
                player.Power = GetPowerOfDefence(player);
                SavePlayerInfo(player, localOnly: false, forceSyncFromServer: false);
                Log.Info($"Completed {++done}/{players.Count}.");
                yield return Wait.Frame;
            }
        }
    }

    /// <summary>Makes the computer's players anew from the heroes they have.</summary>
    public IEnumerator<Wait> RecalculateAIPlayersStats()
    {
        var asking = Task.Run(() =>
        {
            // No answer counts as an empty list. Repeated players are dropped, as each is to be
            // handled once.
            var players = (requests.ExecuteRequest<List<PlayerInfo>>(HttpMethod.Get, $"playerinfo/aiplayers") ?? []).DistinctBy(player => player.PlayerId).ToList();
            var ids = players.ConvertAll(player => player.PlayerId);
            return (players, GetHeroData(ids), GetLootData(ids));
        });
        yield return Wait.For(asking);
        var (players, allHeroes, allLoot) = asking.Result;
        Log.Info($"{players.Count} retrieved.");
        foreach (var (done, player) in players.Index())
        {
            // Single demands exactly one record for the player. A missing or doubled one throws
            // and ends the routine, unlike RecalculatePlayersPower, which skips such a player.
            var heroes = allHeroes.Single(record => record.PlayerId == player.PlayerId);
            var loot = allLoot.Single(record => record.PlayerId == player.PlayerId);
            ItemManager.Instance.CachePlayerItems(loot);
            HeroManager.Instance.CacheOpponentHeroes(heroes);
            heroes.PlayerHeroes.ForEach(hero => SkillTreeHelper.DebugRandomiseSkillTree(hero, -1, 1));
            // The formations below store these new ids, so the heroes have to be saved along with
            // the player or the two would disagree.
            Number(heroes);
            ShowFirstHero(player, heroes);
            // Dated a year ahead of the game's clock, so a comparison by LastUpdated finds it
            // newer than a record stamped today.
            player.LastUpdated = GetServerNow().AddDays(365);
            // Nine heroes give 33, one gives 1. The range for completed zones follows from it, 99
            // to 198 at level 33, but TryAdd leaves a number that is already there.
            player.CaptainLevel = (4 * heroes.PlayerHeroes.Count) - 3;
            (player.AllTimeStatistics ??= []).TryAdd(PlayerStatistic.ZonesCompleted, Chance.Game.Range(3 * player.CaptainLevel, 6 * player.CaptainLevel));
            var active = heroes.PlayerHeroes.FindAll(hero => hero.IsActive);
            SetDefence(player, FormationKey.CLASSIC_PVP_DEFENCE, active, loot, heroes.HeroIdsOfActiveSpells);
            // Five of the active heroes by chance, where the other two routines take the highest
            // by level or by power.
            SetDefence(player, FormationKey.ELO_5V5_PVP_DEFENCE, RandomGenerator.Random(active, 5, allowDuplicates: false, null), loot);
            player.Power = GetPowerOfDefence(player);
            SaveHeroData(heroes, localOnly: false);
            SavePlayerInfo(player, localOnly: false, forceSyncFromServer: false);
            Log.Info($"Completed {done + 1}/{players.Count}.");
            yield return Wait.Frame;
        }
    }

    /// <summary>Enters the strongest players in the league of nine against nine.</summary>
    public IEnumerator<Wait> AddTop200To9v9ELO()
    {
        // The requests run inside the wait, one player after another. An answer without a
        // leaderboard throws, and an exception on the way leaves the remaining players unentered.
        yield return Wait.For(() =>
        {
            foreach (var player in GetLeaderboard(GetPlayerId(), LeaderboardType.Power, 200)!.Leaderboard!)
            {
                SaveEloBattleRecord(player.PlayerId, GetPlayerId(), PvpConstants.ELO_9v9_ID, WinningPlayer.Draw);
            }
        });
    }

    /// <summary>Those of the present tournament, the leaderboards and the last week.</summary>
    private List<PlayerInfo> GetNotedPlayers()
    {
        // Lazy: the leaderboards, up to 500 rows of each type, are only asked for when the ids are
        // made into a list below.
        var ids = JoinTournement(GetPlayerId()).Players!.Select(row => row.PlayerId)
            .Concat(Enum.GetValues<LeaderboardType>().SelectMany(type => GetLeaderboard(GetPlayerId(), type, 500)!.Leaderboard!.Select(row => row.PlayerId)));
        var known = GetPlayerInfo(ids.Distinct().ToList());
        // The span is given in minutes: 7 * 24 * 60 = 10080, a week.
        var recent = requests.ExecuteRequest<List<PlayerInfo>>(HttpMethod.Get, $"system/getplayers/lastupdated/{7 * 24 * 60}") ?? [];
        // Recent players come first, so for one who is in both lists DistinctBy keeps the recent
        // copy. Blank ids go, because the callers use the id as a key.
        return [.. recent.Concat(known).Where(player => !string.IsNullOrWhiteSpace(player.PlayerId)).DistinctBy(player => player.PlayerId)];
    }

    /// <summary>
    /// Makes each id the hero's index in the list, 0 to 8 for nine heroes, whatever it was before.
    /// </summary>
    private static void Number(StateHeroData heroes)
    {
        foreach (var (id, hero) in heroes.PlayerHeroes.Index())
        {
            hero.Id = id;
        }
    }

    /// <summary>Weapons and armour for each hero, and a rune in about every other of the six slots.</summary>
    private static void Arm(StateHeroData heroes, StateLootData loot, IEnumerable<EquipmentItem> equipmentItems)
    {
        var candidates = equipmentItems.Where(item => item.Rarity < Rarity.Legendary && UiUtils.GetItemIcon(item) != null).ToList();
        // Min and Max throw on an empty list, so there must be at least one hero. The two levels
        // bound the equipment and the runes alike.
        var (lowest, highest) = (heroes.PlayerHeroes.Min(hero => hero.CharacterLevel), heroes.PlayerHeroes.Max(hero => hero.CharacterLevel));
        var next = 0;
        foreach (var hero in heroes.PlayerHeroes)
        {
            loot.Items.AddRange(RandomGenerator.RandomlyEquipHero(hero, candidates, next, lowest, highest, loot.PlayerId).ToModelRecord());
            // Keeps item ids unique within the record: after items 0 to 4 the next hero's start
            // from 5.
            next = loot.Items.Max(item => item.Id) + 1;
        }

        for (var slot = 0; slot < 6; slot++)
        {
            // Two separate draws: with even chances a slot gets a common rune in about 45 of 100
            // cases, an epic one in 5, and stays empty in 50. It also stays empty if no rune is
            // found.
            if (Chance.Game.Value >= 0.5f && ItemManager.Instance.GetRandomRuneItem(Chance.Game.Value < 0.9f ? Rarity.Common : Rarity.Epic) is { } rune)
            {
                var item = OwnedItem.ToModel(ItemHelper.CreateOwnedItem(rune, Chance.Game.Range(lowest, highest), 0));
                item.Id = next;
                loot.Items.Add(item);
                // Runes go on with the same counter as the equipment. With next at 27, the item
                // gets id 27, the slot points to 27, and the following rune gets 28.
                loot.EquippedRunes[slot] = next++;
            }
        }
    }

    /// <summary>
    /// Gives the player the looks of the first hero, with the equipped items applied over the job's
    /// default equipment. The list must not be empty, and the items must be equipped and cached
    /// before.
    /// </summary>
    private static void ShowFirstHero(PlayerInfo player, StateHeroData heroes)
    {
        var first = HeroFactory.Instance.Build(heroes.PlayerHeroes[0], player.PlayerId);
        player.AvatarBodyParts = first.BodyParts;
        player.AvatarEquipment = CharacterAppearanceBuilder.ApplyEquippedItems(first.ActiveJob.Job.DefaultEquipment, first.EquippedItems, apply: true);
    }

    /// <summary>With the runes of the formation.</summary>
    private static double GetPowerOfDefence(PlayerInfo player)
    {
        // Makes the classic defence the active formation for this player in the shared
        // FormationManager, and it stays so afterwards. GetFormationHeroes is given no formation,
        // so this has to come first; without a stored classic defence it throws.
        FormationManager.Instance.SetActiveFormation(player.PlayerId, FormationKey.CLASSIC_PVP_DEFENCE, player.HeroFormations![FormationKey.CLASSIC_PVP_DEFENCE]);
        return FormationManager.Instance.GetFormationHeroes(player.PlayerId).Values.Sum(hero => hero.PowerRating);
    }

    /// <param name="player">Whose defence it is.</param>
    /// <param name="key">For which battles.</param>
    /// <param name="heroes">Who defends, each at the place that the record names.</param>
    /// <param name="loot">Holds the runes.</param>
    /// <param name="casters">Whose spells are cast; three of the heroes if nothing is said.</param>
    private static void SetDefence(PlayerInfo player, FormationKey key, List<JobBasedHeroModel> heroes, StateLootData loot, List<int>? casters = null) =>
        (player.HeroFormations ??= [])[key] = new HeroFormation
        {
            HeroIdByPosition = heroes.ToDictionary(hero => hero.FormationPosition, hero => hero.Id),
            HeroIdsOfActiveSpells = casters ?? RandomGenerator.Random(heroes.Select(hero => hero.Id), 3, allowDuplicates: false, null),
            RuneIdByPosition = loot.EquippedRunes,
        };
}
