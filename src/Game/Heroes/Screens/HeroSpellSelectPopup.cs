/*
 * Lets the player leaf through the skills a hero can put into one slot, and writes the chosen
 * node's id into the active job's list. Show gathers the nodes and picks the first to display;
 * NextSpell and PrevSpell move through them; Proceed and ClearSlot both end in Change. Show has to
 * come first, as the others rely on the hero, slot and nodes it stores.
 */
namespace Vellumbra.Heroes.Screens;

/// <summary>Chooses what a hero takes into battle in one of its skill slots.</summary>
public sealed class HeroSpellSelectPopup : Popup<HeroSpellSelectPopup>
{
    private JobBasedHeroViewModel? hero;
    private int slot;
    private List<ActiveSkillTreeNode> nodes = [];
    private int current;

    public Sprite Icon { get; set; }

    public Label SmallDescriptionLabel { get; set; }

    public Label DescriptionLabel { get; set; }

    public Button PrevButton { get; set; }

    public Button NextButton { get; set; }

    public SceneObject ClearSlotButton { get; set; }

    private List<int> Slots => hero!.ActiveJob.AssignedSkillIds;

    public HeroSpellSelectPopup Show(JobBasedHeroViewModel hero, int slotIndex)
    {
        (this.hero, slot) = (hero, slotIndex);
        nodes = hero.GetUnlockedUnassignedAnyUsableActiveSkillNodes(Slots[slot]);
        // Leaving here keeps an empty list away from SetItem and from the modulo in NextSpell and
        // PrevSpell.
        if (nodes.Count == 0)
        {
            OkayDialog.Instance.Show("No available skills. Unlock more skills from the skill tree.");
            return this;
        }

        PrevButton.CanUse = NextButton.CanUse = nodes.Count > 1;
        // Gives -1 when the slot's skill is not among the nodes: then there is nothing to clear,
        // and browsing starts at index 0.
        var held = nodes.FindIndex(node => node.Id == Slots[slot]);
        ClearSlotButton.Active = held >= 0;
        SetItem(Math.Max(held, 0));
        return Open();
    }

    public void NextSpell() => SetItem((current + 1) % nodes.Count);

    /// <summary>
    /// Adding the count first keeps the index from going negative: with 4 nodes, 0 becomes (0 + 4 -
    /// 1) % 4 = 3.
    /// </summary>
    public void PrevSpell() => SetItem((current + nodes.Count - 1) % nodes.Count);

    public void Proceed()
    {
        var node = nodes[current];
        AnalyticsEvents.CustomEvent("Hero_Spells_Modified", new() { ["HeroClassName"] = hero!.ActiveJob.Job.Name, ["SkillName"] = node.ActiveSkillModel.Name });
        Change(node.Id);
    }

    /// <summary>
    /// An id of -1 stands for an empty slot.
    /// </summary>
    public void ClearSlot() => Change(-1);

    private void SetItem(int index)
    {
        current = index;
        var skill = UnitFactory.Build(SkillTreeHelper.GetActiveSkillModel(hero!, nodes[index]));
        Icon.Picture = skill.Icon;
        SmallDescriptionLabel.Text = UiUtils.GetSummary(skill);
        DescriptionLabel.Text = skill.GetDescription();
    }

    /// <summary>
    /// The hero is refreshed before the notice goes out, so that listeners read numbers that fit
    /// the new skill.
    /// </summary>
    private void Change(int nodeId)
    {
        Close();
        Slots[slot] = nodeId;
        hero!.Refresh();
        HeroManager.Instance.NotifyHeroesChanged();
    }
}
