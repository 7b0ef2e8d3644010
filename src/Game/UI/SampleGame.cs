namespace Vellumbra.UI;

/// <summary>A player in the middle of the game, so that samples of screens have something to show: heroes, a full bag and the shipped tables.</summary>
internal static class SampleGame
{
    private const string Player = "sample";

    /// <summary>Of heroes and items, one below the highest: there is still a price for the next.</summary>
    private const int Level = 1999;

    /// <summary>"1,000.00T": the longest amount that a screen must have room for.</summary>
    private const double Fortune = 1e15 - 1;

    /// <summary>Items that do something by being owned.</summary>
    private static readonly int[] NoMaterials =
    [
        ItemHelper.GOLD_ITEM_ID, ItemHelper.GEMS_ITEM_ID, ItemHelper.EXPERIENCE_ITEM_ID, ItemHelper.PVP_TICKETS_ITEM_ID, ItemHelper.REFERRAL_ITEM_ID,
        ItemHelper.ENERGY_MAX_BOOSTER_ITEM_ID, ItemHelper.ENERGY_SPEED_BOOSTER_ITEM_ID, ItemHelper.AD_REMOVAL_ITEM_ID,
    ];

    /// <summary>Also builds the interface.</summary>
    public static void Start(Engine engine, int heroes = 9)
    {
        OfflineGame.Start();
        engine.Canvas.Build("Interface");
        OfflineGame.LogIn(new()
        {
            PlayerInfo = new() { PlayerId = Player, Name = "Wendric of Ambermoor", CaptainLevel = 42 },
            StateHeroData = new()
            {
                PlayerId = Player,
                PlayerHeroes = [.. Enumerable.Range(1, heroes).Select(GetVeteran)],
                HeroIdsOfActiveSpells = [0],
            },
            StateCurrencyData = new() { PlayerId = Player, Gold = Fortune, Gems = Fortune, PvpTickets = 7, GoldConversionMultiplier = 1, GemConversionMultiplier = 1 },
        });
        Veteran.FillBag(Level);
        foreach (var material in ItemManager.Instance.ItemIndex.Values.OfType<GenericItem>().ExceptBy(NoMaterials, item => item.Id))
        {
            ItemManager.Instance.AddItem(material.Id, Fortune - ItemManager.Instance.GetItemCount(material.Id), notify: false);
        }

        MenuButtonPanelScript.Instance.ShowMenuButtons();

        // The map's tab can be pressed in every sample.
        WorldZoneSelectScript.Instance.SetWorld(StageManager.Instance.GetCurrentWorld()!, StageManager.Instance.GetCurrentWorldProgress()!);
    }

    private static JobBasedHeroModel GetVeteran(int id)
    {
        var hero = HeroFactory.Instance.GetNewHero(id, TalentLevel.Gifted, Player).GetModel();
        hero.CharacterLevel = Level;
        hero.Statistics![JobBasedHeroViewModel.ReincarnationCountKey] = GameStats.Configuration.HeroMaxReincarantionCount;
        return hero;
    }

    /// <summary>Starts, and shows a page that is only there to be looked at.</summary>
    public static SceneObject OpenPage(Engine engine, string template)
    {
        Start(engine);
        var page = engine.Templates.Find(template).Build(UIUpdater.Instance.TabsContainer);
        UIUpdater.Instance.OnTabChanged(page, state: true);
        return page;
    }

    /// <summary>Builds a popup that only the gallery has, among those of the game.</summary>
    public static T BuildPopup<T>() where T : Popup<T> =>
        Engine.Current.Templates.Find(typeof(T).Name).Build(OkayDialog.Instance.Object.Parent).Get<T>()!;

    /// <summary>For a screen that has asked the server: there is nobody to answer.</summary>
    public static void DropQuestions<T>(Screen<T> screen) where T : Screen<T> => screen.StopRoutine($"{typeof(T).Name} asks");

    /// <summary>Lets a hero learn everything and take so many skills into battle.</summary>
    public static void Teach(JobBasedHeroViewModel hero, int skills)
    {
        hero.GetSkillTree().SkillNodes.Keys.ToList().ForEach(node => hero.ActiveJob.SkillTreeNodeLevels[node] = 1);
        foreach (var (slot, node) in hero.GetUnlockedActiveSkillNodes().Take(skills).Index())
        {
            hero.ActiveJob.AssignedSkillIds[slot] = node.Id;
        }

        hero.Refresh();
    }

    /// <summary>The player's heroes on the battlefield, by formation position.</summary>
    public static Dictionary<int, SceneObject> PlaceHeroes(Engine engine, params int[] positions)
    {
        var placed = new Dictionary<int, SceneObject>();
        foreach (var position in positions)
        {
            var body = HeroFactory.BuildHeroBody(HeroManager.Instance.Heroes[position], "Default");
            body.Position = engine.Camera.Position + new Vector2((position % 3 * 5) - 5, (position / 3 * -4) + 2);
            body.Active = true;
            body.Get<AIInterface>()!.SetHero(HeroManager.Instance.Heroes[position], UnitSide.Player, resetThreat: true);
            placed[position] = body;
        }

        return placed;
    }
}
