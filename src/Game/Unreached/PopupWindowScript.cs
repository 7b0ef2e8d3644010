namespace Vellumbra.Unreached;

/// <summary>A window frame for panels that are handed to it. They stay in it, hidden, when it closes.</summary>
public sealed class PopupWindowScript : Popup<PopupWindowScript>
{
    public Grid ContentGrid { get; set; }

    public void Show(SceneObject content)
    {
        content.SetParent(ContentGrid.Object, keepPlace: true);
        content.LocalScale = Vector2.One;
        content.Active = true;
        ContentGrid.Reposition();
        Open();
    }

    public override void Close()
    {
        Hide();
        foreach (var content in ContentGrid.Object.Children)
        {
            content.Active = false;
        }
    }
}
