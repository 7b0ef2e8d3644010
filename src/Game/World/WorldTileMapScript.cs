namespace Vellumbra.World;

/// <summary>The tiles of the open zone, and the hero who walks over them for the player.</summary>
public sealed partial class WorldTileMapScript : Single<WorldTileMapScript>
{
    private const float AvatarScale = 0.75f;

    private SceneObject? avatar;

    public Template HexTilePreFab { get; set; }

    /// <summary>From one tile to the next in a row; every second row is shifted by half of it.</summary>
    public int TileWidth { get; set; }

    /// <summary>From one row to the next.</summary>
    public int TileHeight { get; set; }

    public StageTileDescriptionScript StageTileDescription { get; set; }

    public ScrollView ScrollView { get; set; }

    /// <summary>As large as the view at least, so that a small map lies in its middle.</summary>
    public Area Ground { get; set; }

    public StageTileScript? Selected { get; private set; }

    /// <summary>By column and row; the lowest row is 0.</summary>
    public SceneObject[,] Tiles { get; private set; } = new SceneObject[0, 0];

    /// <summary>Row by row, from the lowest.</summary>
    public List<StageTileScript> TilesList { get; private set; } = [];

    /// <summary>Where the player's hero stands.</summary>
    public SceneObject? CurrentTile { get; private set; }

    /// <summary>The creep level of all tiles.</summary>
    public int BaseStageLevel { get; private set; }

    /// <summary>The stage manager's own record, changed in place.</summary>
    public ZoneProgressionData? ZoneProgress { get; private set; }

    public ZoneDefinition? CurrentZoneDefinition { get; private set; }

    public WorldDefinition? CurrentWorldDefinition { get; private set; }

    /// <summary>Where the hero's feet are on a tile.</summary>
    private Vector2 Footing => new(0, -TileHeight / 2);

    public void GenerateMap(WorldDefinition world, ZoneDefinition zone, ZoneProgressionData progress)
    {
        (CurrentWorldDefinition, CurrentZoneDefinition, ZoneProgress) = (world, zone, progress);
        DeselectTile();
        RemoveAvatar();
        SceneObjectUtils.ClearChildren(Object);

        progress.RandomZoneSeed ??= zone.ZoneType == ZoneType.AdaptiveTileMap ? unchecked((int)Engine.Wall.GetLocalNow().Ticks) : zone.Seed;
        BaseStageLevel = GameDefinitions.GetBaseCreepLevel(world, zone, progress.ZoneMode);
        var stages = ZoneLayout.DrawStages(world, zone, progress.RandomZoneSeed.Value);

        // Elsewhere with each zone that the player wins, but not after a restart.
        ZoneLayout.PlaceBonuses(stages, world, zone, progress.RandomZoneSeed.Value + (int)GameStats.AllTimeStatistics[PlayerStatistic.ZonesCompleted]);
        CreateTiles(stages);

        CurrentTile = Tiles[progress.CurrentTile.X, progress.CurrentTile.Y];
        ScrollView.CanScroll = true;
        ShowStates();
        ScrollView.CentreOn(CurrentTile);
        CreateAvatar();
    }

    /// <summary>A tap on the chosen tile lets go of it.</summary>
    /// <param name="force">Also while conquest goes on by itself.</param>
    public void SelectTile(StageTileScript tile, bool force)
    {
        if (!force && (IsBusy() || ZoneProgress is { ShouldAutoConquest: true }))
        {
            return;
        }

        if (tile == Selected)
        {
            DeselectTile();
            return;
        }

        Selected?.SelectChanged(false);
        Selected = tile;
        tile.SelectChanged(true);
        StageTileDescription.Object.Active = true;
        StageTileDescription.Setup(tile.Stage, CanEnterTile(tile), tile.Level, IsTileComplete(tile), tile.ZoneMode, RandomGenerator.GetTileSeed(tile.X, tile.Y));
        if (!force)
        {
            // Enter goes on from here. On the tile it would let go of it again.
            Engine.Input.Focus = StageTileDescription.EnterButton;
        }
    }

    public void DeselectTile()
    {
        Selected?.SelectChanged(false);
        Selected = null;
        StageTileDescription.Object.Active = false;
    }

    /// <summary>The hero is on his way.</summary>
    public bool IsBusy() => !ScrollView.CanScroll;

