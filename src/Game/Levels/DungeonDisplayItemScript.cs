/*
 * Shows one dungeon as a card at a selected rank and turns a click into an entry or an offer to
 * unlock. Set fills in what belongs to the dungeon, and SetProgress redraws what depends on the
 * rank; SelectLevel and Unlock call it again after they change that state. The selected rank is
 * also handed to DungeonsPanelScript, which gives it back through Set when the grid is filled
 * again. Set must come first, because the rest works on Definition.
 */
namespace Vellumbra.Levels;

/// <summary>A dungeon on its page: who waits at the chosen rank, what there is to win, and the way in or to the next rank.</summary>
public sealed class DungeonDisplayItemScript : Component
{
    /// <summary>
    /// Caps SetLevelUp only. The button for it goes by the highest rank in the dungeon's own
    /// CreepStacksByLevel.
    /// </summary>
    private const int HighestLevel = 10;

    /// <summary>Who wins there at this rank can hire a new kind of hero.</summary>
    private const int ShinigamiDungeon = 1;
    private const int ShinigamiLevel = 4;

    /// <summary>The first enemy is a quarter of what waits there.</summary>
    private const double ShareOfFirstEnemy = 0.25;

    /// <summary>
    /// The comparison is strict: a resist of exactly 0.5 isn't listed as strong.
    /// </summary>
    private const float StrongResist = 0.5f;

    /// <summary>
    /// Kept because SetProgress runs again after each change of rank and needs it to style the
    /// button.
    /// </summary>
    private bool isFirst;

    public DungeonDefinition Definition { get; private set; }

    /// <summary>The rank that the card shows.</summary>
    public int SelectedLevel { get; private set; }

    public Label DungeonNameLabel { get; set; }

    public Label DescriptionLabel { get; set; }

    public Label RankLabel { get; set; }

    public Sprite IconSprite { get; set; }

    public SceneObject LockSprite { get; set; }

    /// <summary>In the place of the button.</summary>
    public Label ClosedLabel { get; set; }

    public Button EnterButton { get; set; }

    public Label EnterButtonLabel { get; set; }

    public SceneObject SetLevelUpButton { get; set; }

    public SceneObject SetLevelDownButton { get; set; }

    public CaptainLevelLockScript CaptainLevelLock { get; set; }

    private DungeonProgressData Progress => StageManager.Instance.GetDungeonProgress(Definition.Id);

    /// <summary>
    /// Ranks open in order. With Progress.Rank at 3, ranks 1 to 3 are unlocked, 4 can be bought,
    /// and 5 can be viewed but not bought yet.
    /// </summary>
    private bool IsUnlocked => SelectedLevel <= Progress.Rank;

    /// <param name="first">The Enter key opens it.</param>
    public void Set(DungeonDefinition definition, int level, bool first)
    {
        (Definition, SelectedLevel, isFirst) = (definition, level, first);
        DungeonNameLabel.Text = definition.Name;
        IconSprite.Picture = PrefabFactory.Instance.GetLootItemSprite(definition.IconSpriteName);
        CaptainLevelLock.SetUnlockLevel(definition.HonourLevelRequired);
        SetProgress();
    }

    public void SetLevelUp() => SelectLevel(Math.Min(SelectedLevel + 1, HighestLevel));

    public void SetLevelDown() => SelectLevel(Math.Max(SelectedLevel - 1, 1));

    public void ShowRewards() => LootRewardPopup.Instance
        .ShowItems(BattleRewardCalculator.GetPossibleRewards(Definition, SelectedLevel), null, "Possible Rewards", $"{Definition.Name} (Lv.{SelectedLevel})", showOwnedCount: false);

    /// <summary>Enters, or offers the next rank.</summary>
    public void Clicked()
    {
        // An unlocked rank on a closed day does nothing here: it fails this test, and the next one
        // wants the rank just above Progress.Rank.
        if (IsUnlocked && StageManager.IsDungeonOpenToday(Definition))
        {
            Enter();
        }
        else if (SelectedLevel == Progress.Rank + 1 && ServerManager.Instance.PlayerInfo.CaptainLevel >= Definition.HonourLevelRequired)
        {
            // The price is looked up by the rank to be opened, and the same list is shown and then
            // paid. Buying doesn't depend on whether the dungeon is open today.
            var price = Definition.UnlockCostByLevel![SelectedLevel].ToClientRecord();
            LootRewardPopup.Instance.ShowItems(price, null, "Unlock", $"Cost to unlock {Definition.Name} level {SelectedLevel}", showOwnedCount: true)
                .WithOptionButton("Unlock", () => Unlock(price))
                .WithCloseButtonText("Cancel");
        }
    }

