/*
 * Draws one factory and lets the player unlock or upgrade it. Set must come first, as it stores
 * the factory the other methods read. Refresh redraws what a purchase changes, while Frame moves
 * only the progress of an unlocked factory.
 */
namespace Vellumbra.Unreached;

/// <summary>A factory: what it pays, what more of it costs, and how long the present cycle takes.</summary>
public sealed class FactorySlotScript : Component
{
    public Label NameLabel { get; set; }

    public Label LevelLabel { get; set; }

    public Label RewardLabel { get; set; }

    /// <summary>What one more level adds.</summary>
    public Label UpgradeAmountLabel { get; set; }

    public Label UpgradeCostLabel { get; set; }

    public ProgressBar ProgressBar { get; set; }

    public Label ProgressBarLabel { get; set; }

    public Sprite Icon { get; set; }

    public FactoryBuilding? Factory { get; private set; }

    public void Set(FactoryBuilding factory)
    {
        Factory = factory;
        (NameLabel.Text, UpgradeAmountLabel.Text) = (factory.Name!, $"+{factory.AmountPerLevel}G");
        Icon.Picture = Engine.Content?.FindPicture($"mine-{MetalOf(factory)}");
        Refresh();
    }

    public void UpgradeFactory()
    {
        // The result can be ignored: when the gold is too little, nothing has changed and Refresh
        // draws the same values.
        FactoryManager.Instance.UpgradeFactory(Factory!);
        Refresh();
    }

    protected override void Frame()
    {
        if (Factory is { IsUnlocked: true })
        {
            ShowProgress();
        }
    }

    /// <summary>
    /// The limits follow the order of FactoryManager's names: ids 0 to 2 are scrap, 3 to 6 tin, and
    /// 19 and above diamond.
    /// </summary>
    private static string MetalOf(FactoryBuilding factory) => factory.Id switch
    {
        < 3 => "scrap",
        < 7 => "tin",
        < 11 => "silver",
        < 15 => "gold",
        < 19 => "platinum",
        _ => "diamond",
    };

    private void Refresh()
    {
        LevelLabel.Text = $"{Factory!.Level}";
        RewardLabel.Text = $"{Factory.Reward}G";
        UpgradeCostLabel.Text = Factory.IsUnlocked ? $"Upgrade:\n{Factory.UpgradeCost}G" : $"Unlock:\n{Factory.UnlockCost}G";
        // Needed here because Frame skips locked factories, whose bar would otherwise never be
        // set.
        ShowProgress();
    }

    private void ShowProgress()
    {
        ProgressBar.Value = Factory!.Elapsed / Factory.CycleSeconds;
        // Rounded up: with 4.5 of 9 seconds passed, the bar is at 0.5 and the label says "5s".
        ProgressBarLabel.Text = $"{MathF.Ceiling(Factory.CycleSeconds - Factory.Elapsed)}s";
    }
}
