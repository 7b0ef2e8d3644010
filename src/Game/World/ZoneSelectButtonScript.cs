/*
 * Draws one zone on the world map and passes presses to the world screen. That screen calls Set
 * when it rebuilds its buttons, SetSelected when the choice moves, and ShowRank once the survival
 * ranking is there or could not be had. Set stores the zone that the two click handlers send back,
 * so it has to run before either of them.
 */
namespace Vellumbra.World;

/// <summary>A zone in its land, with what the player has won there.</summary>
public sealed class ZoneSelectButtonScript : Component
{
    private const string NotRanked = "Not\nRanked";

    private static readonly Colour Night = Colour.Parse("6A659C");
    private static readonly Colour Ink = Colour.Parse("1B1530");

    public ZoneDefinition ZoneDefinition { get; private set; } = null!;

    /// <summary>
    /// The world screen reads this to find an open survival button before it asks for the ranking.
    /// </summary>
    public bool IsOpen { get; private set; }

    public Label ZoneNameLabel { get; set; }

    public Sprite Landmark { get; set; }

    /// <summary>What turns on the landmark, if anything does.</summary>
    public Sprite Sails { get; set; }

    public SceneObject GroundLight { get; set; }

    public SceneObject Lock { get; set; }

    public SceneObject SelectedSprite { get; set; }

    public SceneObject TileMapZoneDisplay { get; set; }

    public SceneObject EasyStarSprite { get; set; }

    public SceneObject MedStarSprite { get; set; }

    public SceneObject HardStarSprite { get; set; }

    public SceneObject AdaptiveZoneDisplay { get; set; }

    public Label AdaptiveCountText { get; set; }

    public SceneObject SurvivalZoneDisplay { get; set; }

    public Label SurvivalCountText { get; set; }

    /// <param name="isOpen">A shut zone lies in the night, and tells only what opens it.</param>
    public void Set(ZoneDefinition zone, WorldProgressionData progress, bool isOpen)
    {
        (ZoneDefinition, IsOpen) = (zone, isOpen);
        Get<Button>()!.IsOn = GroundLight.Active = isOpen;
        Lock.Active = !isOpen;
        Landmark.Picture = Engine.Content!.FindPicture($"zone-{progress.WorldDefinitionId}-{zone.Id}");
        Sails.Picture = Engine.Content.FindPicture($"zone-{progress.WorldDefinitionId}-{zone.Id}-sails");
        // Shifts the sails by the way from their pivot to the picture's middle. A picture of 40 by
        // 60 with its pivot at (20, 10) gives (20, 30) - (20, 10) = (0, 20); a pivot in the middle
        // gives no shift, and so does a missing picture.
        Sails.Object.LocalPosition = Sails.Picture is { } sails ? (sails.Size / 2) - sails.Pivot : Vector2.Zero;
        Landmark.Colour = Sails.Colour = isOpen ? Colour.White : Night;
        ZoneNameLabel.Text = zone.Name;
        ZoneNameLabel.Alpha = isOpen ? 1 : 0.75f;

        TileMapZoneDisplay.Active = isOpen && zone.ZoneType == ZoneType.TileMap;
        AdaptiveZoneDisplay.Active = isOpen && zone.ZoneType == ZoneType.AdaptiveTileMap;
        SurvivalZoneDisplay.Active = isOpen && zone.ZoneType == ZoneType.Survival;
        EasyStarSprite.Active = progress.IsZoneComplete(zone.Id, ZoneMode.Normal);
        MedStarSprite.Active = progress.IsZoneComplete(zone.Id, ZoneMode.Horde);
        HardStarSprite.Active = progress.IsZoneComplete(zone.Id, ZoneMode.Endurance);
        AdaptiveCountText.Text = $"{progress.DailyZoneConquestCount}/21 Conquests";
    }

    public void SetSelected(bool isSelected)
    {
        // The pulse loops without end, so it is stopped before the scale is put back to one.
        // Otherwise it would go on after the choice has moved, and choosing the same zone again
        // would start a second one on top.
        Engine.Tweens.StopAll(SelectedSprite);
        (SelectedSprite.Active, SelectedSprite.LocalScale) = (isSelected, Vector2.One);
        if (isSelected)
        {
            Tween.Scale(SelectedSprite, new Vector2(1.05f), 1.5f).Eased(Ease.InOut).Loop();
        }

        ZoneNameLabel.Plate = Engine.Content!.FindPicture(isSelected ? "badge" : "tag");
        ZoneNameLabel.Colour = isSelected ? Ink : Colour.White;
    }

    /// <summary>Where the player stands among those who have survived here.</summary>
    public void ShowRank(SurvivalZoneRanking? ranking)
    {
        var player = ServerManager.GetPlayerId();
        var entry = ranking?.Players?.Find(one => one.PlayerId == player);
        // An entry can be found only in a ranking that has players, which is why neither is
        // checked again here. Without a ranking, a player list or an own entry the text says not
        // ranked.
        SurvivalCountText.Text = entry == null ? NotRanked : $"Rank {RankingService.GetRank(player, ranking!.Players!)}\nWave {entry.Points}";
    }

    public void Clicked() => WorldZoneSelectScript.Instance.SelectZone(ZoneDefinition, showEnter: true);

    public void LockClicked() => WorldZoneSelectScript.Instance.ShowKey(ZoneDefinition);
}
