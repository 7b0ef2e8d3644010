namespace Vellumbra.Battle.Spells;

/// <summary>The spells that heroes bring into battle for the player to cast, and their buttons.</summary>
public sealed class SpellManager : Single<SpellManager>
{
    /// <summary>A formation's spell slots open one after the other, every so many honour levels.</summary>
    public const int HonourLevelsPerSlot = 12;

    public const int SlotCount = 3;

    public Template? SpellButtonPrefab { get; set; }

    public Grid? SpellGrid { get; set; }

    public Grid? OpponentSpellGrid { get; set; }

    /// <summary>Each spell is cast as soon as it is ready, and the buttons take no taps.</summary>
    public bool AutoCast { get; set; }

    public List<SpellEntry> ActiveSpells { get; } = [];

    public List<SpellEntry> OpponentSpells { get; } = [];

    public static bool IsSlotUnlocked(int slot) => ServerManager.Instance.PlayerInfo.CaptainLevel >= HonourLevelsPerSlot * slot;

    public void SetActiveSpells(HeroFormation formation)
    {
        formation.HeroIdsOfActiveSpells ??= [];
        var heroes = HeroManager.Instance.Heroes;
        Fill(ActiveSpells, formation.HeroIdsOfActiveSpells.Distinct().Select(id => heroes.Find(hero => hero.Id == id)).OfType<JobBasedHeroViewModel>());
        BuildSpellButtons(SpellGrid, ActiveSpells, ServerManager.GetPlayerId());
    }

    /// <summary>Another player's formation may name any number of spells: no more are taken than there are slots.</summary>
    public void SetOpponentActiveSpells(string playerId, HeroFormation formation)
    {
        var chosen = formation.HeroIdsOfActiveSpells ?? [];
        Fill(OpponentSpells, FormationManager.Instance.GetFormationHeroes(playerId).Values.Where(hero => chosen.Contains(hero.Id)));
        BuildSpellButtons(OpponentSpellGrid, OpponentSpells, playerId);
        OpponentSpellGrid?.Object.Active = true;
    }

    public void ShowSpells() => SpellGrid?.Object.Active = true;

    public void HideSpells()
    {
        SpellGrid?.Object.Active = false;
        OpponentSpellGrid?.Object.Active = false;
    }

    /// <summary>To be called once the heroes stand on the battlefield.</summary>
    public void ResetSpellButtons()
    {
        foreach (var grid in new[] { SpellGrid, OpponentSpellGrid })
        {
            foreach (var button in grid?.Object.GetAllBelow<SpellButtonScript>() ?? [])
            {
                button.Begin();
            }
        }
    }

    public void ClearOpponentSpells()
    {
        OpponentSpells.Clear();
        OpponentSpellGrid?.Clear();
        OpponentSpellGrid?.Object.Active = false;
    }

    /// <summary>Could the player's formation take another spell?</summary>
    public static bool HasEmptyUsableSpellSlots(HeroFormation formation)
    {
        var unlocked = Enumerable.Range(0, SlotCount).Count(IsSlotUnlocked);
        return (formation.HeroIdsOfActiveSpells?.Count ?? 0) < Math.Min(formation.HeroIdByPosition.Count, unlocked);
    }

    public IEnumerable<int> GetHeroIdsOfActiveSpells() => ActiveSpells.Select(spell => spell.HeroId);

    private static void Fill(List<SpellEntry> spells, IEnumerable<JobBasedHeroViewModel> heroes)
    {
        var entries = heroes.Take(SlotCount).Select(hero => new SpellEntry(UnitFactory.Build(hero.ActiveJob.Job.SpellSkill), hero.Id)).ToList();
        spells.Clear();
        spells.AddRange(entries);
    }

    private void BuildSpellButtons(Grid? grid, List<SpellEntry> spells, string ownerPlayerId)
    {
        if (grid != null && SpellButtonPrefab != null)
        {
            grid.Fill(spells, SpellButtonPrefab, (SpellButtonScript button, SpellEntry spell) =>
            {
                button.Set(ownerPlayerId, spell);
                button.Button.Key = spells == ActiveSpells ? Key.One + spells.IndexOf(spell) : Key.None;
            });
        }
    }
}
