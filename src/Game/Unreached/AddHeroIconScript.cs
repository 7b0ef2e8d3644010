namespace Vellumbra.Unreached;

/// <summary>The tile behind a player's last hero: what another one costs.</summary>
public sealed class AddHeroIconScript : Component
{
    public Label CostLabel { get; set; }

    public HeroSlotContainer? Parent { get; private set; }

    public Label DescLabel { get; set; }

    public Button Button { get; set; }

    public void Set(HeroSlotContainer parent, int cost)
    {
        Parent = parent;
        CostLabel.Text = $"{cost}";
        DescLabel.Text = "RECRUIT HERO";
    }

    /// <summary>The tile only informs.</summary>
    public void Clicked()
    {
    }
}
