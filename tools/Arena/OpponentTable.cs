/*
 * Makes 200 computer-made players and writes them to the server's table of opponents. Write starts
 * a game with a fixed seed and calls Make for each number in turn; the number decides the id and
 * the captain's level, and chance the rest. Make raises heroes, equips them, adds runes and
 * formations, and registers all this with the game's managers, so that the game itself can work
 * out the power. Because the draws follow one another from the seed, adding, dropping or
 * reordering one changes the players made after it.
 */
using Vellumbra.LocalServer;

namespace Vellumbra.Arena;

/// <summary>
/// The players whom the local server keeps as opponents, from beginners to masters. The same program always makes the same
/// players: their ids stand in players' records.
/// </summary>
internal static class OpponentTable
{
    private const int Players = 200;
    /// <summary>
    /// Scales the curve in Make, which adds 1 to the result; the share of stars is therefore
    /// reckoned against 50.
    /// </summary>
    private const int HighestCaptain = 49;

    /// <summary>So many have a single hero of level 1, like somebody who has just begun.</summary>
    private const int Beginners = 24;

    /// <summary>Daily duels begin here, and all nine places are open in them.</summary>
    private const int CaptainOfDuels = 15;

    /// <summary>So many have won daily leagues.</summary>
    private const int Champions = 20;

    private const int LeagueHeroes = 5;
    private const int RuneSlots = 6;
    private const double ChanceOfEpicRune = 0.1;

    /// <summary>
    /// A fixed time, so that the output does not depend on when the program is run.
    /// </summary>
    private static readonly DateTime Made = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>What players have usually done of each for every level of their captain.</summary>
    private static readonly Dictionary<PlayerStatistic, int> DonePerCaptainLevel = new()
    {
        [PlayerStatistic.TilesCompleted] = 12,
        [PlayerStatistic.CreepsKilled] = 600,
        [PlayerStatistic.HeroesKilled] = 60,
        [PlayerStatistic.LootChestsCollected] = 10,
        [PlayerStatistic.ItemsCrafted] = 3,
        [PlayerStatistic.ItemLevelsUpgraded] = 20,
        [PlayerStatistic.ItemsCombined] = 2,
        [PlayerStatistic.ItemsExchanged] = 5,
        [PlayerStatistic.TournamentsPlayed] = 3,
        [PlayerStatistic.TotalJobLevels] = 2,
        [PlayerStatistic.ReincarnationCount] = 2,
        [PlayerStatistic.TotalHeroCount] = 2,
    };

    /// <summary>The middle of the front first, the back last.</summary>
    private static readonly int[] Places = [1, 0, 2, 4, 3, 5, 7, 6, 8];

    public static void Write()
    {
        List<Opponent> players = [];
        // The game has to exist before names, heroes or items are asked for, and stays until the
        // table has been written.
        using var game = new Game(2026);
        var names = RandomGenerator.Random(NameHelper.Names.Where(name => name.Length is >= 3 and <= 24), Players, false, null);
        for (var i = 0; i < Players; i++)
        {
            players.Add(Make(i, names[i]));
        }

        Tables.Write("server/Opponents", players);
    }

