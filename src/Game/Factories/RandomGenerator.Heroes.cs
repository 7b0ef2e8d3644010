/*
 * Makes hero records with random looks, talents and progress, and the items to equip them with.
 * GetRandomHeroes builds each hero through GetRandomHero and then finds it a free place. Equipment
 * is a separate step: RandomlyEquipHero writes only item ids into the hero and returns the items
 * themselves, which the caller must keep. It looks the job up in HeroFactory.Instance, so the jobs
 * must be set before. Talents come from a roll compared with a table in GameStats.Configuration.
 */
namespace Vellumbra.Factories;

public static partial class RandomGenerator
{
    private const int MiddleOfFormation = 4;

    /// <summary>With whom a new player begins. Somebody who was invited gets a gifted hero of their own name.</summary>
    public static List<JobBasedHeroModel> CreateDefaultHeroes(PlayerInfo? player)
    {
        // True only if there is a player, so the name can be read below without a null check. A
        // missing or blank id counts as unknown and leads to a random name and a poor talent.
        var isKnown = !string.IsNullOrWhiteSpace(player?.PlayerId);
        return
        [
            new()
            {
                Id = 0,
                Name = isKnown ? player!.Name : NameHelper.GetRandomName(),
                IsActive = true,
                FormationPosition = MiddleOfFormation,
                CharacterLevel = 1,
                Equipment = [],
                Jobs = [new() { JobDefinitionId = JobTypeDefinition.StartingJobId, JobLevel = 1, IsActive = true }],
                Statistics = new() { [JobBasedHeroViewModel.ReincarnationCountKey] = 0 },
                BodyParts = GetRandomBodyParts(),
                HeroBackground = HeroBackground.Farmer,
                TalentLevel = isKnown ? TalentLevel.Gifted : TalentLevel.Poor,
            },
        ];
    }

    /// <summary>Up to nine heroes, each at a place of its own; the first in the middle.</summary>
    public static List<JobBasedHeroModel> GetRandomHeroes(
        IEnumerable<JobTypeDefinition> jobs, IEnumerable<ItemBase> items, int count, int minLevel, int maxLevel, int minJobLevel, int maxJobLevel)
    {
        // With more heroes than places, the search for a free place below would never end.
        ArgumentOutOfRangeException.ThrowIfGreaterThan(count, Formations.Positions);
        List<JobTypeDefinition> candidates = [.. jobs];
        var heroes = new List<JobBasedHeroModel>(count);
        for (var i = 0; i < count; i++)
        {
            var hero = GetRandomHero(candidates, items, minLevel, maxLevel, minJobLevel, maxJobLevel);
            // Each hero starts at the middle. The first finds it free and stays; later ones
            // collide with the first and draw again until they hit a place that nobody holds.
            hero.FormationPosition = MiddleOfFormation;
            while (heroes.Exists(other => other.FormationPosition == hero.FormationPosition))
            {
                hero.FormationPosition = Chance.Game.Range(0, Formations.Positions);
            }

            heroes.Add(hero);
        }

        return heroes;
    }

    /// <summary>A hero with some progress in a job and its trees, and no items.</summary>
    public static JobBasedHeroModel GetRandomHero(
        IEnumerable<JobTypeDefinition> jobs, IEnumerable<ItemBase> items, int minLevel, int maxLevel, int minJobLevel, int maxJobLevel)
    {
        var job = Random(jobs);
        // Range leaves out its upper end for whole numbers, hence the + 1: limits of 5 and 10 give
        // 5 to 10.
        var jobLevel = Chance.Game.Range(minJobLevel, maxJobLevel + 1);
        var talent = Random([TalentLevel.Mediocre, TalentLevel.Talented, TalentLevel.Gifted]);
        var hero = new JobBasedHeroModel
        {
            BodyParts = GetRandomBodyParts(),
            Name = NameHelper.GetRandomName(),
            CharacterLevel = Chance.Game.Range(minLevel, maxLevel + 1),
            IsActive = true,
            Statistics = new() { [JobBasedHeroViewModel.ReincarnationCountKey] = 0 },
            Jobs = [new() { JobDefinitionId = job.Id, IsActive = true, AssignedSkillIds = [], SkillTreeNodeLevels = [] }],
            Equipment = [],
            TalentLevel = talent,
            HeroBackground = Random<HeroBackground>(),
        };
        // The drawn job level is not written into the record above but handed over here, together
        // with a number from 0 to 2.
        SkillTreeHelper.DebugRandomiseSkillTree(hero, Chance.Game.Range(0, 3), jobLevel);
        return hero;
    }

    public static TalentLevel GetRandomTalentLevel()
    {
        var rules = GameStats.Configuration;
        // Rolls from 1 up to and including HeroTalentRandomRange; Talent turns the roll into a
        // level.
        return Talent(Chance.Game.Range(1, rules.HeroTalentRandomRange + 1), rules.HeroTalentPTable);
    }

    /// <summary>For recruits paid with gems: the fuller the seraph meter, the rarer the talents.</summary>
    public static TalentLevel GetRandomPremiumTalentLevel()
    {
        var rules = GameStats.Configuration;
        var meter = HeroManager.Instance.GetSeraphMeterLevel();
        // A higher meter narrows the range and so keeps the rolls low, which favours the early
        // entries of the table: a configured range of 1000 at meter 4 gives rolls from 1 to 250. A
        // meter of 0 is kept away from the division.
        var range = meter == 0 ? 0 : (int)(rules.HeroTalentPremiumRandomRange / meter);
        return Talent(Chance.Game.Range(1, range + 1), rules.HeroTalentPremiumPTable);
    }

