namespace Vellumbra.Model;

/// <summary>The curves as they stand for the player and the balance of this game.</summary>
public static class LevelCurvesOfPlayer
{
    extension(LevelCurves)
    {
        public static int GetVipLevelForExperience(double experience) =>
            LevelCurves.GetVipLevelForExperience(experience, GameStats.Configuration.VipPerksPerLevel?.Count ?? 0);

        /// <summary>How much of the way to the captain's next level is done, from 0 to 1.</summary>
        public static float GetCaptainProgress(PlayerInfo player)
        {
            var (from, to) = (LevelCurves.GetCaptainExperienceForLevel(player.CaptainLevel, 0), LevelCurves.GetCaptainExperienceForLevel(player.CaptainLevel, 1));
            return (float)((player.CaptainExp - from) / (to - from));
        }

        /// <summary>The points at stake when the player attacks, in the tournament that the player is entered in.</summary>
        public static (long Win, long Loss) GetWinLosePoints(PlayerInfo defender)
        {
            var player = ServerManager.Instance.PlayerInfo;
            return string.IsNullOrWhiteSpace(player.PvpLeagueId)
                ? throw new NotSupportedException("The player is in no tournament.")
                : LevelCurves.GetWinLosePoints(player, defender, ServerManager.Instance.GetTournement(player.PvpLeagueId, refresh: false)!);
        }
    }
}
