namespace Vellumbra.Battle.Units;

/// <summary>What floats above a unit: health bar, name, icons of its effects, and the texts of the fight.</summary>
public partial class UnitOverlayScript : Component
{
    public static readonly Colour AbsorbTextColor = new(0.25f, 0.5f, 1);
    public static readonly Colour SkillFloatingTextColor = new(0.25f, 0.75f, 1);
    public static readonly Colour HealFloatingTextColor = new(0, 1, 0);
    public static readonly Colour CritFloatingTextColor = new(1, 235 / 255f, 4 / 255f);

    public void ShowFloatingText(string text, Colour colour)
    {
    }

    public void ShowFloatingText(double amount, bool crit, bool skill, bool heal)
    {
    }

    public void ShowEnemyDamage(double amount, bool crit)
    {
    }
}