    public static OwnedItem GetRandomEquipmentItem(EquipmentType type, int minLevel, int maxLevel, string ownerId) =>
        GetRandomEquipmentItem(type, ItemManager.Instance.ItemIndex.Values, minLevel, maxLevel, ownerId);

    /// <summary>A new item of the type. The upper level is not reached itself; the caller gives the item its id.</summary>
    public static OwnedItem GetRandomEquipmentItem(EquipmentType type, IEnumerable<ItemBase> items, int minLevel, int maxLevel, string ownerId)
    {
        // Items with ids from FirstSpecialId upwards are never drawn. The list must hold at least
        // one ordinary item of the type.
        var item = Random(items.OfType<EquipmentItem>().Where(one => one.EquipmentType == type && one.Id < EquipmentItem.FirstSpecialId));
        return new()
        {
            ItemId = item.Id,
            ItemBaseLevel = Chance.Game.Range(minLevel, maxLevel),
            PlayerId = ownerId,
            TransmogItemId = -1,
        };
    }

    /// <summary>Dresses and arms a hero as its level and job allow; ids count on from the first.</summary>
    public static List<OwnedItem> RandomlyEquipHero(
        JobBasedHeroModel hero, IEnumerable<EquipmentItem> items, int firstId, int minLevel, int maxLevel, string ownerId)
    {
        // The hero must have exactly one active job, and HeroFactory must know it; Single throws
        // otherwise.
        var jobId = hero.Jobs.Single(job => job.IsActive).JobDefinitionId;
        var job = HeroFactory.Instance.JobDefinitionVMs.Single(one => one.Id == jobId);
        List<EquipmentItem> candidates = [.. items];
        var made = new List<OwnedItem>();
        // Slots that are already filled stay as they are unless a piece below goes into them.
        hero.Equipment ??= [];
        (int Level, EquipmentType Type, EquipmentSlot Slot)[] armour =
        [
            (200, EquipmentType.Head, EquipmentSlot.Head),
            (150, EquipmentType.Hands, EquipmentSlot.Hands),
            (50, EquipmentType.Feet, EquipmentSlot.Feet),
            (100, EquipmentType.Chest, EquipmentSlot.Chest),
            (300, EquipmentType.Accessory, EquipmentSlot.Accessory1),
            (400, EquipmentType.Accessory, EquipmentSlot.Accessory2),
            (600, EquipmentType.Neck, EquipmentSlot.Neck),
        ];
        // A hero of level 150 gets hands, feet and chest; the head piece waits until 200, the neck
        // until 600.
        foreach (var (_, type, slot) in armour.Where(piece => hero.CharacterLevel >= piece.Level))
        {
            Equip(type, slot);
        }

        // A base range above 3 counts as ranged. Ranged jobs prefer a bow, then a two-handed
        // weapon; one that can use neither gets one-handed arms like the close fighters.
        var isRanged = job.MainAttack.BaseRange > 3;
        if (isRanged && job.UsableEquipmentTypes.Contains(EquipmentType.WeaponBow))
        {
            Equip(EquipmentType.WeaponBow, EquipmentSlot.RightHand);
        }
        else if (isRanged && job.UsableEquipmentTypes.Contains(EquipmentType.WeaponMelee2H))
        {
            Equip(EquipmentType.WeaponMelee2H, EquipmentSlot.RightHand);
        }
        else
        {
            // Dual wielding goes before a shield when a job allows both. The left hand is filled
            // first and so takes the lower item id.
            if (job.CanDualWield)
            {
                Equip(EquipmentType.WeaponMelee1H, EquipmentSlot.LeftHand);
            }
            else if (job.UsableEquipmentTypes.Contains(EquipmentType.Shield))
            {
                Equip(EquipmentType.Shield, EquipmentSlot.LeftHand);
            }

            Equip(EquipmentType.WeaponMelee1H, EquipmentSlot.RightHand);
        }

        return made;

        void Equip(EquipmentType type, EquipmentSlot slot)
        {
            var item = GetRandomEquipmentItem(type, candidates, minLevel, maxLevel, ownerId);
            // Read before the item is added, so the first item gets firstId itself and the next
            // firstId + 1. The caller should have nine ids free from there: seven pieces of armour
            // and two hands.
            item.Id = firstId + made.Count;
            made.Add(item);
            hero.Equipment[slot] = item.Id;
        }
    }

    /// <summary>
    /// The first entry whose threshold reaches the roll wins, so the table must be in rising order.
    /// With thresholds of 5 and 20, a roll of 5 gives the first talent, 6 the second, and 21 passes
    /// them all and ends at Poor, as does an empty table.
    /// </summary>
    private static TalentLevel Talent(int roll, OrderedDictionary<TalentLevel, int> thresholds)
    {
        foreach (var (talent, threshold) in thresholds)
        {
            if (threshold >= roll)
            {
                return talent;
            }
        }

        return TalentLevel.Poor;
    }
}
