using Vellumbra.Text;

namespace Vellumbra.Heroes.Screens;

/// <summary>
/// A formation: who stands where, and the runes of the rows and columns. What the player changes is a copy until it is saved.
/// Other players' formations are shown as they are, once <see cref="RankingService.CacheOpponentData"/> knows their heroes.
/// </summary>
public sealed class FormationDisplayScript : Component
{
    private OrderedDictionary<int, JobBasedHeroViewModel> heroes = [];
    private Dictionary<int, OwnedItem?> runes = [];

    public Template SmallHeroTilePreFab { get; set; }

    public Label HeroCountLabel { get; set; }

    public Label PowerLabel { get; set; }

    /// <summary>By position.</summary>
    public HeroFormationSlotScript[] FormationSlots { get; set; }

    /// <summary>By rune slot: three rows, then three columns. A display may do without.</summary>
    public ItemDisplayBoxScript[] FormationRuneItemScripts { get; set; } = [];

    public Label[] FormationBonusLabels { get; set; } = [];

    /// <summary>Shows that the formation could take another spell, until the player has had a look.</summary>
    public SceneObject? SpellsAttentionObject { get; set; }

    // Where changes can be saved and taken back on the spot.
    public Button? SaveButton { get; set; }

    public Button? RevertButton { get; set; }

    /// <summary>What the places look like at rest.</summary>
    public string SpotPicture { get; set; } = "spot";

    /// <summary>What is shown, with all changes.</summary>
    public HeroFormation Formation { get; private set; } = new();

    public FormationKey Key { get; private set; }

    public PlayerInfo Player { get; private set; } = new();

    public IReadOnlyCollection<JobBasedHeroViewModel> Heroes => heroes.Values;

    public bool IsEditable { get; private set; }

    /// <summary>Whose hero the player holds.</summary>
    public HeroFormationSlotScript? HeldSlot => Array.Find(FormationSlots, slot => slot.Tile?.IsDragged == true);

    /// <summary>Since it was shown or saved.</summary>
    public bool HasChanges
    {
        get;
        private set
        {
            field = value;
            SaveButton?.CanUse = value;
            RevertButton?.CanUse = value;
        }
    }

    private int MaxHeroes => FormationManager.GetMaxHeroes(Key, Player.CaptainLevel);

    private bool IsOwn => Player.PlayerId == ServerManager.GetPlayerId();

    public FormationDisplayScript Set(FormationKey key, bool editable, PlayerInfo player)
    {
        (Key, IsEditable, Player, HasChanges) = (key, editable, player, false);
        Formation = DeepCloneHelper.DeepClone(FormationManager.Instance.GetFormation(player, key));
        Refresh();
        SpellsAttentionObject?.Active = IsEditable && SpellManager.HasEmptyUsableSpellSlots(Formation);
        return this;
    }

    /// <summary>Shows nobody, while a player's heroes are still being asked for.</summary>
    public FormationDisplayScript Clear()
    {
        (IsEditable, HasChanges, Formation, heroes, runes) = (false, false, new(), [], []);
        ShowPlaces();
        (HeroCountLabel.Text, PowerLabel.Text) = ("", "");
        return this;
    }

    /// <summary>A hero was dropped; on an occupied place the two change places.</summary>
    public bool OnHeroMoved(JobBasedHeroViewModel hero, SceneObject target, HeroSmallIconScript tile)
    {
        var to = Array.IndexOf(FormationSlots, target.GetAbove<HeroFormationSlotScript>());
        var from = Array.FindIndex(FormationSlots, slot => slot.Tile == tile);
        if (to < 0 || from < 0 || to == from)
        {
            return false;
        }

        var places = Formation.HeroIdByPosition;
        if (places.Remove(to, out var other))
        {
            places[from] = other;
        }
        else
        {
            places.Remove(from);
        }

        places[to] = hero.Id;
        MarkChanged();
        WalkOver(from, to);
        return true;
    }

    public void ShowAssignHeroPopup(int position)
    {
        if (HasRoom())
        {
            AssignHeroPopup.Instance.Show(position, AssignHero, heroes.Values);
        }
    }

    public void AssignHero(JobBasedHeroViewModel hero, int position)
    {
        if (HasRoom())
        {
            Formation.HeroIdByPosition[position] = hero.Id;
            MarkChanged();
            AnalyticsEvents.CustomEvent("Hero_Assigned", new() { ["HeroClassName"] = hero.ActiveJob.Job.Name }, new() { ["FormationPosition"] = position });
        }
    }

    public void RemoveHeroAt(int position)
    {
        if (Formation.HeroIdByPosition.Remove(position, out var hero))
        {
            Formation.HeroIdsOfActiveSpells?.Remove(hero);
            MarkChanged();
        }
    }

    public void ShowSpellSelection()
    {
        SpellsAttentionObject?.Active = false;
        SpellSelectPopupScript.Instance.ShowWithPlayerSpells(Formation, MarkChanged);
    }

    public void ShowRunePopup(int slot) => ItemChangePopupScript.Instance
        .Show("Rune Select", rune => SetRune(slot, rune))
        .WithExistingItem(runes.GetValueOrDefault(slot), null)
        .WithRunes(Formation.RuneIdByPosition?.Values ?? Enumerable.Empty<int>());

    /// <summary>A rune strengthens one row or column of a formation, but may stand in several formations.</summary>
    public void SetRune(int slot, OwnedItem? rune)
    {
        Formation.RuneIdByPosition ??= [];
        if (rune == null)
        {
            Formation.RuneIdByPosition.Remove(slot);
        }
        else
        {
            Formation.RuneIdByPosition[slot] = rune.Id;
        }

        MarkChanged();
    }

