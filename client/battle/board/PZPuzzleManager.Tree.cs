using Engine;

namespace Brindlecove;

// What is seen of a board.
public sealed partial class PZPuzzleManager
{
    readonly Sprite ground = new() { Name = "Ground", Solid = true }, tint = new() { Name = "Tint", Alpha = 0, Touchable = false };
    readonly Panel window = new() { Name = "Window", Clips = true };
    readonly Node tiles = new("Tiles"), content = new("Content");
    readonly Widget shuffleLabel = new() { Name = "Message", Alpha = 0, Touchable = false };
    readonly Label shuffleLabelText = new("", Styles.White(40)) { Touchable = false, Wraps = true, Width = 460 };

    internal BoardEffects Effects { get; }

    /// <summary>Where the gems are; cell (x, y) is at 65 times that.</summary>
    public Node puzzleParent { get; } = new("Gems");

    /// <summary>All that is seen of the board, around the middle of its node.</summary>
    public static Node Make() => new("Puzzle") { Components = { new PZPuzzleManager() } };

    public PZPuzzleManager()
    {
        Effects = new BoardEffects(content);
        Puzzle = new Puzzle(STANDARD_BOARD_WIDTH, STANDARD_BOARD_HEIGHT, this, surprises);
        window.Children.Add(puzzleParent);
        window.Children.Add(Effects.Inside);
        shuffleLabel.Children.Add(new ColorBox(Styles.Ink.WithAlpha(0.72f)) { Size = new(500, 132), Radius = 26, Touchable = false });
        shuffleLabel.Children.Add(shuffleLabelText);
        foreach (var part in (Node[])[ground.Node, tiles, window.Node, tint.Node, Effects.Over, shuffleLabel.Node]) content.Children.Add(part);
    }

    protected override void OnCreate()
    {
        instance = this;
        var combo = new PZComboCounter(this);
        foreach (var part in (Node[])[combo.Fire, content, combo.Node]) Node.Children.Add(part);
    }

    protected override void OnStart() => WarmUpBoardObjects();

    void AddFace()
    {
        var face = new PZGem(this);
        face.Become(Spare(faces.Count));
        faces.Add(face);
        puzzleParent.Children.Add(face.gemSprite);
    }

    /// <summary>What a face shows that this board does not need: nothing.</summary>
    static Gem Spare(int id) => new(id) { IsWaiting = true };

    void MakeTiles()
    {
        var (width, height) = (boardWidth, boardHeight);
        window.Size = new(width * SPACE_SIZE, height * SPACE_SIZE);
        var corner = new System.Numerics.Vector2(-(width - 1) * SPACE_SIZE / 2f, -(height - 1) * SPACE_SIZE / 2f);
        puzzleParent.Place = Effects.Inside.Place = Effects.Over.Place = tiles.Place = corner;
        foreach (var tile in boardBG) tile?.Node.Destroy();
        boardBG = new PZGemBackground?[width, height];
        for (var x = 0; x < width; x++)
            for (var y = 0; y < height; y++)
            {
                var tile = new PZGemBackground(this, x, y);
                tiles.Children.Add(new Node("Tile") { Place = new(x * SPACE_SIZE, y * SPACE_SIZE), Components = { tile } });
                boardBG[x, y] = tile;
            }
        ReDrawAllBoundries();
    }

    int[] tops = [];

    /// <summary>How much of a gem is seen that comes from above: nothing over a corner that is cut out of the board. The upper edge cuts by itself.</summary>
    internal float Seen(System.Numerics.Vector2 place) =>
        (int)MathF.Round(place.X / SPACE_SIZE) is var x && x >= 0 && x < tops.Length ? Math.Clamp(tops[x] - place.Y / SPACE_SIZE, 0, 1) : 1;

    /// <summary>Draws the squares and the frame around them anew.</summary>
    public void ReDrawAllBoundries()
    {
        ground.Art = BoardGround.Draw(boardWidth, boardHeight, IsGap, (x, y) => Puzzle.Cells[x, y] is { IsPassable: true });
        tint.Art = BoardGround.Shade(boardWidth, boardHeight, IsGap);
        tops = new int[boardWidth];
        for (var x = 0; x < boardWidth; x++)
        {
            var top = boardHeight;
            while (top > 0 && IsGap(x, top - 1)) top--;
            tops[x] = top == boardHeight ? int.MaxValue : top;
        }

        bool IsGap(int x, int y) => Puzzle.Cells[x, y] is { IsHole: true, IsPassable: false };
    }

    // Light and dark

    const float Dark = 0.5f, DarkTime = 0.3f;

    /// <summary>Darkens the board.</summary>
    public void FadeInAllGems() => tint.Node.FadeTo(Dark, DarkTime);

    public void FadeOutAllGems() => tint.Node.FadeTo(0, DarkTime);

    /// <summary>Makes what a cascade needs, a few things in each frame.</summary>
    public Routine WarmUpBoardObjects()
    {
        return Run(Steps());

        IEnumerator<Wait> Steps()
        {
            Atlas.Prepare(PZGemSprite.Pictures, Engine.Screen.Scale * PZGemSprite.Wide / SPACE_SIZE);
            Atlas.Prepare(BoardEffects.Pictures);
            Atlas.Prepare(Brindlecove.Effects.Pictures);
            while (faces.Count < PVP_BOARD_WIDTH * PVP_BOARD_HEIGHT)
            {
                for (var i = 0; i < PVP_BOARD_WIDTH; i++) AddFace();
                yield return Wait.Frame;
            }
        }
    }
}
