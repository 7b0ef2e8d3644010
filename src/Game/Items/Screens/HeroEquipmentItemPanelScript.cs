/*
 * Shows one hero's equipment, power and figure, and writes the player's changes straight into that
 * hero. Set stores the hero and marks the screen as changed; Rebuild then draws everything from
 * CurrentHero. A tap on a slot leads through Choose to the selection panel, whose answer goes to
 * Wear and on to EquipmentChanged, which refreshes the hero and notifies both managers. The item
 * notification comes back through OnItemsChanged and marks the screen again, so code that changes
 * equipment need not redraw the slots itself.
 */
using Vellumbra.Text;

namespace Vellumbra.Items.Screens;

/// <summary>What a hero wears, in ten places around his figure.</summary>
public sealed partial class HeroEquipmentItemPanelScript : Screen<HeroEquipmentItemPanelScript>
{
    private const float FigureScale = 0.6f;

    private List<EquipmentSlotScript> slots = [];

    public SceneObject AvatarPlaceholder { get; set; }

    /// <summary>The figure stands in front of it.</summary>
    public Widget AvatarFrame { get; set; }

    /// <summary>What all of it is for. It jumps when something else is worn.</summary>
    public Label PowerLabel { get; set; }

    public SceneObject MoreInfoPanel { get; set; }

    public Label MoreInfoLabel { get; set; }

    public ScrollView MoreInfoScrollView { get; set; }

    public Toggle HideHelmetToggle { get; set; }

    public Toggle HideBackToggle { get; set; }

    /// <summary>The roster's own hero, never a copy: free items are those that no hero of the roster wears.</summary>
    public JobBasedHeroViewModel? CurrentHero { get; private set; }

    public void Set(JobBasedHeroViewModel hero)
    {
        CurrentHero = hero;
        MarkChanged();
    }

    public void ShowMoreInfo()
    {
        // Switched before the update, which does nothing while the panel is inactive.
        MoreInfoPanel.Active = !MoreInfoPanel.Active;
        UpdateMoreInfoPanel();
    }

    public void HideHelmetChanged(bool hide)
    {
        CurrentHero!.HideHelmet = hide;
        ShowFigure();
        HeroManager.Instance.NotifyHeroesChanged();
    }

    public void HideBackChanged(bool hide)
    {
        CurrentHero!.HideBack = hide;
        ShowFigure();
        HeroManager.Instance.NotifyHeroesChanged();
    }

    protected override void Created() => slots = Object.GetAllBelow<EquipmentSlotScript>(true);

    protected override void Enabled()
    {
        // Listens only while enabled; the Rebuild that follows catches up on changes missed in
        // between.
        ItemManager.Instance.ItemsChanged += OnItemsChanged;
        Rebuild();
    }

    protected override void Disabled() => ItemManager.Instance.ItemsChanged -= OnItemsChanged;

    protected override void Rebuild()
    {
        // The screen can be enabled before Set has given it a hero.
        if (CurrentHero is not { } hero)
        {
            return;
        }

        slots.ForEach(slot => slot.Set(hero, Choose));
        PowerLabel.Text = UiUtils.AbbreviateNumber(hero.PowerRating, 1);
        // Without notify: false, merely drawing the toggles could call their change handlers and
        // announce a change of heroes.
        HideHelmetToggle.Set(hero.HideHelmet, notify: false);
        HideBackToggle.Set(hero.HideBack, notify: false);
        ShowFigure();
        UpdateMoreInfoPanel();
    }

    private void OnItemsChanged(IReadOnlyList<OwnedItem> items) => MarkChanged();

    private void Choose(EquipmentSlot slot)
    {
        var hero = CurrentHero!;
        // An empty slot passes null as the present item. The answer may be null too, which makes
        // Wear empty the slot.
        ItemSelectionPanelScript.Instance.Show(
            hero.EquippedItems.GetValueOrDefault(slot), null, item => Wear(slot, item), ItemManager.Instance.GetEquipmentItems(slot, hero.ActiveJob.Job), hero);
    }

    private void Wear(EquipmentSlot slot, OwnedItem? item)
    {
        if (item == null)
        {
            CurrentHero!.EquippedItems.Remove(slot);
        }
        else
        {
            CurrentHero!.Equip(slot, item);
        }

        EquipmentChanged();
    }

    /// <summary>The hero's numbers, the bag and the roster follow.</summary>
    private void EquipmentChanged()
    {
        // Refreshed before the notifications, so that listeners read the new numbers.
        CurrentHero!.Refresh();
        // A punch begun during an earlier one would start from a swollen label, so the scale goes
        // back to one first.
        Engine.Tweens.StopAll(PowerLabel.Object);
        PowerLabel.Object.LocalScale = Vector2.One;
        Tween.Punch(PowerLabel.Object, new(0.2f), 0.4f, 3);
        ItemManager.Instance.NotifyItemsChanged();
        HeroManager.Instance.NotifyHeroesChanged();
    }

    private void ShowFigure()
    {
        // Without this, each redraw would put another figure on top of the last.
        SceneObjectUtils.ClearChildren(AvatarPlaceholder);
        UiUtils.CreateHeroPreview(AvatarPlaceholder, CurrentHero!, AvatarFrame, FigureScale);
    }

    /// <summary>All that the equipment gives together.</summary>
    private void UpdateMoreInfoPanel()
    {
        if (!MoreInfoPanel.Active)
        {
            return;
        }

        var absolute = GameStats.GetEquipmentBonuses(CurrentHero!);
        var amounts = absolute.Where(bonus => IsAmount(bonus.Key)).Select(bonus => $"{UiUtils.AbbreviateNumber(bonus.Value)} {bonus.Key}");
        // Health, Damage and Armor from the absolute bonuses are plain amounts; the others are
        // fractions like the relative ones, so 0.05 reads as 5 percent.
        var parts = GameStats.GetRelativeEquipmentBonuses(CurrentHero!).Where(bonus => bonus.Value > 0)
            .Concat(absolute.Where(bonus => !IsAmount(bonus.Key)))
            .Select(bonus => UiUtils.GreenText($"+{bonus.Value:P2} {bonus.Key}"));
        // An empty set description would leave a line break at the end. Trim removes it, so a hero
        // without bonuses gives exactly the empty text tested next.
        var text = string.Join('\n', [.. amounts, .. parts, GameStats.GetActiveSetBonusDescription(CurrentHero!)]).Trim();
        MoreInfoLabel.Text = text == "" ? $"{Markup.Literal(CurrentHero!.Name)} wears nothing yet." : text;
        MoreInfoScrollView.ResetPosition();

        static bool IsAmount(StatType stat) => stat is StatType.Health or StatType.Damage or StatType.Armor;
    }
}
