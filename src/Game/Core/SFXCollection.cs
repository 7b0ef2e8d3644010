using Vellumbra.Sound;

namespace Vellumbra.Core;

/// <summary>
/// The game's noises by occasion: play <see cref="OneOf"/> a list. The sounds "hit-1", "hit-2" and so on of the content are
/// the <see cref="HitClips"/>.
/// </summary>
public class SFXCollection : Single<SFXCollection>, IManager
{
    private Dictionary<string, List<string>> byOccasion = [];

    /// <summary>All noises: skills name theirs.</summary>
    public IReadOnlyList<string> SkillClips { get; private set; } = [];

    public IReadOnlyList<string> HitClips => Clips("hit");

    public IReadOnlyList<string> FallClips => Clips("fall");

    public IReadOnlyList<string> PanelOpenClips => Clips("panel-open");

    public IReadOnlyList<string> PanelCloseClips => Clips("panel-close");

    public IReadOnlyList<string> LevelUpClips => Clips("level-up");

    public IReadOnlyList<string> ReincarnateClips => Clips("reincarnate");

    public IReadOnlyList<string> PromoteClips => Clips("promote");

    public IReadOnlyList<string> CoinCollectClips => Clips("coin");

    public IReadOnlyList<string> GemCollectClips => Clips("gem");

    public IReadOnlyList<string> ButtonPressClips => Clips("button-press");

    public IReadOnlyList<string> BattleWinClips => Clips("battle-win");

    public IReadOnlyList<string> BattleLoseClips => Clips("battle-lose");

    public IReadOnlyList<string> BossClips => Clips("boss");

    public IReadOnlyList<string> LootOpenClips => Clips("chest");

    /// <summary>One of the sounds, if there are any.</summary>
    public static string? OneOf(IReadOnlyList<string> clips) => clips.Count > 0 ? Chance.Show.Pick(clips) : null;

    protected override void Created()
    {
        SkillClips = Engine.ClipNames("");
        byOccasion = SkillClips.GroupBy(SoundClip.OccasionOf).ToDictionary(same => same.Key, same => same.ToList());
    }

    private List<string> Clips(string occasion) => byOccasion.GetValueOrDefault(occasion, []);
}
