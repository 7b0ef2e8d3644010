namespace Vellumbra.UI;

/// <summary>The bar with the tabs, or with what a battle needs.</summary>
public partial class MenuButtonPanelScript : Single<MenuButtonPanelScript>
{
    public void ShowMenuButtons()
    {
    }
}
