namespace Vellumbra.Battle.Units;

/// <summary>A unit that is no hero, with the stats that follow from its definition.</summary>
public partial class UnitViewModel(BasicUnitModel model)
{
    public BasicUnitModel Model { get; } = model;
}
