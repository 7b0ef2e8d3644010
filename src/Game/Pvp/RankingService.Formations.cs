namespace Vellumbra.Pvp;

/// <summary>The formations that fight other players, or hold against them while the game is closed.</summary>
public static partial class RankingService
{
    /// <summary>Makes the formations that the player does not have yet, of the heroes of highest level, and fills up the defences.</summary>
    /// <returns>Whether anything has changed, so that others should get to know it.</returns>
    public static bool CheckPvPFormations()
    {
        List<int> heroes = [.. HeroManager.Instance.Heroes.OrderByDescending(hero => hero.Level).Select(hero => hero.Id)];
        var hasChanged = Check(FormationKey.ELO_5V5_PVP_1, FormationKey.ELO_5V5_PVP_DEFENCE, 5, heroes);
        return Check(FormationKey.CLASSIC_PVP_1, FormationKey.CLASSIC_PVP_DEFENCE, Formations.Positions, heroes) || hasChanged;
    }

    /// <summary>A hero has retired. Who has not fought other players yet gets these formations when he does, of the heroes that he has by then.</summary>
    public static void CloseGaps()
    {
        var formations = HeroManager.Instance.GetPlayerFormations();
        if (formations.ContainsKey(FormationKey.ELO_5V5_PVP_1))
        {
            CheckPvPFormations();
        }
        else if (formations.GetValueOrDefault(FormationKey.CLASSIC_PVP_DEFENCE)?.HeroIdByPosition.Count == 0)
        {
            // A look at himself has made it. Without it friends meet his first formation.
            formations.Remove(FormationKey.CLASSIC_PVP_DEFENCE);
        }
    }

    /// <summary>Lets the server know whom others will meet. The pages of the fights do so each time they are opened.</summary>
    public static void SendPvPFormations()
    {
        if (CheckPvPFormations())
        {
            ServerManager.Instance.SyncSaveStateToServer();
        }
        else
        {
            ServerManager.Instance.SyncSaveStateToServerIfDue();
        }
    }

    private static bool Check(FormationKey attack, FormationKey defence, int size, List<int> heroes)
    {
        var player = ServerManager.Instance.PlayerInfo;
        var chosen = player.ActiveFormations ??= [];
        if (chosen.ContainsKey(attack))
        {
            // Heroes who have retired may have left fewer than the player could leave there himself.
            var isTooSmall = player.HeroFormations!.GetValueOrDefault(defence)?.HeroIdByPosition.Count < FormationManager.GetLeastHeroes(defence);
            return (isTooSmall || chosen.ContainsKey(defence)) && FillUp(HeroManager.Instance.GetFormation(defence).HeroIdByPosition, size, heroes);
        }

        var formation = new HeroFormation
        {
            HeroIdByPosition = heroes.Take(size).Index().ToDictionary(place => place.Index, place => place.Item),
            HeroIdsOfActiveSpells = RandomGenerator.Random(heroes.Take(size), SpellManager.SlotCount, allowDuplicates: false, null),
            RuneIdByPosition = HeroManager.Instance.GetFormation(FormationKey.PVE_1).RuneIdByPosition,
        };
        foreach (var key in (FormationKey[])[attack, defence])
        {
            player.HeroFormations![key] = DeepCloneHelper.DeepClone(formation);
        }

        chosen[attack] = attack;
        return true;
    }

    private static bool FillUp(Dictionary<int, int> places, int size, List<int> heroes)
    {
        List<int> missing = [.. heroes.Except(places.Values).Take(size - places.Count)];
        foreach (var hero in missing)
        {
            places[RandomGenerator.Random(Enumerable.Range(0, Formations.Positions).Except(places.Keys))] = hero;
        }

        return missing.Count > 0;
    }
}
