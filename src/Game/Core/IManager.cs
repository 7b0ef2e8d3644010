namespace Vellumbra.Core;

/// <summary>
/// A component of which each game has one and that stands on no screen. Saying <c>: Single&lt;X&gt;, IManager</c> is all it
/// takes: the start-up makes one of each before the first screen. See <see cref="IKeepsRecords"/> for those that keep
/// something of the player's.
/// </summary>
public interface IManager;

/// <summary>
/// A manager that keeps a part of the player's records. After login <see cref="LoadRecords"/> hands it the records and
/// definitions, in the order of <see cref="RecordOrder"/>; whenever it has changed something worth keeping it calls
/// <see cref="SaveTimer.Ask"/>, and all records are written together soon after. What has to change at once, and never only when a
/// button is pressed or an answer comes, stands at <see cref="SaveTimer"/>.
/// Loading is implemented explicitly and forwards: <c>void IKeepsRecords.LoadRecords(LoadedGameData data) => SetState(data.HeroData);</c>
/// </summary>
public interface IKeepsRecords : IManager
{
    /// <summary>Those of the present game, in the order in which they take their records.</summary>
    static IEnumerable<IKeepsRecords> All => Engine.Current.Scene.FindAll<IKeepsRecords>(alsoInactive: true).OrderBy(manager => manager.RecordOrder);

    RecordOrder RecordOrder { get; }

    void LoadRecords(LoadedGameData data);

    /// <summary>The game comes in sight only when all are ready. True at once for those that need nothing more than their records.</summary>
    bool IsReady => true;

    /// <summary>Brings the manager's record up to date. Part of every save of the whole game: who wants one calls <see cref="SaveTimer.Ask"/>.</summary>
    void SaveState()
    {
    }
}

/// <summary>Who takes the loaded records first: later ones ask earlier ones.</summary>
public enum RecordOrder
{
    Social,
    Jobs,
    LeftBehind,
    Items,
    Currencies,
    Research,
    Loot,
    Runes,
    Heroes,
    Workshop,
    Levels,
    Achievements,
    Shop,
    Calendar,
}
