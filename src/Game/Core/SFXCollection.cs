namespace Vellumbra.Core;

/// <summary>
/// The game's noises by occasion: pick one of a list and play it. "sounds/sfx/hit/sword" in the content is one of the
/// <see cref="HitClips"/>.
/// </summary>
public class SFXCollection : Single<SFXCollection>, IManager
{
    /// <summary>Skills name theirs: "sfx/skill/NAME".</summary>
    public IReadOnlyList<string> SkillClips { get; private set; } = [];

    public IReadOnlyList<string> HitClips { get; private set; } = [];

    public IReadOnlyList<string> PanelOpenClips { get; private set; } = [];

    public IReadOnlyList<string> PanelCloseClips { get; private set; } = [];

    public IReadOnlyList<string> LevelUpClips { get; private set; } = [];

    public IReadOnlyList<string> ReincarnateClips { get; private set; } = [];

    public IReadOnlyList<string> PromoteClips { get; private set; } = [];

    public IReadOnlyList<string> CoinCollectClips { get; private set; } = [];

    public IReadOnlyList<string> GemCollectClips { get; private set; } = [];

    public IReadOnlyList<string> ButtonPressClips { get; private set; } = [];

    public IReadOnlyList<string> BattleWinClips { get; private set; } = [];

    public IReadOnlyList<string> BattleLoseClips { get; private set; } = [];

    public IReadOnlyList<string> LootOpenClips { get; private set; } = [];

    protected override void Created()
    {
        SkillClips = Clips("skill");
        HitClips = Clips("hit");
        PanelOpenClips = Clips("panel-open");
        PanelCloseClips = Clips("panel-close");
        LevelUpClips = Clips("level-up");
        ReincarnateClips = Clips("reincarnate");
        PromoteClips = Clips("promote");
        CoinCollectClips = Clips("coin");
        GemCollectClips = Clips("gem");
        ButtonPressClips = Clips("button");
        BattleWinClips = Clips("win");
        BattleLoseClips = Clips("lose");
        LootOpenClips = Clips("loot");
    }

    private List<string> Clips(string occasion) => Engine.ClipNames($"sfx/{occasion}/");
}
