using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Where the player furnishes the board on which others attack: the board on the left, the kinds of obstacles on the right.</summary>
public sealed class TQBoardBuilderScreen : TQFunctionalScreen
{
    public const int BOARD_WIDTH = Rules.DefenceBoard.Size, BOARD_HEIGHT = Rules.DefenceBoard.Size;

    readonly TQBoardBuilderElement[,] boardElements = new TQBoardBuilderElement[BOARD_WIDTH, BOARD_HEIGHT];
    readonly Sprite ground = new();
    readonly Grid palette = new() { CellWidth = 208, CellHeight = 234, MaxPerLine = 2, Pivot = Pivots.Top };
    readonly Bar power = new("timerspurple") { Left = 32, Right = 32, Top = 36, Height = 52, Style = Styles.White(28) };
    readonly Panel hand = new() { Name = "Hand", Depth = 10 };
    readonly Node board = new("Board") { Scale = new(62f / PZPuzzleManager.SPACE_SIZE) }, kinds = new("Kinds");
    readonly Sprite side = new("itemsquare") { Name = "Palette" };
    readonly CloseButton close = new(all: true);
    readonly ShrinkToScreen fit = new(0) { Margin = 12 };

    /// <summary>The board as it is being edited; none before it was opened.</summary>
    List<UserPvpBoardObstacleProto>? localObstacles;

    public TQBoardBuilderScreen()
    {
        board.Children.Add(ground);
        for (var y = 0; y < BOARD_HEIGHT; y++)
            for (var x = 0; x < BOARD_WIDTH; x++)
                board.Children.Add((boardElements[x, y] = new(this, x, y)).Make());
        kinds.Components.Add(palette);
        side.Children.Add(power);
        side.Children.Add(kinds);
        Children.Add(new Node("Editor") { Components = { fit }, Children = { board, side, close, hand } });
    }

