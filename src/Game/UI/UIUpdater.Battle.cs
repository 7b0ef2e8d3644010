namespace Vellumbra.UI;

public partial class UIUpdater
{
    private const float BannerSide = 1000;
    private const float BannerMiddle = 55;
    private const float BannerBorder = 40;

    /// <summary>From the middle of the title to the first line below.</summary>
    private const float BannerTextStart = 80;

    /// <summary>Where the title slides, counted from the banner, and the banner's lower edge: just above the heroes' faces.</summary>
    private const float TitleHeight = 950;
    private const float BannerFoot = -744;

    private const float CounterSeconds = 2;

    /// <summary>Lies behind the heroes, so that whoever comes towards them is seen.</summary>
    public SceneObject Banner { get; set; }

    /// <summary>Lies behind both lines.</summary>
    public Widget BannerPlate { get; set; }

    public Label BattleGoldLabel { get; set; }

    public Label BattleGemLabel { get; set; }

    /// <summary>Lets two lines slide through the screen: the level's name, then what awaits there.</summary>
    /// <param name="delay">Seconds before they come.</param>
    public void ShowLevelStart(string levelText, string levelDescription, float delay)
    {
        Slide(LevelStartLabel, levelText, TitleHeight, delay);
        Slide(LevelDescriptionLabel, levelDescription, 800, delay + 0.25f);
        var (above, below) = ((LevelStartLabel.TextSize.Y / 2) + BannerBorder, BannerTextStart + LevelDescriptionLabel.TextSize.Y + BannerBorder);
        BannerPlate.Size = BannerPlate.Size with { Y = above + below };
        BannerPlate.Object.LocalPosition = new Vector2(0, (above - below) / 2);
        Banner.LocalPosition = Banner.LocalPosition with { Y = BannerFoot + below - TitleHeight };

        static void Slide(Label label, string text, float y, float delay)
        {
            var line = label.Object;
            line.Engine.Tweens.StopAll(line);
            line.LocalPosition = new Vector2(BannerSide, y);
            label.Text = text;
            line.Active = true;
            Tween.Move(line, new Vector2(BannerMiddle, y), 0.5f).Delay(delay)
                .Then(() => Tween.Move(line, new Vector2(-BannerSide, y), 0.5f).Delay(2.5f).Then(() => line.Active = false));
        }
    }

    /// <summary>The wave's plate shows the time that is left, or again the wave when there is no limit.</summary>
    public void UpdateTimeLimit(double? seconds)
    {
        (TimeLimitLabel.Object.Active, WaveCountObject.Object.Active) = (seconds != null, seconds == null);
        TimeLimitLabel.Text = $"{TimeSpan.FromSeconds(Math.Max(0, seconds ?? 0)):mm\\:ss}";
    }

    /// <summary>Where gold or gems fly to. In a battle, which hides the purse, a small counter shows as long as something comes.</summary>
    public Label GetCounter(CollectibleType type)
    {
        var (purse, inBattle) = type == CollectibleType.Gem ? (CrystalAvailableLabel, BattleGemLabel) : (GoldAvailableLabel, BattleGoldLabel);
        if (TopBar.Active)
        {
            return purse;
        }

        var pill = inBattle.Object.Parent!;
        inBattle.Text = purse.Text;
        pill.Active = true;
        StartRoutine($"hide {pill.Name}", HideLater());
        return inBattle;

        IEnumerator<Wait> HideLater()
        {
            yield return Wait.RealSeconds(CounterSeconds);
            pill.Active = false;
        }
    }

    /// <summary>A portrait for each hero by formation position; empty positions keep their places.</summary>
    public void CreateHeroPortaits(IReadOnlyDictionary<int, SceneObject> heroObjectsByPosition)
    {
        HeroPortraitsPanel.Object.Active = false;
        SceneObjectUtils.ClearChildren(HeroPortraitsGrid.Object);
        for (var position = 0; position < FormationSize; position++)
        {
            if (!heroObjectsByPosition.TryGetValue(position, out var hero))
            {
                SceneObjectUtils.AddChild(HeroPortraitsGrid.Object, EmptyPortraitPrefab);
                continue;
            }

            var portrait = SceneObjectUtils.AddChild(HeroPortraitsGrid.Object, HeroPortaitPrefab).Get<HeroStatusScript>()!;
            if (hero.Get<AIInterface>() is { Combatant: not null } unit)
            {
                ShowPortrait(portrait, unit);
            }
            else
            {
                portrait.Object.Active = false;
            }
        }

        HeroPortraitsGrid.Reposition();
        HeroPortraitsPanel.Object.Active = true;
    }

    /// <summary>A portrait for each boss that lives, the smaller the more there are.</summary>
    public void CreateBossPortaits(IEnumerable<SceneObject> bossObjects)
    {
        var bosses = bossObjects.Select(boss => boss.Get<AIInterface>()!).Where(boss => !boss.IsDead()).ToList();
        BossPortraitsPanel.Object.Active = false;
        BossPortraitsGrid.Fill(bosses, BossPortraitPrefab, (HeroStatusScript portrait, AIInterface boss) =>
        {
            ShowPortrait(portrait, boss);
            portrait.Object.LocalScale = new Vector2(1 - (0.05f * bosses.Count));
            portrait.AsBoss();
        });
        BossPortraitsPanel.Object.Active = true;
    }

    public void HideBossPortraits()
    {
        BossPortraitsPanel.Object.Active = false;
        BossPortraitsGrid.Clear();
    }

    private static void ShowPortrait(HeroStatusScript portrait, AIInterface unit)
    {
        portrait.Set(unit);
        if (portrait.Object.Find("Face")?.Get<Widget>() is { } face)
        {
            UiUtils.CreateFacePreview(face, unit.Combatant!);
        }
    }
}
