/*
 * Unfolds either the loot of a chest or a group of heroes. Each Show overload fills its own grid,
 * sets or blanks the two chest pictures and hands the grid to Reveal, which makes it the only
 * active one, opens the popup and starts a tween. The tween calls ShowOpened with its progress,
 * and that scales whatever Reveal stored in the revealed field, so the field has to be set before
 * the tween starts.
 */
using Vellumbra.Text;

namespace Vellumbra.Items.Screens;

/// <summary>A chest opens, and what lay in it unfolds. It only shows: whoever opens the chest gives the contents.</summary>
public sealed class FancyLootPopup : Popup<FancyLootPopup>
{
    private const float Seconds = 0.75f;

    private SceneObject revealed = null!;

    public Sprite ClosedChestSprite { get; set; }

    public Sprite OpenChestSprite { get; set; }

    /// <summary>Spreads behind the chest while it opens.</summary>
    public SceneObject OpenDecals { get; set; }

    public ItemDisplayGridScript ItemGrid { get; set; }

    public Grid HeroGrid { get; set; }

    public Template HeroFramePrefab { get; set; }

    public Label CloseButtonText { get; set; }

    /// <param name="closedSprite">A picture among those of loot; without a name, a plain chest.</param>
    /// <param name="openSprite">The same with its lid open.</param>
    public FancyLootPopup Show(string? closedSprite, string? openSprite, IEnumerable<ClientItemStack> items, IEnumerable<ClientBlueprintStack>? blueprints)
    {
        ClosedChestSprite.Picture = PictureOf(closedSprite, "chest");
        OpenChestSprite.Picture = PictureOf(openSprite, "chest-open");
        ItemGrid.Set(items, blueprints: blueprints);
        return Reveal(ItemGrid.Object, "Collect");
    }

    /// <summary>Heroes come without a chest.</summary>
    public FancyLootPopup Show(IEnumerable<JobBasedHeroModel> heroes)
    {
        // Takes away the pictures of an earlier chest; the tween still runs over both sprites,
        // with nothing to see in them.
        ClosedChestSprite.Picture = OpenChestSprite.Picture = null;
        HeroGrid.Fill(heroes.Select(HeroFactory.Instance.Build), HeroFramePrefab, (HeroInfoPanelScript frame, JobBasedHeroViewModel hero) =>
        {
            frame.SetHero(hero, showEquipment: false, skipProgress: true);
            frame.JobLabel!.Text = $"{Markup.Literal(hero.Name)} the {hero.ActiveJob.Job.Name}";
        });
        return Reveal(HeroGrid.Object, "Welcome");
    }

    private Picture? PictureOf(string? sprite, string otherwise) =>
        string.IsNullOrWhiteSpace(sprite) ? Engine.Content!.FindPicture(otherwise) : PrefabFactory.Instance.GetLootItemSprite(sprite);

    private FancyLootPopup Reveal(SceneObject contents, string answer)
    {
        SaveTimer.AskNow();
        revealed = contents;
        CloseButtonText.Text = answer;
        ItemGrid.Object.Active = contents == ItemGrid.Object;
        HeroGrid.Object.Active = contents == HeroGrid.Object;
        UIUpdater.Instance.PlayOneOf(SFXCollection.Instance.LootOpenClips);
        Open();
        // Shown again while still unfolding, the popup would otherwise have two tweens writing the
        // same alphas and scales.
        Engine.Tweens.StopAll(this);
        Tween.Value(this, 0, 1, Seconds, ShowOpened).Eased(Ease.OutBounce).Real();
        return this;
    }

    private void ShowOpened(float part)
    {
        (ClosedChestSprite.Alpha, OpenChestSprite.Alpha) = (1 - part, part);
        // The lid starts at 70% of its height, the contents at none: with part at 0.5, the chest
        // stands at 0.85 and the contents at 0.5.
        OpenChestSprite.Object.LocalScale = new Vector2(1, 0.7f + (0.3f * part));
        revealed.LocalScale = new Vector2(1, part);
        OpenDecals.LocalScale = new Vector2(part, 1);
    }
}
