namespace Vellumbra.Battle.Skills;

/// <summary>
/// Decides whom a skill strikes: the living and targetable units of the right side, kind and distance, in the order that the
/// skill's target type asks for. Every unit asks in every step, so a search that finds nobody allocates nothing.
/// </summary>
public static class SkillTargetSelector
{
    /// <summary>How much farther than its range a skill reaches.</summary>
    private const float Tolerance = 0.5f;

    private static readonly string[] AllEnemies = ["Creep", "Boss", "Clone", "Hero"];
    private static readonly string[] AllFriends = ["Creep", "Boss", "Hero"];
    private static readonly string[] EnemyCreeps = ["Creep", "Boss", "Clone"];
    private static readonly string[] FriendlyCreeps = ["Creep", "Boss"];
    private static readonly string[] Heroes = ["Hero", "Boss"];
    private static readonly string[] MainBases = ["MainBase"];

    // Room to work in; empty between two calls.
    [ThreadStatic]
    private static Scratch? scratch;

    public static IEnumerable<SceneObject> GetTargets(SceneObject casterObject, Vector2 origin, UnitSide side, SkillViewModel skill, bool toHeal = false) =>
        GetTargets(casterObject, origin, side, skill.SkillType, skill.TargetType, skill.BaseRange, skill.BaseNumberOfTargets, skill.IsMainAttack, toHeal);

    /// <summary>
    /// The targets in their order. A search for creeps or heroes alone looks again each time it is read: a creep that dies
    /// while the caster winds up is left out. To heal, one of them must have lost health, or there is none.
    /// </summary>
    public static IEnumerable<SceneObject> GetTargets(
        SceneObject casterObject, Vector2 origin, UnitSide side, ActiveSkillType skillType, TargetType targetType, float range, int count, bool isMainAttack,
        bool toHeal = false)
    {
        var room = scratch ??= new Scratch();
        try
        {
            if (!Find(room, casterObject, origin, side, skillType, targetType, range, count, isMainAttack, out var spin) || (toHeal && !room.Chosen.Exists(IsHurt)))
            {
                return [];
            }

            return skillType is ActiveSkillType.CastOnFriendlyCreep or ActiveSkillType.CastOnEnemyCreep
                or ActiveSkillType.CastOnEnemyHero or ActiveSkillType.CastOnFriendlyHero
                ? SearchAfresh(Remember(room.Hits), origin, TagsOf(skillType), count, targetType, spin)
                : Present(Remember(room.Chosen));
        }
        finally
        {
            room.Clear();
        }
    }

    /// <summary>The first whom the skill would choose within the range.</summary>
    public static SceneObject? GetFirstTarget(SceneObject casterObject, Vector2 origin, UnitSide side, SkillViewModel skill, float range)
    {
        var mask = GetSearchMask(skill.SkillType, side);
        if (skill.TargetType == TargetType.Closest && mask != 0)
        {
            return Closest(TagsOf(skill.SkillType)) ?? (StrikesMainBases(skill.SkillType, skill.IsMainAttack) ? Closest(MainBases) : null);
        }

        var room = scratch ??= new Scratch();
        try
        {
            return Find(room, casterObject, origin, side, skill.SkillType, skill.TargetType, range, 1, skill.IsMainAttack, out _)
                ? room.Chosen[0]
                : null;
        }
        finally
        {
            room.Clear();
        }

        SceneObject? Closest(string[] tags) =>
            casterObject.Engine.Contacts.Nearest(origin, range + Tolerance, mask, IsTarget, (tags, LeftOut(skill.SkillType, casterObject)))?.Object;
    }

    /// <summary>The layers on which the skill looks.</summary>
    public static int GetSearchMask(ActiveSkillType skillType, UnitSide side) => skillType switch
    {
        ActiveSkillType.CastOnEnemy or ActiveSkillType.CastOnEnemyCreep or ActiveSkillType.CastOnEnemyHero => TeamLayers.GetOpponentMask(side),
        ActiveSkillType.CastOnFriendly or ActiveSkillType.CastOnFriendlyCreep or ActiveSkillType.CastOnFriendlyButNotSelf
            or ActiveSkillType.CastOnFriendlyHero => TeamLayers.GetAllyMask(side),
        _ => 0,
    };

    /// <summary>Adds to the chosen the best of the hits that carry one of the tags, live and can be targeted; equals keep their order.</summary>
    /// <param name="origin">From where distances are measured.</param>
    /// <param name="hits">What lies in range.</param>
    /// <param name="tags">The kinds of unit wanted.</param>
    /// <param name="count">How many at most.</param>
    /// <param name="targetType">What makes one better than another.</param>
    /// <param name="exclusion">Left out, if any.</param>
    /// <param name="chosen">Receives the choice.</param>
    /// <param name="spin">For a random choice: where in the list it begins, from 0 to 1.</param>
    public static void ExtractTargetsWithTag(
        Vector2 origin, List<SceneObject> hits, string[] tags, int count, TargetType targetType, SceneObject? exclusion, List<SceneObject> chosen, float spin = 0)
    {
        var room = scratch ??= new Scratch();
        var ranks = room.Ranks;
        ranks.Clear();
        var isRandom = targetType == TargetType.Random;
        foreach (var hit in hits)
        {
            if (count <= 0 || !IsTarget(hit, (tags, exclusion)) || !TryRank(hit.Get<AIInterface>()!, origin, targetType, out var rank))
            {
                continue;
            }

            var place = ranks.Count;
            while (!isRandom && place > 0 && ranks[place - 1].Rank > rank)
            {
                place--;
            }

            if (place < count || isRandom)
            {
                ranks.Insert(place, (rank, hit));
                if (ranks.Count > count && !isRandom)
                {
                    ranks.RemoveAt(count);
                }
            }
        }

        var first = isRandom ? (int)(spin * ranks.Count) : 0;
        for (var i = 0; i < Math.Min(count, ranks.Count); i++)
        {
            chosen.Add(ranks[(first + i) % ranks.Count].Unit);
        }

        ranks.Clear();
    }

