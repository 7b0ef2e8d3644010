/*
 * Show keeps the hero and draws a box and a lock for each slot, then a summary of the orbs. On the
 * player's own hero, a click on a box opens a choice through ChooseOrb, whose answer SetMasteryOrb
 * writes into the active job before it redraws. One index runs through it all: the same number
 * picks the box, the lock and the key in MasteryOrbs.
 */
namespace Vellumbra.Items.Equipment;

/// <summary>The orbs that a hero's job holds. Those of other players' heroes can only be looked at.</summary>
public sealed class MasteryOrbPopup : Popup<MasteryOrbPopup>
{
    private JobBasedHeroViewModel hero = null!;

    /// <summary>In the order in which mastery levels open them.</summary>
    public ItemDisplayBoxScript[] OrbDisplays { get; set; } = [];

    /// <summary>
    /// Needs at least as many entries as OrbDisplays, whose length drives the loop over both.
    /// </summary>
    public DisableOverlayScript[] OrbLocks { get; set; } = [];

    public Label SummaryLabel { get; set; }

    private bool IsOwnHero => hero.PlayerId == ServerManager.GetPlayerId();

    public MasteryOrbPopup Show(JobBasedHeroViewModel hero)
    {
        this.hero = hero;
        Rebuild();
        return Open();
    }

    public void Share() => UiUtils.ShareHero(hero);

    protected override void Rebuild()
    {
        for (var i = 0; i < OrbDisplays.Length; i++)
        {
            // The click handler runs after the loop has ended; if it captured i, each box would
            // open the slot numbered OrbDisplays.Length.
            var slot = i;
            OrbDisplays[slot].Set(GetMasteryOrb(slot), 1, IsOwnHero ? _ => ChooseOrb(slot) : null, hero);
            OrbLocks[slot].Set($"REQ: MASTERY LV {slot + 1}", $"Reach mastery level {slot + 1} with this hero to unlock.");
            OrbLocks[slot].Object.Active = IsLocked(slot);
        }

        var orbs = hero.GetOrbs<MasteryOrbBase>().Select(orb => $"{UiUtils.ColorizeText(orb.Name, orb.Rarity)}: {orb.Description}").ToList();
        SummaryLabel.Text = orbs.Count > 0
            ? string.Join("\n\n", orbs)
            : "Increase the hero's Mastery Level to unlock Orb slots. Orb blueprints can be earned from Dungeons and require items from various Dungeons to craft.";
    }

    /// <summary>
    /// Slots count from 0 and levels from 1: at mastery level 2, slots 0 and 1 are open and slot 2
    /// is locked.
    /// </summary>
    private bool IsLocked(int slot) => hero.ActiveJob.MasteryLevel <= slot;

    /// <summary>
    /// Looks among the items of the hero's own player, who may be somebody else. An empty slot
    /// gives null.
    /// </summary>
    private OwnedItem? GetMasteryOrb(int slot) =>
        hero.ActiveJob.MasteryOrbs.TryGetValue(slot, out var id) ? ItemManager.Instance.GetItem(id, hero.PlayerId) : null;

    private void ChooseOrb(int slot)
    {
        // The third and the sixth slot, counted from 0, take skill orbs; the others take stat
        // orbs.
        var takesSkills = slot is 2 or 5;
        var choice = ItemChangePopupScript.Instance.Show(takesSkills ? "Skill Orb Select" : "Stat Orb Select", orb => SetMasteryOrb(slot, orb));
        (takesSkills ? choice.WithSkillOrbs() : choice.WithStatOrbs()).WithExistingItem(GetMasteryOrb(slot), hero);
    }

    private void SetMasteryOrb(int slot, OwnedItem? orb)
    {
        // A locked slot is left as it is, for taking an orb out as well as for putting one in.
        if (IsLocked(slot))
        {
            return;
        }

        if (orb == null)
        {
            hero.ActiveJob.MasteryOrbs.Remove(slot);
        }
        else
        {
            // The job stores the number of the owned orb, not its ItemId; GetMasteryOrb finds the
            // item by it again.
            hero.ActiveJob.MasteryOrbs[slot] = orb.Id;
        }

        HeroManager.Instance.RefreshParty();
        Rebuild();
        ItemManager.Instance.NotifyItemsChanged();
    }
}
