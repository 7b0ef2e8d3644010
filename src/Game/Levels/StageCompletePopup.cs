namespace Vellumbra.Levels;

/// <summary>How a battle has ended, and what it brings.</summary>
public partial class StageCompletePopup : Screen<StageCompletePopup>;
