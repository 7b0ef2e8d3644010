/*
 * Sets up three scenes with made-up heroes, runes and an opponent, so that the screens have
 * something to show. Each scene calls SampleFormations.Fill, which changes the shared HeroManager,
 * before it opens its screen.
 */
namespace Vellumbra.Heroes.Screens;

/// <summary>While a hero is being dragged onto another.</summary>
internal sealed class FormationSample() : ScreenSample<FormationPopupScript>(screen =>
{
    SampleFormations.Fill();
    screen.ShowPVE();
    var slots = screen.FormationScript.FormationSlots;
    /// <summary>
    /// The drag is posted to the engine instead of running at once. It takes the tile of slot 6 and
    /// stops near slot 4; both need a Tile, and Fill puts heroes at both positions.
    /// </summary>
    Engine.Current.Post(() =>
    {
        var input = Engine.Current.Input;
        input.PointerDown(slots[6].Tile!.Object.Position);
        input.PointerMove(slots[4].Tile!.Object.Position + new Vector2(80, 50));
    });
});

internal static class SampleFormations
{
    /// <summary>Two places stay empty; runes lie in four of the six slots.</summary>
    public static void Fill()
    {
        // At least five rune items are needed, since indexes 0 to 4 are read; they land on
        // positions 0, 1, 3, 4 and 5.
        var runes = ItemManager.Instance.GetRuneItems(true);
        // The level follows from the id: hero 1 gets 45 and hero 7 gets 87.
        HeroManager.Instance.Heroes.ForEach(hero => hero.Level = 38 + (hero.Id * 7));
        HeroManager.Instance.SaveFormation(FormationKey.PVE_1, new()
        {
            HeroIdByPosition = new() { [0] = 1, [1] = 2, [2] = 3, [4] = 4, [5] = 5, [6] = 6, [8] = 7 },
            RuneIdByPosition = new() { [0] = runes[0].Id, [1] = runes[1].Id, [3] = runes[2].Id, [4] = runes[3].Id, [5] = runes[4].Id },
            HeroIdsOfActiveSpells = [1, 2],
        }, save: false);
    }
}

/// <summary>Before a tile's castle.</summary>
internal sealed class BattleSetupSample() : ScreenSample<BattleSetupPanelScript>(screen =>
{
    SampleFormations.Fill();
    var stage = AssetBundle.Of(Engine.Current.Content!, "world_definitions").ReadAll<WorldDefinition>().First().TileDefinitions.OfType<FiniteStage>().First(one => one.NumberOfLevels == 4);
    screen.Show(() => { }, null).WithAttackerFormation(FormationKey.PVE_1).WithStage(stage, 41, 7, ZoneMode.Normal);
});

internal sealed class DuelSetupSample() : Sample("duel-setup", engine =>
{
    SampleGame.Start(engine);
    SampleFormations.Fill();
    var heroes = Enumerable.Range(0, 8).Select(id => HeroFactory.Instance.GetNewHero(id, TalentLevel.Gifted, "countess")).ToList();
    heroes.ForEach(hero => hero.Level = 57 + hero.Id);
    /// <summary>
    /// A hero's position is (id + 2) % Positions, so hero 0 stands at 2. Eight heroes need at least
    /// eight positions, or ToDictionary throws on a repeated key.
    /// </summary>
    PlayerInfo opponent = new()
    {
        PlayerId = "countess",
        Name = "Countess Ysolde",
        CaptainLevel = 40,
        HeroFormations = new() { [FormationKey.CLASSIC_PVP_DEFENCE] = new() { HeroIdByPosition = heroes.ToDictionary(hero => (hero.Id + 2) % Formations.Positions, hero => hero.Id) } },
    };
    RankingService.CacheOpponentData(new(new() { PlayerId = "countess", PlayerHeroes = [.. heroes.Select(hero => hero.GetModel())] }, new() { PlayerId = "countess" }));
    BattleSetupPanelScript.Instance.Show(() => { }, null)
        .WithAttackerFormation(FormationKey.CLASSIC_PVP_1)
        .WithDefenderFormation(opponent, FormationKey.CLASSIC_PVP_1);
});
