using System.Numerics;

namespace Brindlecove;

/// <summary>A move that the first battle shows: the gems that stay bright, the one to pull, and where to.</summary>
/// <param name="cells">Columns and rows, counted from the lower left.</param>
public sealed class TutorialMove(Vector2Int hintStart, Vector2Int hintEnd, params Vector2Int[] cells)
{
    /// <summary>Against the first enemy.</summary>
    public static readonly TutorialMove
        turn1move1 = new(new(2, 2), new(3, 2), new(2, 2), new(3, 1), new(3, 2), new(3, 3)),
        turn1move2 = new(new(3, 4), new(3, 3), new(3, 1), new(3, 2), new(3, 3), new(3, 4)),
        turn1move3 = turn1move1;

    /// <summary>Against the second one.</summary>
    public static readonly TutorialMove
        turn2move1 = new(new(4, 5), new(4, 4), new(2, 4), new(3, 4), new(4, 4), new(5, 4), new(4, 5)),
        turn2move2 = new(new(4, 4), new(4, 3), new(3, 3), new(4, 3), new(5, 3), new(4, 4)),
        turn2move3 = turn2move2;

    /// <summary>With the one who helps out.</summary>
    public static readonly TutorialMove
        turn1move1_ziro = new(new(3, 0), new(3, 1), new(3, 0), new(3, 1), new(4, 1), new(5, 1)),
        turn1move2_ziro = new(new(2, 1), new(3, 1), new(2, 1), new(3, 0), new(3, 1), new(3, 2)),
        turn1move3_ziro = new(new(5, 3), new(5, 4), new(3, 4), new(4, 4), new(5, 4), new(5, 3));

    public List<Vector2Int> Cells { get; } = [.. cells];
    public Vector2Int HintStart => hintStart;
    public Vector3 From => new(hintStart.x, hintStart.y, 0);
    public Vector3 To => new(hintEnd.x, hintEnd.y, 0);
}
