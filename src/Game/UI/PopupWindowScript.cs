namespace Vellumbra.UI;

/// <summary>A window frame for panels that are handed to it. They stay in it, hidden, when it closes.</summary>
public sealed class PopupWindowScript : Single<PopupWindowScript>
{
    public Grid ContentGrid { get; set; }

    public bool IsOpen { get; private set; }

    public void Show(SceneObject content)
    {
        IsOpen = true;
        content.SetParent(ContentGrid.Object, true);
        content.LocalScale = Vector2.One;
        content.Active = true;
        ContentGrid.Reposition();
        Object.Active = true;
    }

    public void Close()
    {
        Object.Active = false;
        foreach (var content in ContentGrid.Object.Children)
        {
            content.Active = false;
        }

        IsOpen = false;
    }
}
