namespace Vellumbra.Battle.Spells;

/// <summary>One hero's spell in battle.</summary>
public sealed record SpellEntry(SkillViewModel Skill, int HeroId);

/// <summary>The spells that the heroes' players take into battle, and their buttons.</summary>
public partial class SpellManager : Single<SpellManager>
{
    /// <summary>Each spell is cast as soon as it is ready, and the buttons take no taps.</summary>
    public bool AutoCast { get; set; }

    public List<SpellEntry> ActiveSpells { get; } = [];

    public List<SpellEntry> OpponentSpells { get; } = [];

    public void SetActiveSpells(HeroFormation formation) => throw new NotImplementedException();

    public void SetOpponentActiveSpells(string playerId, HeroFormation formation) => throw new NotImplementedException();

    public void ShowSpells() => throw new NotImplementedException();

    public void HideSpells() => throw new NotImplementedException();

    /// <summary>To be called once the heroes stand on the battlefield.</summary>
    public void ResetSpellButtons() => throw new NotImplementedException();

    public void ClearOpponentSpells() => throw new NotImplementedException();

    /// <summary>Could the player's formation take another spell?</summary>
    public bool HasEmptyUsableSpellSlots(FormationKey key) => throw new NotImplementedException();

    public IEnumerable<int> GetHeroIdsOfActiveSpells() => ActiveSpells.Select(spell => spell.HeroId);
}

/// <summary>Where the player chooses which heroes of a formation bring their spells.</summary>
public partial class SpellSelectPopupScript : Single<SpellSelectPopupScript>
{
    public void ShowWithPlayerSpells(HeroFormation heroFormation, Action? applyCallback) => throw new NotImplementedException();
}
