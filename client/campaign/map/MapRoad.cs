using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>The road through all levels. Footprints tell how far the player has come.</summary>
sealed class MapRoad : Widget
{
    /// <summary>How far a bend reaches towards the next level; the cities' pictures have the same road.</summary>
    const float Bend = 0.36f;

    const float Step = 42, LevelRoom = 54, StepSeconds = 0.07f;

    static readonly Color gold = Color.Hex(0xffb43a);

    readonly List<Vector2> levels = [];
    readonly List<List<Node>> prints = [];
    int reached = -1;

    /// <summary>Goes on to the next level, in pixels of the cities' pictures, y up from the foot of the first one.</summary>
    public void Add(Vector2 level) => levels.Add(level);

    /// <summary>Shows footprints as far as this level; one after the other where the player goes on.</summary>
    public void Reach(int level, bool isNews)
    {
        while (prints.Count < levels.Count - 1) prints.Add(Prints(prints.Count));
        for (var piece = 0; piece < prints.Count; piece++)
            for (var i = 0; i < prints[piece].Count; i++)
            {
                var print = prints[piece][i];
                print.Active = piece < level;
                if (!isNews || piece < reached || piece >= level) continue;
                print.Scale = Vector3.Zero;
                print.ScaleTo(1, 0.2f).With(Ease.OutBack, i * StepSeconds);
            }
        reached = level;
    }

    /// <summary>The way from one level to another along the road.</summary>
    public IEnumerable<Vector2> Way(int from, int to)
    {
        for (var level = from; level != to; level += Math.Sign(to - from))
            for (var share = 1; share <= 4; share++)
                yield return to > level ? At(level, share / 4f) : At(level - 1, 1 - share / 4f);
    }

    List<Node> Prints(int piece)
    {
        List<Node> all = [];
        var (last, way) = (levels[piece], 0f);
        for (var share = 0.01f; share < 1; share += 0.01f)
        {
            var at = At(piece, share);
            way += Vector2.Distance(last, at);
            last = at;
            if (way < Step || Vector2.Distance(at, levels[piece]) < LevelRoom || Vector2.Distance(at, levels[piece + 1]) < LevelRoom) continue;
            way = 0;
            var print = new Sprite("mapdot") { Place = at, Color = gold };
            all.Add(print.Node);
            Children.Add(print);
        }
        return all;
    }

    Vector2 At(int piece, float share)
    {
        var (a, d) = (levels[piece], levels[piece + 1]);
        var (b, c) = (a + Ahead(piece) * Vector2.Distance(a, d) * Bend, d - Ahead(piece + 1) * Vector2.Distance(a, d) * Bend);
        var rest = 1 - share;
        return rest * rest * rest * a + 3 * rest * rest * share * b + 3 * rest * share * share * c + share * share * share * d;
    }

    Vector2 Ahead(int level) => Vector2.Normalize(levels[Math.Min(level + 1, levels.Count - 1)] - levels[Math.Max(level - 1, 0)]);
}