    private void SelectLevel(int level)
    {
        SelectedLevel = level;
        // Without this, the next filling of the grid would put the card back to the rank
        // remembered before.
        DungeonsPanelScript.Instance.SelectLevel(Definition.Id, level);
        SetProgress();
    }

    private void SetProgress()
    {
        var isOpen = StageManager.IsDungeonOpenToday(Definition);
        var canEnter = isOpen && IsUnlocked;
        RankLabel.Text = $"Level {SelectedLevel}";
        DescriptionLabel.Text = BuildDescription();
        LockSprite.Active = !canEnter;
        ClosedLabel.Text = isOpen ? "Not open yet" : "Closed today";
        // With Progress.Rank at 3 on an open day, rank 3 offers "Enter", rank 4 "Unlock", and rank
        // 5 has no button. On a closed day rank 3 loses its button too, while rank 4 can still be
        // unlocked.
        EnterButton.Object.Active = canEnter || SelectedLevel == Progress.Rank + 1;
        EnterButtonLabel.Text = IsUnlocked ? "Enter" : "Unlock";
        UiUtils.SetGolden(EnterButton, EnterButtonLabel, canEnter, isFirst);
        SetLevelDownButton.Active = SelectedLevel > 1;
        SetLevelUpButton.Active = SelectedLevel < Definition.CreepStacksByLevel.Keys.Max();
    }

    private string BuildDescription()
    {
        // The first stack stands for the whole rank, in both resists and power. The selected rank
        // must have an entry with at least one stack.
        var enemy = Definition.CreepStacksByLevel[SelectedLevel][0];
        List<string> lines = [GetBossResistsString(enemy.CreepId), ""];
        if (Definition.Id == ShinigamiDungeon && SelectedLevel == ShinigamiLevel)
        {
            lines.Add(UiUtils.GreenText("( Unlocks Shinigami )"));
        }

        // A first enemy of power 500 gives 500 / 0.25 = 2000. Where enemies are scaled to the
        // player, a fixed number would mean nothing.
        lines.Add($"Recommended Power: {(Definition.UsePowerOffsets ? "Scaled" : UiUtils.AbbreviateNumber(enemy.DesiredCreepPower / ShareOfFirstEnemy, 2))}");
        lines.Add(string.Join(", ", Definition.ActiveDaysOfWeek));
        return string.Join('\n', lines);
    }

    private static string GetBossResistsString(int creepId)
    {
        var resists = UnitFactory.Instance.GetCreepModel(creepId)!.BaseElementalResists ?? [];
        // Values above 0 and up to 0.5 appear in neither list, and an element without an entry
        // isn't named at all. Without resists both lists stay empty.
        return $"Strong Vs: {Elements(resist => resist > StrongResist)}\nWeak Vs: {Elements(resist => resist == 0)}";

        string Elements(Predicate<float> which) => string.Join(", ", resists.Where(entry => which(entry.Value)).Select(entry => UiUtils.ColoredName(entry.Key)));
    }

    /// <summary>A free entry goes before a token.</summary>
    private void Enter()
    {
        var stages = StageManager.Instance;
        // Checked before anything is spent, so a refused entry costs neither a free entry nor a
        // token.
        if (!stages.CanEnterDungeon(Definition, SelectedLevel) || !FormationManager.Instance.CheckHasHeroes())
        {
            return;
        }

        if (stages.RemainingFreeDungeonsToday > 0)
        {
            stages.RemainingFreeDungeonsToday--;
        }
        else if (!ItemManager.Instance.TrySpend(ItemHelper.DUNGEON_TOKEN_ITEM_ID, 1))
        {
            OkayDialog.Instance.Show("You have no more free entries left today or Dungeon Tokens.");
            return;
        }

        stages.StartDungeon(Definition.Id, SelectedLevel);
        SaveTimer.Ask();
    }

    private void Unlock(List<ClientItemStack> price)
    {
        // The rank rises only once the price is paid.
        if (!UiUtils.TryPay(price))
        {
            return;
        }

        // Clicked offers only the rank right above this one, so a single step opens it.
        Progress.Rank++;
        UIUpdater.Instance.PlayOneOf(SFXCollection.Instance.PromoteClips);
        // Redraws the card, since the new rank changes the lock, the button and its text.
        SetProgress();
        SaveTimer.Ask();
        OkayDialog.Instance.Show($"{Definition.Name} level {SelectedLevel} unlocked!").SetTitle("Dungeon Unlocked");
    }
}