    public bool CanEnterTile(StageTileScript tile) => tile.Object != CurrentTile && AreNeighbours(CurrentTile!.Get<StageTileScript>()!.Coordinate, tile.Coordinate);

    public bool IsTileComplete(StageTileScript tile) => ZoneProgress!.CompletedTiles.Contains(tile.Coordinate);

    /// <summary>Something is left to be done there, and nothing on the way to it.</summary>
    public bool CanReachTile(StageTileScript tile) => !IsOwn(tile) && TilesList.Exists(from => IsOwn(from) && AreNeighbours(from.Coordinate, tile.Coordinate));

    /// <summary>Also true of a tile and itself.</summary>
    public static bool AreNeighbours(Coordinate a, Coordinate b)
    {
        var rows = Math.Abs(a.Y - b.Y);
        if (rows == 1 && ((a.Y % 2 == 0 && b.X == a.X + 1) || (b.Y % 2 == 0 && a.X == b.X + 1)))
        {
            return false;
        }

        return rows < 2 && Math.Abs(a.X - b.X) < 2;
    }

    private void MoveAvatar(SceneObject target, Action onComplete)
    {
        ScrollView.CanScroll = false;
        CurrentTile = target;
        avatar!.SetParent(target, keepPlace: true);
        var way = target.Position.X - avatar.Position.X;
        avatar.LocalScale = new Vector2(way < 0 ? -1 : 1, 1) * Vector2.Abs(avatar.LocalScale);
        avatar.GetBelow<Figures.Figure>(true)!.Stance = Figures.Figure.Run;
        Tween.Move(avatar, Footing, 1).Eased(Ease.Linear).Then(() =>
        {
            avatar.GetBelow<Figures.Figure>(true)!.Stance = Figures.Figure.Idle;
            ScrollView.CanScroll = true;
            ShowStates();
            ScrollView.CentreOn(target);
            onComplete();
        });
    }

    private void CreateAvatar()
    {
        RemoveAvatar();
        avatar = UiUtils.CreateHeroPreview(CurrentTile!.Get<Widget>()!, HeroManager.Instance.GetAvatarHero(), AvatarScale);
        avatar.LocalPosition = Footing;
    }

    private void RemoveAvatar()
    {
        if (avatar != null)
        {
            Engine.Pools.Return(avatar);
            avatar = null;
        }
    }

    /// <summary>The upper rows first: what comes later stands before them.</summary>
    private void CreateTiles(StageBase[,] stages)
    {
        var (width, height) = (stages.GetLength(0), stages.GetLength(1));
        Tiles = new SceneObject[width, height];
        for (var y = height - 1; y >= 0; y--)
        {
            for (var x = 0; x < width; x++)
            {
                var tile = Tiles[x, y] = SceneObjectUtils.AddChild(Object, HexTilePreFab);
                tile.LocalPosition = new Vector2((x * TileWidth) + (y % 2 * (TileWidth / 2)), y * TileHeight);
                tile.Get<StageTileScript>()!.Setup(x, y, BaseStageLevel, one => SelectTile(one, force: false), stages[x, y], ZoneProgress!.ZoneMode);
            }
        }

        TilesList = [.. Object.Children.Select(tile => tile.Get<StageTileScript>()!).OrderBy(tile => tile.Y).ThenBy(tile => tile.X)];
        var size = new Vector2((width + (height > 1 ? 0.5f : 0)) * TileWidth, height * TileHeight);
        Ground.Size = Vector2.Max(ScrollView.Size, size);
        Object.LocalPosition = (new Vector2(TileWidth, TileHeight) - size) / 2;
    }

    /// <summary>The Enter key chooses the tile that leads on towards the castle.</summary>
    private void ShowStates()
    {
        var next = TilesList.Where(CanEnterTile).MaxBy(tile => (!IsTileComplete(tile), tile.Y, tile.X));
        foreach (var tile in TilesList)
        {
            tile.ShowState(IsOwn(tile), CanEnterTile(tile));
            tile.Object.Get<Button>()!.Key = tile == next ? Key.Enter : Key.None;
        }
    }

    private bool IsOwn(StageTileScript tile) => IsTileComplete(tile) || tile.Object == CurrentTile;
}