    /// <summary>The kinds are beside the board, or below it in a high window.</summary>
    void Arrange()
    {
        var isHigh = Screen.UnitsHigh > Screen.UnitsWide;
        board.Place = isHigh ? new(0, 186) : new(-252, 0);
        side.Place = isHigh ? new(0, -308) : new(298, 0);
        side.Size = isHigh ? new(884, 356) : new(468, 592);
        kinds.Place = new(0, side.Height / 2 - 106);
        close.Place = isHigh ? new(292, 474) : new(524, 280);
        palette.MaxPerLine = isHigh ? 4 : 2;
        palette.Reposition();
        if (isHigh) fit.Resize(900, 980);
        else fit.Resize(1100, 600);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Arrange();
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref Screen.Resized, Arrange);
    }

    /// <summary>It belongs to no Zindle, so the arrows do not lead here.</summary>
    public override bool IsAvailable => false;

    /// <summary>What the obstacles may cost.</summary>
    public int MAX_POWER { get; private set; }

    /// <summary>What they cost now.</summary>
    public int CURRENT_POWER
    {
        get;
        private set
        {
            field = value;
            power.Text = $"power: {value}/{MAX_POWER}";
            power.Value = Math.Min(1, value / (float)Math.Max(1, MAX_POWER));
            TQActionManager.BoardBuilder.OnCurrentPowerChanged?.Invoke(value);
        }
    }

    public override void Init()
    {
        // It may be opened again before it has quite closed.
        SaveBoard();
        MAX_POWER = TQBuildingManager.currBoardBuilder?.PvpBoardPowerLimit ?? 0;
        palette.Node.Children.Clear();
        foreach (var kind in TQDataManager.instance.GetAll<PvpBoardObstacleProto>().Values) palette.Node.Children.Add(new TQPvPObstacleItem(this, kind).Make());
        palette.Reposition();
        LoadPlayerObstacleBoard();
    }

    void LoadPlayerObstacleBoard()
    {
        var manager = TQBoardBuilderManager.instance!;
        localObstacles = [.. manager.GetUserObstaclesList()];
        foreach (var tile in boardElements)
            tile.AssignProperty(localObstacles.Find(obstacle => IsAt(obstacle, tile)) is { } obstacle ? manager.GetObstacleDataById(obstacle.ObstacleId) : null);
        RedrawBoardBoundries();
        CURRENT_POWER = calculateTotalBoardCost(localObstacles);
    }

    // The board

    /// <summary>Sets an obstacle on a free square if the board may cost that much.</summary>
    public bool TryPut(TQBoardBuilderElement tile, PvpBoardObstacleProto kind)
    {
        var isPossible = tile.tileproperty is null && CURRENT_POWER + CalculatePotentialCost(tile, kind) <= MAX_POWER;
        if (isPossible) Put(tile, kind);
        TQSoundManager.instance?.PlayOneShot(isPossible ? TQSoundManager.buildingDrop : TQSoundManager.buildingCantPlace);
        return isPossible;
    }

    public void Put(TQBoardBuilderElement tile, PvpBoardObstacleProto kind)
    {
        localObstacles!.RemoveAll(obstacle => IsAt(obstacle, tile));
        localObstacles.Add(RecordOf(tile, kind));
        Show(tile, kind);
        tile.Settle();
    }

    public void RemoveFromBoard(TQBoardBuilderElement tile)
    {
        localObstacles!.RemoveAll(obstacle => IsAt(obstacle, tile));
        Show(tile, null);
    }

    /// <summary>How much more the board would cost with this here.</summary>
    public int CalculatePotentialCost(TQBoardBuilderElement tile, PvpBoardObstacleProto kind) =>
        calculateTotalBoardCost([.. localObstacles!, RecordOf(tile, kind)]) - CURRENT_POWER;

    static int calculateTotalBoardCost(List<UserPvpBoardObstacleProto> obstacles) => Rules.DefenceBoard.Power(TQDataManager.instance, obstacles);

    static bool IsAt(UserPvpBoardObstacleProto obstacle, TQBoardBuilderElement tile) => (obstacle.PosX, obstacle.PosY) == (tile.boardX, tile.boardY);

    static UserPvpBoardObstacleProto RecordOf(TQBoardBuilderElement tile, PvpBoardObstacleProto kind) =>
        new() { ObstacleId = kind.PvpBoardId, PosX = tile.boardX, PosY = tile.boardY };

    void Show(TQBoardBuilderElement tile, PvpBoardObstacleProto? kind)
    {
        var wasHole = tile.isHole;
        tile.AssignProperty(kind);
        if (tile.isHole != wasHole) RedrawBoardBoundries();
        CURRENT_POWER = calculateTotalBoardCost(localObstacles!);
    }

    void RedrawBoardBoundries() => ground.Art = BoardGround.Draw(BOARD_WIDTH, BOARD_HEIGHT, (x, y) => boardElements[x, BOARD_HEIGHT - 1 - y].isHole, static (_, _) => false);

    // The player's hand

    /// <summary>An obstacle that follows the finger, over everything else.</summary>
    public Node PickUp(PvpBoardObstacleProto kind)
    {
        var picture = new Sprite(TQPvPObstacleItem.GetSpriteForObstacleType(kind.ObstacleType)) { Size = new(86, 86), Angle = 8, Place = new(0, 22) };
        var dragged = new Node("Dragged") { Children = { new ColorBox(Styles.Ink.WithAlpha(0.35f)) { Size = new(54, 14), Radius = 7, Place = new(0, -22) }, picture } };
        hand.Children.Add(dragged);
        dragged.WorldPosition = new(UiInput.CurrentPoint, 0);
        picture.Scale = 0.6f;
        picture.Node.ScaleTo(1, 0.18f).With(Ease.OutBack);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingSelect);
        TQActionManager.BoardBuilder.OnDragBoardElement?.Invoke(kind);
        return dragged;
    }

    public void LetGo(Node dragged)
    {
        dragged.Destroy();
        TQActionManager.BoardBuilder.OnDragBoardElementEnd?.Invoke();
    }

    /// <summary>Tells the server what has changed, if a board is open. What is in the player's hand counts where it was.</summary>
    public void SaveBoard()
    {
        if (localObstacles is null) return;
        foreach (var tile in boardElements) tile.PutBack();
        hand.Children.Clear();
        TQBoardBuilderManager.instance?.SavePvPBoard(localObstacles);
    }

    // Whatever hides the page, the board is saved as it was left.
    protected override void OnDisable()
    {
        base.OnDisable();
        SaveBoard();
        localObstacles = null;
    }
}
