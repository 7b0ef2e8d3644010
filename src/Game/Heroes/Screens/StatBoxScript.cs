namespace Vellumbra.Heroes.Screens;

/// <summary>One figure with an icon or a short caption.</summary>
public sealed class StatBoxScript : Component
{
    public Sprite IconSprite { get; set; }

    public Label IconLabel { get; set; }

    public Label NumberLabel { get; set; }

    public void Set(string iconText, string number) => Set((Picture?)null, iconText, number);

    /// <param name="spriteName">One of the stat icons.</param>
    public void Set(string spriteName, string iconText, string number) => Set(PrefabFactory.Instance.GetStatIconSprite(spriteName), iconText, number);

    public void Set(Picture? image, string iconText, string number)
    {
        (IconSprite.Picture, IconSprite.Object.Active) = (image, image != null);
        (IconLabel.Text, NumberLabel.Text) = (iconText, number);
    }
}
