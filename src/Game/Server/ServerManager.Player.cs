namespace Vellumbra.Server;

/// <summary>The player who is logged in: what others see of him, and the captain's experience.</summary>
public partial class ServerManager
{
    /// <summary>Raised with the level before and the new one, before the player's record is saved.</summary>
    public event Action<int, int>? CaptainLevelRaised;

    /// <summary>Raised in the game's own step after the player's record was loaded or saved.</summary>
    public event Action<PlayerInfo>? PlayerInfoChanged;

    public PlayerInfo PlayerInfo { get; private set; } = new();

    /// <summary>The player's id; empty before the login.</summary>
    public static string GetPlayerId() => Instance.PlayerInfo.PlayerId ?? "";

    /// <summary>Makes this the player whose game it is.</summary>
    public void SetPlayerInfo(PlayerInfo record)
    {
        PlayerInfo = record;
        GameStats.SetStats(record);
        Engine.Post(() => PlayerInfoChanged?.Invoke(record));
    }

    /// <summary>Saves the player's record with what follows from the other managers: power, stars, looks, statistics.</summary>
    public void SavePlayerInfo(bool localOnly)
    {
        if (Engine.One<HeroManager>() is { Heroes.Count: > 0 } heroes)
        {
            var hero = heroes.GetAvatarHero();
            var stars = Engine.One<StageManager>()?.WorldProgress.Values.Sum(GameDefinitions.GetCollectedStarsForWorld) ?? PlayerInfo.TotalWorldStarsCollected;
            SavePlayerInfo(
                heroes.GetPlayerPowerIncludingInactive(false), stars, hero.BodyParts, hero.HideHelmet, hero.HideBack,
                CharacterAppearanceBuilder.ApplyEquippedItems(hero.ActiveJob.Job.DefaultEquipment, hero.EquippedItems, apply: true), localOnly);
        }
        else
        {
            SavePlayerInfo(
                PlayerInfo.Power, PlayerInfo.TotalWorldStarsCollected, PlayerInfo.AvatarBodyParts, PlayerInfo.AvatarHideHelmet, PlayerInfo.AvatarHideBack,
                PlayerInfo.AvatarEquipment, localOnly);
        }
    }

    public void SavePlayerInfo(double power, int starsCollected, CharBodyParts? bodyParts, bool hideHelmet, bool hideBack, CharEquipment? equipment, bool localOnly)
    {
        GameStats.StoreStats(PlayerInfo);
        PlayerInfo.Power = power;
        PlayerInfo.AvatarBodyParts = bodyParts;
        PlayerInfo.AvatarEquipment = equipment;
        PlayerInfo.AvatarHideHelmet = hideHelmet;
        PlayerInfo.AvatarHideBack = hideBack;
        PlayerInfo.TotalWorldStarsCollected = starsCollected;
        PlayerInfo.Name = PlayerInfo.Name.ToUpperInvariant();
        PlayerInfo.ClientVersion = AppVersion;
        if (PlayerInfo.CreationTime == default)
        {
            PlayerInfo.CreationTime = GetServerNow().AddDays(-7);
        }

        SavePlayerInfo(PlayerInfo, localOnly, forceSyncFromServer: false);
        Engine.Post(() => PlayerInfoChanged?.Invoke(PlayerInfo));
    }

    public PlayerInfo AddCaptainExperience(double amount)
    {
        var before = PlayerInfo.CaptainLevel;
        PlayerInfo.CaptainExp += amount;
        PlayerInfo.CaptainLevel = LevelCurves.GetCaptainLevelForExperience(PlayerInfo.CaptainExp);
        if (PlayerInfo.CaptainLevel > before)
        {
            CaptainLevelRaised?.Invoke(before, PlayerInfo.CaptainLevel);
            SaveTimer.AskNow();
            AnalyticsEvents.CustomEvent("HonourLevelReached");
        }

        SavePlayerInfo(localOnly: true);
        return PlayerInfo;
    }
}