    private static Opponent Make(int number, string name)
    {
        // The id depends on the number alone, which is written as twelve hexadecimal digits after
        // adding 1: number 15 ends in 000000000010.
        var id = $"00000000-0000-4000-8000-{number + 1:x12}";
        // The exponent 1.4 bends the curve so that low captains are more frequent than high ones.
        // The first after the beginners, number 24, gets captain 2; number 111, halfway, gets 1 +
        // ceil(49 * 0.379) = 20.
        var captain = number < Beginners ? 1 : 1 + (int)Math.Ceiling(HighestCaptain * Math.Pow((number - Beginners + 1.0) / (Players - Beginners), 1.4)) - (number == Players - 1 ? 1 : 0);
        var heroes = number < Beginners ? [Beginner(number)] : Heroes(captain);
        // Runes must follow Equip, because it appends to the same list and continues its ids.
        var items = Equip(heroes, id, captain);
        var runes = Runes(items, heroes, id, captain);
        // The league formation takes the five of the highest level, or all heroes if there are
        // fewer.
        List<int> strongest = [.. heroes.OrderByDescending(hero => hero.CharacterLevel).Take(LeagueHeroes).Select(hero => hero.Id)];
        var formation = Formation(heroes, [.. heroes.Select(hero => hero.Id)], runes);

        // Items, heroes and formation are handed to the managers before GetFormationHeroes is
        // called, which looks them up by the player's id. Power and avatar below are taken from
        // the heroes it returns.
        ItemManager.Instance.CachePlayerItems(new() { PlayerId = id, Items = [.. items.Select(item => OwnedItem.ToModel(item))] });
        HeroManager.Instance.CacheOpponentHeroes(new() { PlayerId = id, PlayerHeroes = heroes });
        FormationManager.Instance.SetActiveFormation(id, FormationKey.CLASSIC_PVP_DEFENCE, formation);
        var fighters = FormationManager.Instance.GetFormationHeroes(id).Values;
        // Heroes gives id 0 to the one with the shortest reach, who stands in the middle of the
        // front; his looks become the player's avatar.
        var first = fighters.First(hero => hero.Id == 0);
        var stars = GameDefinitions.LoadWorldDefinitions().Sum(GameDefinitions.GetTotalStarsForWorld);
        // Some values follow from the numbers: captain 25 has half of all stars, and league wins
        // run from 1 for number 180 to 20 for number 199, with everybody before held at 0. Power
        // adds up just the strongest heroes, as many as the captain has slots for. The common
        // statistics vary from half to one and a half times the usual: captain 10 has completed
        // between 60 and 180 tiles.
        return new()
        {
            PlayerInfo = new PlayerInfo
            {
                PlayerId = id,
                Name = name.ToUpperInvariant(),
                LastUpdated = Made,
                CreationTime = Made,
                CaptainLevel = captain,
                Power = fighters.Select(hero => hero.PowerRating).OrderDescending().Take(GameDefinitions.GetFormationSlotCount(captain)).Sum(),
                TotalWorldStarsCollected = stars * captain / (HighestCaptain + 1),
                TotalTournementWins = Math.Max(0, number + 1 + Champions - Players),
                HasBeenPromptedToRate = true,
                AvatarBodyParts = first.BodyParts,
                AvatarEquipment = CharacterAppearanceBuilder.ApplyEquippedItems(first.ActiveJob.Job.DefaultEquipment, first.EquippedItems, true),
                AllTimeStatistics = new(DonePerCaptainLevel.Select(done => KeyValuePair.Create(done.Key, (double)Chance.Game.Range(captain * done.Value / 2, captain * done.Value * 3 / 2))))
                {
                    // The ranges keep wins below games played: captain 10 has played at least 130
                    // and won at most 100.
                    [PlayerStatistic.PvpGamesPlayed] = Chance.Game.Range(13 * captain, 16 * captain),
                    [PlayerStatistic.PvpGamesWon] = Chance.Game.Range(6 * captain, 10 * captain),
                    [PlayerStatistic.ZonesCompleted] = Chance.Game.Range(captain, 2 * captain),
                    [PlayerStatistic.MaxEverCharacterLevel] = heroes.Max(hero => hero.CharacterLevel),
                    [PlayerStatistic.TotalCharacterLevels] = heroes.Sum(hero => hero.CharacterLevel),
                },
                DailyStatistics = [],
                WeeklyStatistics = [],
                CompletedTutorialIds = [],
                HeroFormations = new()
                {
                    [FormationKey.CLASSIC_PVP_DEFENCE] = formation,
                    [FormationKey.ELO_5V5_PVP_DEFENCE] = Formation(heroes, strongest, runes),
                },
            },
            HeroData = new StateHeroData { PlayerId = id, LastUpdated = Made, PlayerHeroes = heroes, HeroIdsOfActiveSpells = [] },
            LootData = new StateLootData
            {
                PlayerId = id,
                LastUpdated = Made,
                Items = [.. items.Select(item => OwnedItem.ToModel(item))],
                EquippedRunes = runes,
                OfflineLootPerMinute = [],
            },
        };
    }

    /// <summary>The poorest come first, so that a new player finds somebody to beat.</summary>
    private static JobBasedHeroModel Beginner(int number)
    {
        // Levels rise with the number: 0 to 9 have level 1, 10 to 19 level 2, and 20 to 23 level
        // 3. The first fourteen are Poor, the others Mediocre.
        var hero = Hero(1 + (number / 10), number < 14 ? TalentLevel.Poor : TalentLevel.Mediocre);
        hero.FormationPosition = 4;
        return hero;
    }

    private static List<JobBasedHeroModel> Heroes(int captain)
    {
        var level = Veteran.GetHeroLevel(captain);
        // Levels spread by a quarter around the usual one, so 40 gives 30 to 50, kept between 1
        // and the highest the game allows.
        var (lowest, highest) = (Math.Max(1, level * 3 / 4), Math.Min(GameStats.Configuration.HeroMaxCharacterLevel, level * 5 / 4));
        // Below captain 15 there are as many heroes as slots; from then on all nine places are
        // filled, and those beyond the slots get a quarter of the drawn level.
        var places = GameDefinitions.GetFormationSlotCount(captain);

        // Whoever has no place in the player's other battles has been left behind.
        List<JobBasedHeroModel> heroes = [.. Enumerable.Range(0, captain < CaptainOfDuels ? places : Places.Length)
            .Select(i => Hero(Chance.Game.Range(lowest, highest + 1) / (i < places ? 1 : 4), RandomGenerator.Random([TalentLevel.Mediocre, TalentLevel.Talented, TalentLevel.Gifted])))
            .OrderBy(hero => Job(hero).MainAttack.BaseRange).ThenByDescending(hero => Job(hero).BaseHealthPercent)];
        // Ids and places are given after sorting, so short reach comes to the front and, at equal
        // reach, the greater health. Each hero gets a place of his own, which Formation needs for
        // its keys.
        foreach (var (i, hero) in heroes.Index())
        {
            (hero.Id, hero.FormationPosition) = (i, Places[i]);
        }

        return heroes;
    }