    /// <summary>Saves what has changed, if anything.</summary>
    /// <returns>False if it can't be saved as it is. The player then knows why.</returns>
    public bool SaveChanges()
    {
        var least = FormationManager.GetLeastHeroes(Key);
        if (HasChanges && Formation.HeroIdByPosition.Count < least)
        {
            OkayDialog.Instance.Show($"This formation type must contain at least {least} heroes.");
            return false;
        }

        if (HasChanges)
        {
            HasChanges = false;
            HeroManager.Instance.SaveFormation(Key, Formation, save: true);
            ItemManager.Instance.NotifyItemsChanged();
            TransientNotifcationPopup.Instance.Show("Formation saved.", 1);
        }

        return true;
    }

    public void RevertChanges()
    {
        Set(Key, IsEditable, Player);
        TransientNotifcationPopup.Instance.Show("Formation reverted.", 1);
    }

    /// <summary>Shows where a hero that is being dragged came from and would land.</summary>
    protected override void Frame()
    {
        var held = HeldSlot;
        var target = held == null || Engine.Input.Pointer is not { } pointer ? null : held.Tile!.SurfaceAt(pointer)?.GetAbove<HeroFormationSlotScript>();
        var hasRoom = IsEditable && heroes.Count < MaxHeroes;
        foreach (var slot in FormationSlots)
        {
            var isTarget = slot == target && slot != held;
            slot.Show(
                isTarget ? "spot-on" : slot == held ? "spot-from" : slot.Tile == null && hasRoom ? "spot-add" : SpotPicture,
                isTarget && slot.Tile != null);
        }
    }

    /// <summary>Who has made room goes to his new place on his own feet.</summary>
    private void WalkOver(int to, int from)
    {
        if (FormationSlots[to].Tile is { } tile)
        {
            var place = tile.Object.LocalPosition;
            tile.Object.Position = FormationSlots[from].DropGrid.Object.Position;
            Tween.Move(tile.Object, place, 0.25f).Real();
        }
    }

    private bool HasRoom()
    {
        if (Formation.HeroIdByPosition.Count < MaxHeroes)
        {
            return true;
        }

        OkayDialog.Instance.Show(Key >= FormationKey.CLASSIC_PVP_1
            ? $"{MaxHeroes} heroes fight here. Remove one to make room for another."
            : "You already have too many active heroes. Either remove a hero or increase your honour level to unlock more slots. Slots unlock every 4 honour levels.");
        return false;
    }

    private void MarkChanged()
    {
        HasChanges = true;
        Refresh();
    }

    /// <summary>Heroes' numbers depend on their places, so they are built anew.</summary>
    private void Refresh()
    {
        if (IsOwn && !IsEditable)
        {
            // A look at one's own formation changes neither the heroes nor the spells of a running battle.
            heroes = HeroManager.Instance.GetPlayerHeroViewModels(Player.PlayerId, Formation.HeroIdByPosition);
            runes = RuneManager.Instance.GetRunes(Player.PlayerId, Formation.RuneIdByPosition);
        }
        else
        {
            FormationManager.Instance.SetActiveFormation(Player.PlayerId, Key, Formation);
            heroes = FormationManager.Instance.GetFormationHeroes(Player.PlayerId);
            runes = FormationManager.Instance.GetFormationRunes(Player.PlayerId);
        }

        ShowPlaces();
        HeroCountLabel.Text = $"{Markup.Literal(Player.Name)} ({heroes.Count}/{MaxHeroes})";
        PowerLabel.Text = UiUtils.AbbreviateNumber(heroes.Values.Sum(hero => hero.PowerRating), 1);
    }

    private void ShowPlaces()
    {
        foreach (var (position, place) in FormationSlots.Index())
        {
            place.Set(
                heroes.GetValueOrDefault(position), SmallHeroTilePreFab, (tile, hero) => Show(tile, hero, position), IsEditable ? () => ShowAssignHeroPopup(position) : null);
        }

        foreach (var (slot, box) in FormationRuneItemScripts.Index())
        {
            var rune = runes.GetValueOrDefault(slot);
            box.Set(rune, 1, IsEditable ? _ => ShowRunePopup(slot) : null);
            FormationBonusLabels[slot].Text = rune != null ? Describe(rune) : IsEditable ? "Equip Rune" : "No Rune";
        }
    }

    private static string Describe(OwnedItem rune)
    {
        var bonuses = new Dictionary<StatType, double>();
        GameStats.AddRelativeItemBonuses(bonuses, rune, null);
        return UiUtils.GetDescription(bonuses);
    }

    private void Show(HeroSmallIconScript tile, JobBasedHeroViewModel hero, int position)
    {
        tile.Set(hero).WithClickCallback(_ => ShowDetails(hero, position));
        tile.SetBonuses(GameStats.GetRuneBonuses(position, Player.PlayerId, runes));
        if (IsEditable)
        {
            tile.WithDropCallback((moved, target, dropped) => OnHeroMoved(moved, target, dropped));
        }
    }

    private void ShowDetails(JobBasedHeroViewModel hero, int position)
    {
        HeroDetailsPopup.Instance.Show(hero).WithOptionSkillButton();
        if (IsEditable)
        {
            HeroDetailsPopup.Instance.WithOptionButton("Remove", _ => RemoveHeroAt(position));
        }
    }
}
