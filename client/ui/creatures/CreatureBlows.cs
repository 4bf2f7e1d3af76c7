using System.Numerics;
using Engine;

namespace Brindlecove;

// Blows, key by key: a long wind-up, a strike that is over in a blink, and a slow way home.
static partial class CreatureMoves
{
    /// <summary>When a blow lands; from where it is struck again; when that may be.</summary>
    public const float Lands = 0.44f, Wound = 0.3f, Struck = 0.82f;

    static readonly Dictionary<string, LimbWay> attack = new()
    {
        ["body"] = new(
            new(0.18f, 7, High: 0.9f, X: 20),
            new(Wound, 10, High: 0.86f, X: 32),
            new(0.36f, 9, High: 0.87f, X: 34),
            new(Lands, -15, High: 0.97f, X: -96),
            new(0.54f, -17, High: 0.98f, X: -104),
            new(0.74f, -3, High: 1.04f, X: -40)),
        ["head"] = new(new(Wound, 9, Y: 3), new(0.38f, 10), new(Lands, -12), new(0.54f, -18), new(0.76f, 5)),
        ["armR"] = new(new(Wound, -70), new(0.37f, -82), new(Lands, 70), new(0.52f, 92), new(0.78f, 8)),
        ["armL"] = new(new(Wound, -34), new(0.37f, -40), new(Lands, 14), new(0.52f, 24), new(0.78f, -4)),
        ["tail"] = new(new(Wound, 16), new(0.47f, -30), new(0.7f, 12)),
        ["back"] = new(new(Wound, 5), new(0.47f, -10), new(0.7f, 4)),
        // Feet stay on the ground while the trunk leans: the front one steps forward, the other one pushes.
        ["legL"] = new(new(Wound, -10), new(Lands, 40), new(0.54f, 42), new(0.76f, 6)),
        ["legR"] = new(new(Wound, -10), new(Lands, -16), new(0.54f, -14), new(0.76f, 0)),
        ["foreL"] = new(new(Wound, -16), new(Lands, 44), new(0.54f, 40), new(0.76f, 4)),
        ["foreR"] = new(new(Wound, -12), new(Lands, 36), new(0.54f, 34), new(0.76f, 2)),
        ["hindL"] = new(new(Wound, -10), new(Lands, -12), new(0.54f, -10), new(0.76f, 0)),
        ["hindR"] = new(new(Wound, -10), new(Lands, -8), new(0.54f, -8), new(0.76f, 0)),
    };

    // The blow has landed already: it begins where it hurts most.
    static readonly Dictionary<string, LimbWay> flinch = new()
    {
        ["body"] = new(new(0, 13, High: 0.92f, X: 20), new(0.22f, 15, High: 0.95f, X: 26), new(0.6f, -5, High: 1.04f, X: -4), new(0.82f, 2)),
        ["head"] = new(new(0, 16), new(0.2f, 22), new(0.58f, -9), new(0.82f, 3)),
        ["armL"] = new(new(0, 40), new(0.25f, 52), new(0.62f, -12)),
        ["armR"] = new(new(0, 34), new(0.25f, 46), new(0.62f, -12)),
        ["tail"] = new(new(0, -20), new(0.3f, -26), new(0.65f, 12)),
        ["back"] = new(new(0, -5), new(0.3f, -8), new(0.65f, 4)),
        ["legL"] = new(new(0, -4), new(0.22f, -6)),
        ["legR"] = new(new(0, -20), new(0.22f, -24)),
        ["foreL"] = new(new(0, 10), new(0.22f, 14)),
        ["hindR"] = new(new(0, -14), new(0.22f, -18)),
    };

    /// <summary>A pose at a point of a move.</summary>
    readonly record struct Key(float At, float Turn = 0, float High = 1, float X = 0, float Y = 0);

    /// <summary>The way of one limb through a move, smooth between its keys. It ends at rest, and begins there unless told otherwise.</summary>
    sealed class LimbWay
    {
        readonly Curve turn, high, x, y;

        public LimbWay(params Key[] keys)
        {
            if (keys[0].At > 0) keys = [new(0), .. keys];
            keys = [.. keys, new(1)];
            (turn, high, x, y) = (Along(key => key.Turn), Along(key => key.High), Along(key => key.X), Along(key => key.Y));

            Curve Along(Func<Key, float> value) => Curve.Through([.. keys.Select(key => (key.At, value(key)))]);
        }

        // What is pressed flat grows wide.
        public LimbPose At(float time)
        {
            var height = high.At(time);
            return new LimbPose(turn.At(time), new Vector2(2 - height, height), new Vector2(x.At(time), y.At(time)));
        }
    }
}
