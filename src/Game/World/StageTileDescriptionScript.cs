/*
 * Fills the panel for a chosen map tile from its stage, and adapts it to the kind of stage. Setup
 * writes the title, icon, texts and button for each kind, and turns on the battle panel, the text
 * panel or neither. For a FiniteStage it also hands a TileEnemies to ShowBattle, which adds the
 * power figures and creep previews. Bonus stages get their reward text instead.
 */
namespace Vellumbra.World;

/// <summary>Tells what waits on the chosen tile.</summary>
public sealed class StageTileDescriptionScript : Component
{
    /// <summary>
    /// Limits the previews only; the power figures take in creeps beyond these.
    /// </summary>
    private const int EnemiesShown = 2;

    public Label Title { get; set; }

    public Label Description { get; set; }

    public Sprite Icon { get; set; }

    public Button EnterButton { get; set; }

    public Label EnterButtonLabel { get; set; }

    /// <summary>The ground on which the enemies stand.</summary>
    public Sprite EnemiesBackground { get; set; }

    public Grid EnemiesGrid { get; set; }

    /// <summary>What a wave is worth.</summary>
    public Label PowerLevel { get; set; }

    /// <summary>What awaits the heroes at the end: mostly far more than a wave.</summary>
    public Label BossPower { get; set; }

    /// <summary>For tiles that are fought for.</summary>
    public SceneObject BattleInfoPanel { get; set; }

    /// <summary>For tiles that bring something at once.</summary>
    public SceneObject TextOnlyInfoPanel { get; set; }

    public Label TextOnlyDescription { get; set; }

    /// <param name="seed">Of the tile, see <see cref="RandomGenerator.GetTileSeed"/>.</param>
    public void Setup(StageBase stage, bool canEnter, int level, bool isComplete, ZoneMode mode, int seed)
    {
        Title.Text = stage.Name;
        Icon.Picture = PrefabFactory.Instance.GetMapTileSprite(stage.TileSpriteName);
        // Previews of the tile shown before go first, because ShowBattle only adds to the grid and
        // doesn't run for tiles without a battle.
        SceneObjectUtils.ClearChildren(EnemiesGrid.Object);
        var battle = stage as FiniteStage;
        BattleInfoPanel.Active = battle != null;
        TextOnlyInfoPanel.Active = stage is CurrencyBonusStage or BonusEffectStage;
        (Description.Text, TextOnlyDescription.Text) = stage switch
        {
            FiniteStage fight => ($"Clear All Waves\nWaves: {GameDefinitions.GetStageLevelCount(fight, mode)}", ""),
            CurrencyBonusStage bonus => ("Contributes resources to your cause", GetRewards(bonus, level)),
            BonusEffectStage bonus => (
                "Awards a Bonus Effect",
                $"Gain {AppliedBonusHelper.GetGain(bonus.BonusType, bonus.PercentageAmount):P} {bonus.BonusType} for the next {bonus.Duration} turns.\n"),
            _ => ("", ""),
        };
        if (battle != null)
        {
            ShowBattle(new(battle, level, seed, mode));
        }

        // A battle tile keeps its button even when it can't be entered, so that it can be viewed;
        // other tiles have one only if canEnter is set.
        EnterButton.Object.Active = battle != null || canEnter;
        // canEnter is asked first, so a completed tile that can't be entered says "View", not
        // "Move To".
        EnterButtonLabel.Text = !canEnter ? "View" : isComplete ? "Move\nTo" : "Enter\nZone";
    }

    /// <summary>
    /// A reward of zero or less adds no line, so a stage with gems alone gives just the gem line,
    /// and one with neither gives an empty text. Gold depends on the level, gems don't.
    /// </summary>
    private static string GetRewards(CurrencyBonusStage bonus, int level)
    {
        var gold = bonus.GoldReward > 0 ? $"{UiUtils.YellowTag()}+{UiUtils.AbbreviateNumber(WorldTileMapScript.GetGold(bonus, level), 2)} Gold[-]\n" : "";
        var gems = bonus.GemReward > 0 ? $"{UiUtils.LightBlueTag()}+{UiUtils.AbbreviateNumber(WorldTileMapScript.GetGems(bonus), 2)} Gems[-]\n" : "";
        return gold + gems;
    }

    private void ShowBattle(TileEnemies enemies)
    {
        var (stage, level) = (enemies.Stage, enemies.CreepLevel);
        // An average over the stage's creeps, each rated as a full wave of its kind. At level 45 a
        // wave has 45 / 20 + 1 = 3 creeps, if the configured maximum allows it, so ratings of 100
        // and 200 give (300 + 600) / 2 = 450.
        PowerLevel.Text = UiUtils.AbbreviateNumber(GameDefinitions.GetAverageWavePower(stage, level), 2);
        BossPower.Text = UiUtils.AbbreviateNumber(enemies.GetBosses().Sum(boss => boss.PowerRating), 2);
        foreach (var creepId in stage.UnitTable.Keys.Take(EnemiesShown))
        {
            UiUtils.CreateCreepPreview(EnemiesGrid.Object, EnemiesBackground, creepId, level);
        }

        // The previews were put straight under the grid's object, so the grid is laid out once all
        // are there.
        EnemiesGrid.Reposition();
    }
}
