using Vellumbra.Sound;

namespace Vellumbra.Core;

/// <summary>
/// The game's noises by occasion: pick one of a list and play it. The sounds "hit-1", "hit-2" and so on of the content are
/// the <see cref="HitClips"/>.
/// </summary>
public class SFXCollection : Single<SFXCollection>, IManager
{
    /// <summary>All noises: skills name theirs.</summary>
    public IReadOnlyList<string> SkillClips { get; private set; } = [];

    public IReadOnlyList<string> HitClips { get; private set; } = [];

    public IReadOnlyList<string> FallClips { get; private set; } = [];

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

    public IReadOnlyList<string> BossClips { get; private set; } = [];

    public IReadOnlyList<string> LootOpenClips { get; private set; } = [];

    protected override void Created()
    {
        SkillClips = Engine.ClipNames("");
        HitClips = Clips("hit");
        FallClips = Clips("fall");
        PanelOpenClips = Clips("panel-open");
        PanelCloseClips = Clips("panel-close");
        LevelUpClips = Clips("level-up");
        ReincarnateClips = Clips("reincarnate");
        PromoteClips = Clips("promote");
        CoinCollectClips = Clips("coin");
        GemCollectClips = Clips("gem");
        ButtonPressClips = Clips("button-press");
        BattleWinClips = Clips("battle-win");
        BattleLoseClips = Clips("battle-lose");
        BossClips = Clips("boss");
        LootOpenClips = Clips("chest");
    }

    private List<string> Clips(string occasion) => [.. SkillClips.Where(name => SoundClip.OccasionOf(name) == occasion)];
}
