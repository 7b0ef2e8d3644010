/*
 * Lanes key a battle map's waypoints; upgrade types classify gem-bought bonuses.
 */
namespace ZorvaneServer.Model.Model.Enums;

public enum Lane
{
    Left,
    Middle,
    Right,
}

public enum GlobalUpgradeType
{
    Health,
    Damage,
    GoldDropAmount,
}
