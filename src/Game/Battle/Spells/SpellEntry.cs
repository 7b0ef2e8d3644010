namespace Vellumbra.Battle.Spells;

/// <summary>One hero's spell in battle.</summary>
public sealed record SpellEntry(SkillViewModel Skill, int HeroId);
