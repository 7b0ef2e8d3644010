namespace Vellumbra.Unreached;

/// <summary>How far the player has come in gathering the fragments of a tower.</summary>
public sealed class RequiredLootItemScript : Component
{
    public Sprite IconSprite { get; set; }

    public Label NameLabel { get; set; }

    public Grid StarGrid { get; set; }

    public Template StarPrefab { get; set; }

    public Label ItemCountSliderLabel { get; set; }

    public ProgressBar ItemCountSlider { get; set; }

    /// <summary>Can be pressed once there are enough.</summary>
    public Button Button { get; set; }

    public void Set(LootItemTowerFragment fragment, Picture? picture, int requiredCount)
    {
        IconSprite.Picture = picture;
        NameLabel.Text = fragment.Name;
        ItemCountSliderLabel.Text = $"{fragment.FragmentCount}/{requiredCount}";
        ItemCountSlider.Value = requiredCount > 0 ? (float)fragment.FragmentCount / requiredCount : 1;
        Button.CanUse = fragment.FragmentCount >= requiredCount;
        UiUtils.ShowStars(StarGrid, StarPrefab, fragment.StarRating);
    }
}
