/*
 * Keeps a shroud over its content until the captain's level reaches CaptainUnlockLevel. It
 * refreshes when enabled, when the level asked for is set, and on each change of the player while
 * it is enabled.
 */
namespace Vellumbra.Progression;

/// <summary>Covers what opens at a captain's level, and takes the presses until then.</summary>
public sealed class CaptainLevelLockScript : Component
{
    public int CaptainUnlockLevel { get; set; }

    public SceneObject Shroud { get; set; }

    public Label ShroudLabel { get; set; }

    public void SetUnlockLevel(int level)
    {
        CaptainUnlockLevel = level;
        Refresh();
    }

    public void Refresh()
    {
        // Without a ServerManager the comparison with null is false, so the shroud stays. At an
        // unlock level of 10, level 9 is covered and level 10 is open.
        Shroud.Active = !(Engine.One<ServerManager>()?.PlayerInfo.CaptainLevel >= CaptainUnlockLevel);
        ShroudLabel.Text = $"HONOUR LEVEL {CaptainUnlockLevel}";
    }

    protected override void Enabled()
    {
        Refresh();
        Engine.One<ServerManager>()?.PlayerInfoChanged += ShowChange;
    }

    protected override void Disabled() => Engine.One<ServerManager>()?.PlayerInfoChanged -= ShowChange;

    private void ShowChange(PlayerInfo player) => Refresh();
}
