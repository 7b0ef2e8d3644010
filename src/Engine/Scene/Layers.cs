/*
 * Layer numbers serve both as indexes into a table of contact masks and as bit positions within
 * each mask. The table is filled once, when the class is initialized, and only read afterwards.
 */
namespace Vellumbra;

/// <summary>The 32 layers by name, and which of them meet in contacts.</summary>
public static class Layers
{
    public const int Default = 0;
    public const int PlayerUnit = 1;
    public const int EnemyUnit = 2;
    public const int PlayerBuilding = 3;
    public const int EnemyBuilding = 4;
    public const int PlayerProjectiles = 5;
    public const int EnemyProjectiles = 6;
    public const int Borders = 7;
    public const int PickUp = 8;
    public const int Obstacles = 9;
    public const int UI = 10;

    /// <summary>
    /// A name's position is the number that Find returns, so the order must match the constants
    /// above.
    /// </summary>
    private static readonly string[] Names =
    [
        "Default", "PlayerUnit", "EnemyUnit", "PlayerBuilding", "EnemyBuilding", "PlayerProjectiles", "EnemyProjectiles",
        "Borders", "PickUp", "Obstacles", "UI",
    ];

    private static readonly int[] Meets = BuildMeets();

    /// <summary>The layer's number, or -1.</summary>
    public static int Find(string name) => Array.IndexOf(Names, name);

    /// <summary>The layers that objects of this layer touch, one bit each.</summary>
    public static int ContactMask(int layer) => Meets[layer];

    /// <summary>
    /// Layers named in no pair, such as UI, keep mask 0 and touch nothing.
    /// </summary>
    private static int[] BuildMeets()
    {
        var meets = new int[32];
        Meet(PlayerProjectiles, EnemyUnit, EnemyBuilding);
        Meet(EnemyProjectiles, PlayerUnit, PlayerBuilding);
        Meet(Borders, PlayerUnit, EnemyUnit);
        return meets;

        void Meet(int one, params ReadOnlySpan<int> others)
        {
            foreach (var other in others)
            {
                // Both directions are set, so either layer's mask shows the pair: EnemyUnit gets
                // bits 5 and 7, 32 + 128 = 160.
                meets[one] |= 1 << other;
                meets[other] |= 1 << one;
            }
        }
    }
}
