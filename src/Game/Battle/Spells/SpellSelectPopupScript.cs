namespace Vellumbra.Battle.Spells;

/// <summary>Where the player chooses which heroes of a formation bring their spells into battle.</summary>
public sealed class SpellSelectPopupScript : Popup<SpellSelectPopupScript>
{
    private HeroFormation formation = new();
    private Action? applyCallback;

    /// <summary>One for each slot of a formation, in their order.</summary>
    public SpellSlotDisplayScript[] SpellSlots { get; set; }

    /// <summary>Tells more of the chosen slot's spell.</summary>
    public SpellSlotDisplayScript SelectedSpellForSpellSlot { get; set; }

    /// <summary>Shows while the chosen slot is empty and a spell is left for it.</summary>
    public SceneObject Hint { get; set; }

    /// <summary>The slot that the arrows change.</summary>
    public SpellSlotDisplayScript? SelectedSpellSlot { get; private set; }

    /// <summary>One for each hero of the formation.</summary>
    public List<SpellEntry> AvailableSpells { get; private set; } = [];

    /// <summary>Where the arrows stand among them; stays from one opening to the next.</summary>
    public int SpellIndex { get; private set; }

    /// <summary>Opens the popup. The choice goes into the formation only when the player accepts it; then the callback is told.</summary>
    public void ShowWithPlayerSpells(HeroFormation heroFormation, Action? applyCallback)
    {
        this.applyCallback = applyCallback;
        Open().SetFromPlayer(heroFormation);
    }

    public SpellSelectPopupScript SetFromPlayer(HeroFormation heroFormation)
    {
        formation = heroFormation;
        AvailableSpells = [.. HeroManager.Instance.GetPlayerHeroViewModels(heroFormation).Values
            .Select(hero => new SpellEntry(UnitFactory.Build(hero.ActiveJob.Job.SpellSkill), hero.Id))];
        FillSpellSlots([.. (heroFormation.HeroIdsOfActiveSpells ?? []).Select(FindAvailableSpell)]);
        SpellSlots[0].Get<Toggle>()?.Set(on: true);
        ChangeSelectedSpellSlot(SpellSlots[0], state: true);
        return this;
    }

    public void ChangeSelectedSpellSlot(SpellSlotDisplayScript script, bool state)
    {
        if (!state)
        {
            return;
        }

        SelectedSpellSlot = script;
        if ((script.SkillMap ?? AvailableSpells.FirstOrDefault()) is { } spell)
        {
            SelectedSpellForSpellSlot.Set(spell);
        }
        else
        {
            SelectedSpellForSpellSlot.SetNoneAvailable();
        }

        ShowHint();
    }

    /// <summary>Puts the next spell that is in no slot into the chosen one.</summary>
    public void NextSpell() => Step(index => index + 1 < AvailableSpells.Count ? index + 1 : 0);

    public void PrevSpell() => Step(index => index > 0 && index <= AvailableSpells.Count ? index - 1 : AvailableSpells.Count - 1);

    public void Proceed()
    {
        var chosen = SpellSlots.Where(slot => slot.SkillMap != null).ToList();
        formation.HeroIdsOfActiveSpells = [.. chosen.Select(slot => slot.HeroId)];
        applyCallback?.Invoke();
        Close();
        AnalyticsEvents.CustomEvent("Spells_Modified", new() { ["Spells"] = string.Join(';', chosen.Select(slot => slot.Skill!.Name)) });
    }

    public void Cancel() => Close();

    private SpellEntry? FindAvailableSpell(int heroId) => AvailableSpells.Find(spell => spell.HeroId == heroId);

    private void FillSpellSlots(List<SpellEntry?> spells)
    {
        for (var i = 0; i < SpellSlots.Length; i++)
        {
            if (SpellManager.IsSlotUnlocked(i))
            {
                SpellSlots[i].Set(spells.ElementAtOrDefault(i));
            }
            else
            {
                var level = SpellManager.HonourLevelsPerSlot * i;
                SpellSlots[i].Clear().Lock($"HONOUR LV {level}", $"Attain honour level {level} to unlock this slot");
            }
        }
    }

    private void Step(Func<int, int> next)
    {
        if (SelectedSpellSlot == null || AvailableSpells.TrueForAll(IsAssigned))
        {
            TransientNotifcationPopup.Instance.ShowLatest("There is no other spell to choose.");
            return;
        }

        do
        {
            SpellIndex = next(SpellIndex);
        }
        while (IsAssigned(AvailableSpells[SpellIndex]));

        SelectedSpellSlot.Set(AvailableSpells[SpellIndex]);
        SelectedSpellForSpellSlot.Set(AvailableSpells[SpellIndex]);
        ShowHint();
    }

    private void ShowHint() => Hint.Active = SelectedSpellSlot!.SkillMap == null && !AvailableSpells.TrueForAll(IsAssigned);

    private bool IsAssigned(SpellEntry spell) => Array.Exists(SpellSlots, slot => slot.HeroId == spell.HeroId);
}