    private static bool Find(
        Scratch room, SceneObject casterObject, Vector2 origin, UnitSide side, ActiveSkillType skillType, TargetType targetType, float range, int count,
        bool isMainAttack, out float spin)
    {
        spin = 0;
        if (skillType is ActiveSkillType.CastOnSelfAndHitFriendly or ActiveSkillType.CastOnSelfAndHitEnemy)
        {
            room.Chosen.Add(casterObject);
            return true;
        }

        var mask = GetSearchMask(skillType, side);
        if (mask == 0 || count <= 0)
        {
            return false;
        }

        casterObject.Engine.Contacts.Circle(origin, range + Tolerance, mask, room.Touched);
        foreach (var collider in room.Touched)
        {
            room.Hits.Add(collider.Object);
        }

        // The hits come in the order of their appearance; from a fixed beginning, chance would always fall on the oldest.
        if (targetType == TargetType.Random && room.Hits.Count > count)
        {
            spin = Chance.Game.Value;
        }

        var exclusion = LeftOut(skillType, casterObject);
        ExtractTargetsWithTag(origin, room.Hits, TagsOf(skillType), count, targetType, exclusion, room.Chosen, spin);
        if (room.Chosen.Count < count && StrikesMainBases(skillType, isMainAttack))
        {
            ExtractTargetsWithTag(origin, room.Hits, MainBases, count - room.Chosen.Count, targetType, exclusion, room.Chosen, spin);
        }

        return room.Chosen.Count > 0;
    }

    private static ObjectRef[] Remember(List<SceneObject> units) => [.. units.Select(unit => new ObjectRef(unit))];

    /// <summary>All but those whose body has meanwhile gone to another unit.</summary>
    private static IEnumerable<SceneObject> Present(ObjectRef[] units)
    {
        foreach (var unit in units)
        {
            if (unit.Value is { } present)
            {
                yield return present;
            }
        }
    }

    /// <summary>Chooses among the same hits each time it is read.</summary>
    private static IEnumerable<SceneObject> SearchAfresh(ObjectRef[] hits, Vector2 origin, string[] tags, int count, TargetType targetType, float spin)
    {
        var chosen = new List<SceneObject>();
        ExtractTargetsWithTag(origin, [.. Present(hits)], tags, count, targetType, null, chosen, spin);
        foreach (var target in chosen)
        {
            yield return target;
        }
    }

    private static bool IsTarget(SceneObject hit, (string[] Tags, SceneObject? Exclusion) wanted) =>
        hit != wanted.Exclusion && Array.IndexOf(wanted.Tags, hit.Tag) >= 0 && hit.Get<AIInterface>() is { } unit && !unit.IsDead() && unit.IsTargettable();

    private static bool IsHurt(SceneObject target) => target.Get<AIInterface>()?.IsFullHealth() == false;

    private static SceneObject? LeftOut(ActiveSkillType skillType, SceneObject casterObject) =>
        skillType == ActiveSkillType.CastOnFriendlyButNotSelf ? casterObject : null;

    /// <summary>With nobody else left, main attacks go for the main base.</summary>
    private static bool StrikesMainBases(ActiveSkillType skillType, bool isMainAttack) =>
        isMainAttack && skillType is ActiveSkillType.CastOnEnemy or ActiveSkillType.CastOnFriendly or ActiveSkillType.CastOnFriendlyButNotSelf;

    private static string[] TagsOf(ActiveSkillType skillType) => skillType switch
    {
        ActiveSkillType.CastOnEnemy => AllEnemies,
        ActiveSkillType.CastOnEnemyCreep => EnemyCreeps,
        ActiveSkillType.CastOnFriendlyCreep => FriendlyCreeps,
        ActiveSkillType.CastOnEnemyHero or ActiveSkillType.CastOnFriendlyHero => Heroes,
        _ => AllFriends,
    };

    /// <summary>The lower, the better; false for one whom the target type leaves out.</summary>
    private static bool TryRank(AIInterface unit, Vector2 origin, TargetType targetType, out double rank)
    {
        rank = targetType switch
        {
            TargetType.LowestHealth or TargetType.LowestHealthExcludingFullHealth => unit.HealthFraction,
            TargetType.HighestHealth or TargetType.HighestHealthExcludingFullHealth => -unit.HealthFraction,
            TargetType.Weakest => unit.CurrentHealth,
            TargetType.Strongest => -unit.CurrentHealth,
            TargetType.Farthest => -Vector2.Distance(origin, unit.Object.Position),
            TargetType.Random => 0,
            _ => Vector2.Distance(origin, unit.Object.Position),
        };

        // Who has lost less than a tenth counts as healthy.
        return targetType is not (TargetType.LowestHealthExcludingFullHealth or TargetType.HighestHealthExcludingFullHealth)
            || unit.HealthFractionAsDouble < 0.9f;
    }

    private sealed class Scratch
    {
        public List<Collider> Touched { get; } = [];

        public List<SceneObject> Hits { get; } = [];

        public List<SceneObject> Chosen { get; } = [];

        public List<(double Rank, SceneObject Unit)> Ranks { get; } = [];

        public void Clear()
        {
            Touched.Clear();
            Hits.Clear();
            Chosen.Clear();
        }
    }
}
