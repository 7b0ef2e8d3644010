namespace Vellumbra.Levels;

/// <summary>How a battle has ended, and what it brings.</summary>
[Soon]
public partial class StageCompletePopup : Screen<StageCompletePopup>;
