namespace Vellumbra.Tests;

/// <summary>A game of its own with the shipped tables and a player who has just begun: one hero, nothing worn, no money.</summary>
public abstract class PlayerFixture : GameFixture
{
    /// <summary>Common, and worth 100 item parts.</summary>
    protected const int Sword = 7001;

    protected const int Rune = 700000;

    protected PlayerFixture() => Begin(new()
    {
        PlayerInfo = new() { PlayerId = "me", Name = "Me", CaptainLevel = 1, CreationTime = Clock.Now },
        StateCurrencyData = new() { PlayerId = "me", GoldConversionMultiplier = 1, GemConversionMultiplier = 1 },
    });

    protected Clock Clock { get; } = new();

    protected static HeroManager Heroes => HeroManager.Instance;

    protected static ItemManager Items => ItemManager.Instance;

    protected static WorkshopManager Workshops => WorkshopManager.Instance;

    protected static JobBasedHeroViewModel FirstHero => Heroes.Heroes[0];

    protected static PlayerInfo Player => ServerManager.Instance.PlayerInfo;

    protected static double Gold
    {
        get => CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Gold);
        set => CurrencyManager.Instance.SetCurrencyAmount(CurrencyType.Gold, value);
    }

    protected static double Gems
    {
        get => CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Crystal);
        set => CurrencyManager.Instance.SetCurrencyAmount(CurrencyType.Crystal, value);
    }

    /// <summary>Saves, and goes on in a new game that knows only what was saved.</summary>
    protected virtual void Restart()
    {
        foreach (var manager in IKeepsRecords.All)
        {
            manager.SaveState();
        }

        ServerManager.Instance.SavePlayerInfo(localOnly: true);
        var records = new AggregateStateData { PlayerInfo = JsonFileStore.Load<PlayerInfo>("me", decipher: true)! };
        foreach (var kind in RecordKind.All)
        {
            records.Set(kind, (StateBase?)JsonFileStore.Load("me", kind.Type, decipher: true) ?? throw new InvalidDataException($"{kind.Type.Name} was not saved."));
        }

        ReplaceGame();
        Begin(records);
    }

    /// <summary>Gives the player an item and has the hero wear it.</summary>
    protected static OwnedItem Wear(JobBasedHeroViewModel hero, EquipmentSlot slot, int itemId)
    {
        Items.AddItem(itemId, 1, notify: false);
        hero.EquippedItems[slot] = Items.PlayerItems[^1];
        hero.Refresh();
        return hero.EquippedItems[slot];
    }

    /// <summary>One more hero at level 1, in no formation.</summary>
    protected static JobBasedHeroViewModel Hire(string job)
    {
        var hero = HeroFactory.Instance.Build(HeroFactory.Instance.GetNewHeroModel(Heroes.NextHeroId, TalentLevel.Mediocre, HeroBackground.Vampire, FindJob(job).Id));
        Heroes.Heroes.Add(hero);
        return hero;
    }

    protected static JobViewModel FindJob(string name) => HeroFactory.Instance.JobDefinitionVMs.Single(job => job.Name == name);

    private void Begin(AggregateStateData records)
    {
        Game.Wall = Clock;
        OfflineGame.Start();

        // The shipped balance belongs to all tests; this one may be changed.
        GameStats.Configuration = DeepCloneHelper.DeepClone(GameStats.Configuration);
        OfflineGame.LogIn(records);
    }
}

/// <summary>A wall clock that a test sets.</summary>
public sealed class Clock : TimeProvider
{
    public DateTime Now { get; set; } = new(2030, 3, 4, 12, 0, 0, DateTimeKind.Utc);

    public override DateTimeOffset GetUtcNow() => Now;
}
