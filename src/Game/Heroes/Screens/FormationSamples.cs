namespace Vellumbra.Heroes.Screens;

/// <summary>While a hero is being dragged onto another.</summary>
internal sealed class FormationSample : ScreenSample<FormationPopupScript>
{
    protected override void Open(FormationPopupScript screen)
    {
        SampleFormations.Fill();
        screen.ShowPVE();
        var slots = screen.FormationScript.FormationSlots;
        Engine.Current.Post(() =>
        {
            var input = Engine.Current.Input;
            input.PointerDown(slots[6].Tile!.Object.Position);
            input.PointerMove(slots[4].Tile!.Object.Position + new Vector2(80, 50));
        });
    }
}

internal static class SampleFormations
{
    /// <summary>Two places stay empty; runes lie in four of the six slots.</summary>
    public static void Fill()
    {
        var runes = ItemManager.Instance.GetRuneItems(true);
        HeroManager.Instance.Heroes.ForEach(hero => hero.Level = 38 + (hero.Id * 7));
        HeroManager.Instance.SaveFormation(FormationKey.PVE_1, new()
        {
            HeroIdByPosition = new() { [0] = 1, [1] = 2, [2] = 3, [4] = 4, [5] = 5, [6] = 6, [8] = 7 },
            RuneIdByPosition = new() { [0] = runes[0].Id, [1] = runes[1].Id, [3] = runes[2].Id, [4] = runes[3].Id, [5] = runes[4].Id },
            HeroIdsOfActiveSpells = [1, 2],
        }, false);
    }
}
