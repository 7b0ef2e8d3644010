namespace Vellumbra.UI;

/// <summary>The bars around the battle: currencies, portraits, wave, tabs.</summary>
public partial class UIUpdater : Single<UIUpdater>;
