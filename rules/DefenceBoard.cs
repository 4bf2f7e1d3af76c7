using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>What the obstacles on a defensive board cost of its limit. Rows of them cost more.</summary>
public static class DefenceBoard
{
    public const int Size = 9;

    public static int Power(IGameData data, IReadOnlyCollection<UserPvpBoardObstacleProto> obstacles) =>
        obstacles.Sum(obstacle => data.Find<PvpBoardObstacleProto>(obstacle.ObstacleId)?.PowerAmt ?? 0)
        + Rows(obstacles.Select(obstacle => (obstacle.PosX, obstacle.PosY)).ToHashSet()).Sum(Surcharge);

    /// <summary>For so many side by side.</summary>
    public static int Surcharge(int length) => length < 3 ? 0 : (length - 1) * (length - 2) / 2;

    /// <summary>The length of each unbroken row, from the top one down and from left to right.</summary>
    public static IEnumerable<int> Rows(IReadOnlySet<(int X, int Y)> occupied)
    {
        for (var y = 0; y < Size; y++)
        {
            var length = 0;
            for (var x = 0; x <= Size; x++)
            {
                if (x < Size && occupied.Contains((x, y))) length++;
                else
                {
                    if (length > 0) yield return length;
                    length = 0;
                }
            }
        }
    }
}
