namespace Vellumbra.World;

/// <summary>The points of a VIP level, by what they are for.</summary>
public readonly record struct VipPoints(double Ads, double Days, double Extra)
{
    public double Total => Ads + Days + Extra;
}
