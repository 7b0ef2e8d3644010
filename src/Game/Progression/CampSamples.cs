/*
 * Prepares two screens with sample progress. Each sample starts the sample game first, then adds
 * the manager that its screen needs, changes its state and finally switches to the tab.
 */
namespace Vellumbra.Progression;

/// <summary>The camp after some shopping.</summary>
internal sealed class CampSample : ISample
{
    public string Name => nameof(HomePanelScript);

    public void Show(Engine engine)
    {
        SampleGame.Start(engine);
        var upgrades = new SceneObject("Upgrades").Add<GlobalUpgradesManager>();
        upgrades.SetState(null);
        for (var i = 0; i < 8; i++)
        {
            // Takes the first offer anew on each pass, because a purchase may change the list.
            upgrades.TryBuy(upgrades.GlobalUpgradesForSale[0]);
        }

        UIUpdater.Instance.OnTabChanged(HomePanelScript.Instance.Object, true);
    }
}

/// <summary>Some factories at work.</summary>
internal sealed class FactoriesSample : ISample
{
    public string Name => "FactoriesPanel";

    public void Show(Engine engine)
    {
        SampleGame.Start(engine);
        var factories = new SceneObject("Factories").Add<FactoryManager>();
        factories.Factories.Take(5).ToList().ForEach(factory => factories.UpgradeFactory(factory));
        // A second upgrade for the fourth factory, which the line above has already raised once
        // with the first five.
        factories.UpgradeFactory(factories.Factories[3]);
        factories.Factories[4].Elapsed = 11;
        UIUpdater.Instance.OnTabChanged(engine.Canvas.Screen("FactoriesPanel")!, true);
    }
}
