using Vellumbra.Text;

namespace Vellumbra.Items.Screens;

/// <summary>A chest opens, and what lay in it unfolds. It only shows: whoever opens the chest gives the contents.</summary>
public sealed class FancyLootPopup : Popup<FancyLootPopup>
{
    private const float Seconds = 0.75f;

    /// <summary>From the lid's first move to the first piece.</summary>
    private const float LidSeconds = 0.3f;

    private SceneObject revealed = null!;

    public Sprite ClosedChestSprite { get; set; }

    public Sprite OpenChestSprite { get; set; }

    /// <summary>Spreads behind the chest while it opens.</summary>
    public SceneObject OpenDecals { get; set; }

    public ItemDisplayGridScript ItemGrid { get; set; }

    /// <summary>Flashes over the rarest piece, in the colour of its rarity.</summary>
    public Sprite Glint { get; set; }

    public Grid HeroGrid { get; set; }

    public Template HeroFramePrefab { get; set; }

    public Label CloseButtonText { get; set; }

    /// <param name="closedSprite">A picture among those of loot; without a name, a plain chest.</param>
    /// <param name="openSprite">The same with its lid open.</param>
    public FancyLootPopup Show(string? closedSprite, string? openSprite, IEnumerable<ClientItemStack> items, IEnumerable<ClientBlueprintStack>? blueprints)
    {
        ClosedChestSprite.Picture = PictureOf(closedSprite, "chest");
        OpenChestSprite.Picture = PictureOf(openSprite, "chest-open");
        ItemGrid.Set(items, _ => { }, blueprints);
        return Reveal(ItemGrid.Object, "Collect");
    }

    /// <summary>Heroes come without a chest.</summary>
    public FancyLootPopup Show(IEnumerable<JobBasedHeroModel> heroes)
    {
        ClosedChestSprite.Picture = OpenChestSprite.Picture = null;
        HeroGrid.Fill(heroes.Select(HeroFactory.Instance.Build), HeroFramePrefab, (HeroInfoPanelScript frame, JobBasedHeroViewModel hero) =>
        {
            frame.SetHero(hero, showEquipment: false, skipProgress: true);
            frame.JobLabel!.Text = $"{Markup.Literal(hero.Name)} the {hero.ActiveJob.Job.Name}";
        });
        return Reveal(HeroGrid.Object, "Welcome");
    }

    /// <summary>Gives a hero's great moment the stage.</summary>
    public FancyLootPopup Show(JobBasedHeroViewModel hero, string title, string news)
    {
        ClosedChestSprite.Picture = OpenChestSprite.Picture = null;
        HeroGrid.Fill(new[] { hero }, HeroFramePrefab, (HeroInfoPanelScript frame, JobBasedHeroViewModel one) =>
        {
            frame.SetHero(one, showEquipment: true, skipProgress: true);
            (frame.JobLabel!.Text, frame.DescriptionLabel!.Text) = (title, news);
        });
        return Reveal(HeroGrid.Object, "Onward");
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
        Glint.Alpha = 0;
        if (contents == ItemGrid.Object)
        {
            ItemGrid.Unpack(LidSeconds, PieceShown);
        }

        Engine.Tweens.StopAll(this);
        Tween.Value(this, 0, 1, Seconds, ShowOpened).Eased(Ease.OutBounce).Real();
        return this;
    }

    private void ShowOpened(float part)
    {
        (ClosedChestSprite.Alpha, OpenChestSprite.Alpha) = (1 - part, part);
        OpenChestSprite.Object.LocalScale = new Vector2(1, 0.7f + (0.3f * part));
        revealed.LocalScale = revealed == HeroGrid.Object ? new Vector2(1, part) : Vector2.One;
        OpenDecals.LocalScale = new Vector2(part, 1);
    }

    /// <summary>The last piece is the rarest, which deserves a glint.</summary>
    private void PieceShown(ItemDisplayBoxScript box, bool isLast)
    {
        if (isLast && box.Item is { } rarest && ItemHelper.GetItemBase(rarest)?.Rarity is >= Rarity.Rare and var rarity)
        {
            (Glint.Object.Position, Glint.Colour) = (box.Object.Position, UiUtils.GetColor(rarity));
            Tween.Value(Glint, 1, 0, 0.5f, left => (Glint.Alpha, Glint.Object.LocalScale) = (left, new Vector2(1.6f - left))).Eased(Ease.Linear).Real();
        }
    }
}
