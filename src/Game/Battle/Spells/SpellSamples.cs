/*
 * Stages two scenes from an offline game with three heroes: the popup where spells are chosen, and
 * the spell bar in a fight. In only hands out names and actions, and nothing is built until an
 * action runs. Both actions call MakeHeroes first, because it starts the offline game and logs in
 * the player whose heroes and honour level the managers then read.
 */
namespace Vellumbra.Battle.Spells;

/// <summary>The spell popup and the spell bar, with heroes of the shipped jobs.</summary>
internal sealed class SpellSamples : ISamples
{
    public IEnumerable<(string Name, Action<Engine> Show)> In(ContentPack content)
    {
        yield return (nameof(SpellSelectPopupScript), ShowPopup);
        yield return (nameof(SpellManager), ShowBar);
    }

    private static void ShowPopup(Engine engine)
    {
        // Slots open at 0, 12 and 24, so level 12 leaves the third one locked and its cover can be
        // seen.
        var formation = MakeHeroes(honour: 12);
        engine.Canvas.Build("Interface");
        SpellSelectPopupScript.Instance.ShowWithPlayerSpells(formation, null);
    }

    private static void ShowBar(Engine engine)
    {
        var formation = MakeHeroes(honour: 24);
        engine.Canvas.Build("Interface");
        FormationManager.Instance.SetActiveFormation(ServerManager.GetPlayerId(), FormationKey.PVE_1, formation);
        foreach (var hero in FormationManager.Instance.GetFormationHeroes(ServerManager.GetPlayerId()).Values.Skip(1))
        {
            // The hero is not in the map yet when the place is worked out: from an empty map the
            // offsets are -6 and -2.
            var place = engine.Camera.Position + new Vector2(-6 + (4 * HeroManager.Instance.HeroMap.Count), -4);
            HeroManager.Instance.HeroMap[hero] = BattleUnit.Spawn(hero, UnitSide.Player, place, place).Body!;
        }

        SpellManager.Instance.ActiveSpells[1].Skill.CooldownRemaining = 0;
        SpellManager.Instance.ShowSpells();
        SpellManager.Instance.ResetSpellButtons();
    }

    private static HeroFormation MakeHeroes(int honour)
    {
        OfflineGame.Start();
        var heroes = Enumerable.Range(0, 3).Select(id => HeroFactory.Instance.GetNewHeroModel(id, TalentLevel.Talented, HeroBackground.Farmer, id + 1)).ToList();
        OfflineGame.LogIn(new()
        {
            PlayerInfo = new() { PlayerId = "me", Name = "Me", CaptainLevel = honour },
            StateHeroData = new() { PlayerId = "me", PlayerHeroes = heroes, HeroIdsOfActiveSpells = [] },
        });
        return new HeroFormation { HeroIdByPosition = new() { [0] = 0, [1] = 1, [2] = 2 }, HeroIdsOfActiveSpells = [0, 1, 2] };
    }
}
