namespace Vellumbra.World;

/// <summary>A tile of a zone's map.</summary>
public sealed class StageTileScript : Component
{
    private const float Lift = 50;

    // How far a tile that isn't won yet lies in the night.
    private static readonly Colour Open = Colour.Parse("C9C6E0");
    private static readonly Colour Last = Colour.Parse("C2BFD2");
    private static readonly Colour Shut = Colour.Parse("8C88AC");

    private Action<StageTileScript>? click;
    private Vector2 place;

    public StageBase Stage { get; private set; } = null!;

    public ZoneMode ZoneMode { get; private set; }

    public int X { get; private set; }

    public int Y { get; private set; }

    /// <summary>Of the battle, and of the rewards.</summary>
    public int Level { get; private set; }

    public Coordinate Coordinate => new(X, Y);

    public Sprite Tile { get; set; }

    /// <summary>Light on a tile that is won.</summary>
    public SceneObject Won { get; set; }

    /// <summary>The castle glows until it falls.</summary>
    public SceneObject Ember { get; set; }

    /// <summary>The rim of the chosen tile, and the light beneath it.</summary>
    public SceneObject Chosen { get; set; }

    public SceneObject Light { get; set; }

    public Label LevelLabel { get; set; }

    public void Setup(int x, int y, int level, Action<StageTileScript> onClick, StageBase stage, ZoneMode mode)
    {
        (X, Y, Level, click, Stage, ZoneMode) = (x, y, level, onClick, stage, mode);
        place = Object.LocalPosition;
        Tile.Picture = PrefabFactory.Instance.GetMapTileSprite(stage.TileSpriteName);
        LevelLabel.Text = level < 1_000_000 ? $"{level}" : UiUtils.AbbreviateNumber(level, 0);
    }

    /// <param name="isWon">The player has won the tile, or stands on it.</param>
    /// <param name="isOpen">He can go there.</param>
    public void ShowState(bool isWon, bool isOpen)
    {
        var isCastle = Stage.TileType == TileType.Final;
        Tile.Colour = isWon ? Colour.White : isOpen ? Open : isCastle ? Last : Shut;
        Won.Active = isWon;
        Ember.Active = isCastle && !isWon;
        LevelLabel.Object.Active = isOpen && !isWon && Stage is FiniteStage;
    }

    public void OnButtonClick() => click?.Invoke(this);

    public void SelectChanged(bool isSelected)
    {
        Chosen.Active = Light.Active = isSelected;
        Engine.Tweens.StopAll(Object);
        Tween.Move(Object, isSelected ? place + new Vector2(0, Lift) : place, 0.1f);
    }
}
