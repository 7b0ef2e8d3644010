using System.Text.Json.Serialization;

namespace Vellumbra.Core;

/// <summary>What the player has set on this computer. A switch without a value was never touched and counts as on.</summary>
public sealed class GameSettings
{
    private const string FileName = "settings";

    /// <summary>This game's settings; those of a new player until <see cref="Load"/>.</summary>
    public static GameSettings Instance => Engine.Current.Own<GameSettings>();

    public string? ReferLink { get; set; }

    public DateTime ReferLinkCreationTime { get; set; }

    public bool MusicEnabled { get; set; } = true;

    public bool SoundEffectsEnabled { get; set; } = true;

    public bool NotificationWorkshopEmpty { get; set; } = true;

    public bool NotificationVaultFull { get; set; } = true;

    public bool DisableTutorials { get; set; }

    public bool? WorkshopItemCompletePopupsEnabled { get; set; } = true;

    public bool? ScreenShakeEnabled { get; set; } = true;

    public bool? WorldChat { get; set; } = true;

    public bool? ProfanityFilter { get; set; }

    public bool ShowItemIconElementColours { get; set; }

    public bool? DI_FriendlyStandardDamage { get; set; } = true;

    public bool? DI_FriendlySkillDamage { get; set; } = true;

    public bool? DI_FriendlyHealing { get; set; } = true;

    public bool? DI_EnemyStandardDamage { get; set; } = true;

    public bool? DI_EnemySkillDamage { get; set; } = true;

    public bool? DI_EnemyHealing { get; set; } = true;

    public bool? DI_Dodge { get; set; } = true;

    public bool? DI_Block { get; set; } = true;

    public bool? DI_Resist { get; set; } = true;

    public bool? DI_Absorb { get; set; } = true;

    public bool? DI_Gold { get; set; } = true;

    /// <summary>What the player has written in the chat and the server does not have yet.</summary>
    public string? UnsentMessage { get; set; }

    [JsonIgnore]
    public bool IsLoaded { get; private set; }

    public static void Load()
    {
        var settings = JsonFileStore.Load<GameSettings>(FileName);
        var isNew = settings == null;
        settings ??= new GameSettings();
        settings.IsLoaded = true;
        settings.WorkshopItemCompletePopupsEnabled ??= true;
        settings.ScreenShakeEnabled ??= true;
        Engine.Current.SetOwn(settings);
        if (isNew)
        {
            Save();
        }
    }

    /// <summary>Has the settings written soon, unless they were never loaded: those in the file would be lost.</summary>
    public static void Save()
    {
        if (Instance.IsLoaded)
        {
            JsonFileStore.Keep(Instance, FileName);
            SaveTimer.Ask();
        }
    }
}
