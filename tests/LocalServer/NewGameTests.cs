/*
 * Runs the managers without a screen, on the records of a player who has just been created. Begin
 * adds the managers, loads the configuration, logs in and initializes the client; the tests then
 * look at what the managers hold. One test saves, logs in again and compares; the other measures
 * the opponents of the shipped content against the new player's power.
 */
using Vellumbra.LocalServer;

namespace Vellumbra.Tests.LocalServer;

/// <summary>The whole game as it is shipped, without its screens.</summary>
public class NewGameTests : ServerFixture
{
    [Fact]
    public void Every_manager_takes_the_records_of_a_new_player_and_keeps_them()
    {
        Begin();
        Assert.Equal("Swordsman", Assert.Single(HeroManager.Instance.Heroes).ActiveJob.Job.Name);
        Assert.NotEmpty(RandomGenerator.BossModifiers);

        var name = HeroManager.Instance.Heroes[0].Name = "Anna";
        CurrencyManager.Instance.AddGold(70);
        foreach (var manager in IKeepsRecords.All)
        {
            manager.SaveState();
        }

        // Logging in and initializing again makes the managers take their records anew, so the
        // comparison below is with what was saved.
        LogIn();
        Assert.True(Client.Initialize(isAway: false), Told);
        Assert.Equal((name, 70), (HeroManager.Instance.Heroes[0].Name, CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Gold)));
    }

    /// <summary>The server's own players reach down to somebody who has just begun, and each is complete.</summary>
    [Fact]
    public void A_new_player_finds_equal_and_weak_opponents()
    {
        Begin();
        var own = HeroManager.Instance.GetPlayerPowerIncludingInactive(false);
        var opponents = ServerContent.OfPack().ReadOpponents();

        Assert.Equal(200, opponents.Count);
        // Together with the count above: 200 opponents with 200 different names, so no name occurs
        // twice.
        Assert.Equal(200, opponents.Select(one => one.PlayerInfo.Name).Distinct().Count());
        Assert.All(opponents, one =>
        {
            Assert.Matches("^[A-Z0-9]{3,24}$", one.PlayerInfo.Name);
            Assert.True(one.HeroData.IsValid() && one.LootData.IsValid());
            Assert.All(one.HeroData.PlayerHeroes, hero => Assert.True(HeroFactory.Instance.CanBuild(hero)));
            Assert.All(one.LootData.Items, item => Assert.Contains(item.ItemId, ItemManager.Instance.ItemIndex.Keys));
            Assert.All(one.PlayerInfo.HeroFormations!.Values, formation => Assert.Subset(one.HeroData.PlayerHeroes.Select(hero => hero.Id).ToHashSet(), formation.HeroIdByPosition.Values.ToHashSet()));
        });
        // With an own power of 1,000, from 3 to 20 opponents lie below 950, as many from 900 to
        // 1,100, and 100 to 190 above 100,000. The first two groups overlap between 900 and 950.
        Assert.InRange(opponents.Count(one => one.PlayerInfo.Power < own * 0.95), 3, 20);
        Assert.InRange(opponents.Count(one => Math.Abs(one.PlayerInfo.Power - own) <= own * 0.1), 3, 20);
        Assert.InRange(opponents.Count(one => one.PlayerInfo.Power > own * 100), 100, 190);
    }

    /// <summary>Logs somebody in who has never played.</summary>
    private void Begin()
    {
        ManagersInitializer.AddManagers(Client.Object);
        ServerManager.LoadConfiguration();
        LogIn();
        Assert.True(Client.Initialize(isAway: false), Told);
    }
}