    private static JobBasedHeroModel Hero(int level, TalentLevel talent)
    {
        var hero = Training.Raise(RandomGenerator.Random(HeroFactory.Instance.JobDefinitions).Id, level, talent, RandomGenerator.Random<HeroBackground>());
        (hero.IsActive, hero.Name) = (true, RandomGenerator.Random(NameHelper.Names));

        // Nobody sees the thousandth part of a colour, but the file would be a tenth longer.
        var look = hero.BodyParts;
        (look.HairColor, look.SkinColor, look.EyeColor) = (Rounded(look.HairColor), Rounded(look.SkinColor), Rounded(look.EyeColor));
        return hero;
    }

    /// <summary>
    /// No colour stays none; a part of 0.4567 becomes 0.46.
    /// </summary>
    private static float[]? Rounded(float[]? colour) => colour == null ? null : [.. colour.Select(part => MathF.Round(part, 2))];

    /// <summary>
    /// Goes by the hero's first job. Single throws if no definition, or more than one, has its id.
    /// </summary>
    private static JobTypeDefinition Job(JobBasedHeroModel hero) => HeroFactory.Instance.JobDefinitions.Single(job => job.Id == hero.Jobs[0].JobDefinitionId);

    private static List<OwnedItem> Equip(List<JobBasedHeroModel> heroes, string playerId, int captain)
    {
        List<OwnedItem> items = [];
        // Captain 1 means a beginner here, since the curve for the others starts at 2; beginners
        // wear nothing from this list.
        if (captain == 1)
        {
            return items;
        }

        // Leaves out Legendary and anything above it, and whatever has no icon to be shown with.
        List<EquipmentItem> found = [.. ItemManager.Instance.ItemIndex.Values.OfType<EquipmentItem>().Where(item => item.Rarity < Rarity.Legendary && UiUtils.GetItemIcon(item) != null)];
        var (lowest, highest) = (heroes.Min(hero => hero.CharacterLevel), heroes.Max(hero => hero.CharacterLevel));
        foreach (var hero in heroes)
        {
            // The ids run on from hero to hero: after eight items the next hero's begin at 9.
            items.AddRange(RandomGenerator.RandomlyEquipHero(hero, found, items.Count + 1, lowest, highest + 1, playerId));
        }

        return items;
    }

    /// <summary>Every other slot has a rune.</summary>
    private static Dictionary<int, int> Runes(List<OwnedItem> items, List<JobBasedHeroModel> heroes, string playerId, int captain)
    {
        Dictionary<int, int> runes = [];
        // The test of the captain stands in the loop's condition, so up to captain 4 no slot is
        // visited and the result is empty.
        for (var slot = 0; slot < RuneSlots && captain > 4; slot++)
        {
            if (Chance.Game.Value < 0.5f)
            {
                continue;
            }

            var rune = ItemManager.Instance.GetRandomRuneItem(Chance.Game.Value < ChanceOfEpicRune ? Rarity.Epic : Rarity.Common)!;
            // The rune gets the level of a hero drawn at random. Its id is set before it is added,
            // while Count + 1 is still the next free number, and the slot then refers to that id.
            var owned = ItemHelper.CreateOwnedItem(rune, RandomGenerator.Random(heroes).CharacterLevel, 0);
            (owned.Id, owned.PlayerId) = (items.Count + 1, playerId);
            items.Add(owned);
            runes[slot] = owned.Id;
        }

        return runes;
    }

    /// <summary>
    /// Heroes keep their places in both formations, so the league's may have gaps where the others
    /// stood. Two heroes in one place would make ToDictionary throw. The spells are drawn anew in
    /// each call, so the two formations can differ in who casts.
    /// </summary>
    private static HeroFormation Formation(List<JobBasedHeroModel> heroes, List<int> chosen, Dictionary<int, int> runes) => new()
    {
        HeroIdByPosition = heroes.Where(hero => chosen.Contains(hero.Id)).ToDictionary(hero => hero.FormationPosition, hero => hero.Id),
        HeroIdsOfActiveSpells = RandomGenerator.Random(chosen, SpellManager.SlotCount, false, null),
        RuneIdByPosition = runes,
    };
}
