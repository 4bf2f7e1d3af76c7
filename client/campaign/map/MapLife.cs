/*
 * Holds a table of the moving pieces in the cities and turns its rows into nodes. Of picks a
 * city's rows, makes a sprite for each and asks the row's motion for tweens, which it enables and
 * attaches. A motion receives the piece's size and a share from 0 to below 1, worked out from its
 * place. Some motions use that share to vary their speed, delay or width, so that pieces of a kind
 * don't move in step.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>What moves in the cities of the map: sails turn, ducks rock, bats flap. Places are pixels of a city's picture, from its upper left corner.</summary>
static class MapLife
{
    /// <summary>
    /// A negative Scale mirrors the picture and its absolute value is the size: -0.8 gives a duck
    /// of 0.8 that faces the other way.
    /// </summary>
    static readonly (int City, float X, float Y, float Scale, string Picture, Func<Vector3, float, Tween[]> Motion)[] all =
    [
        (1, 119.6f, 489.4f, 1, "mapsails", (_, _) => [new TweenRotation { To = new(0, 0, -360), Duration = 16, Repeat = Repeat.Loop }]),
        (1, 905, 876, -0.8f, "mapduck", Rocking), (2, 92, 290, 1.05f, "mapduck", Rocking),
        (2, 580, 656, 1, "mapwreck", Rocking), (2, 744, 706, 1, "maptub", Rocking),
        (3, 900, 887.6f, 1, "mapflame", (scale, _) => Breathing(scale, new(0.88f, 1.16f, 1), 0.22f)),
        (3, 47, 652, 1, "mapsteam", Rising), (7, 92, 555, 1, "mapsteam", Rising),
        (4, 677.8f, 524.6f, 1, "mapbucket", (_, _) => [Swinging(7, 1.5f)]),
        (4, 58, 150, 1, "maptwinkle", Twinkling), (4, 223, 150, 0.8f, "maptwinkle", Twinkling), (4, 949, 205, 0.8f, "maptwinkle", Twinkling), (4, 968, 496, 0.9f, "maptwinkle", Twinkling),
        (5, 880, 146.5f, -0.78f, "mapsheep", Hopping), (5, 566, 689.8f, 0.76f, "mapsheep", Hopping),
        (5, 208, 24, 1.2f, "maptwinkle", Twinkling), (5, 178, 306, 1.6f, "maptwinkle", Twinkling),
        (6, 866, 420, 1, "mapspring", (scale, _) => Breathing(scale, new(1.06f, 0.86f, 1), 0.5f)),
        (6, 529, 597, 1, "mapbee", Buzzing), (6, 663, 645, -1, "mapbee", Buzzing), (6, 655, 578, 1, "mapbee", Buzzing),
        (8, 26, 516, 1, "mapbee", Buzzing), (8, 166, 566, -1, "mapbee", Buzzing), (8, 158, 496, 1, "mapbee", Buzzing),
        (7, 214.6f, 161.5f, 1, "mapmoon", (_, _) => [Swinging(24, 1.1f)]),
        (8, 885, 95, 1.2f, "mapbat", Flapping), (8, 165, 115, 1.3f, "mapbat", Flapping), (8, 804, 196, 0.9f, "mapbat", Flapping), (8, 230, 216, 0.9f, "mapbat", Flapping),
    ];

    /// <summary>
    /// A picture used several times in a city is named once. A city without rows gives an empty
    /// sequence.
    /// </summary>
    public static IEnumerable<string> Pictures(int city) => all.Where(piece => piece.City == city).Select(piece => piece.Picture).Distinct();

    /// <summary>What lives in a city whose picture is so wide and high, around its middle.</summary>
    public static IEnumerable<Node> Of(int city, float side)
    {
        // Places change from the upper left corner with y down to the middle with y up. With a
        // side of 1024, (905, 876) becomes (393, -364). Going through the result again makes new
        // nodes.
        foreach (var (_, x, y, scale, picture, motion) in all.Where(piece => piece.City == city))
        {
            var size = new Vector3(MathF.Abs(scale), MathF.Abs(scale), 1);
            var sprite = new Sprite(picture) { Mirrored = scale < 0 };
            sprite.Node.Scale = size;
            // Two of a kind keep their own time.
            foreach (var tween in motion(size, (x + y) % 97 / 97))
            {
                tween.Enabled = true;
                sprite.Components.Add(tween);
            }
            // A place of its own, so that each moves around it.
            yield return new Node(picture) { Place = new(x - side / 2, side / 2 - y), Children = { sprite } };
        }
    }

    /// <summary>
    /// The duck at (905, 876) has the share 1781 % 97 / 97, about 0.36, and bobs in 0.91 seconds;
    /// the one at (92, 290) has 0.94 and takes 1.08.
    /// </summary>
    static Tween[] Rocking(Vector3 _, float other) => [Swinging(3.5f, 1.3f), new TweenPosition { To = new(0, -5, 0), Duration = 0.8f + other * 0.3f, Curve = Ease.InOutSine, Repeat = Repeat.PingPong }];

    /// <summary>
    /// The fade takes 1.1 seconds each way and the climb 2.2, so the steam is invisible when it
    /// jumps back down. Change both durations together.
    /// </summary>
    static Tween[] Rising(Vector3 _, float other) =>
    [
        new TweenPosition { From = new(0, -10, 0), To = new(4, 16, 0), Duration = 2.2f, Repeat = Repeat.Loop },
        new TweenAlpha { From = 0, To = 1, Duration = 1.1f, Curve = Ease.InOutSine, Repeat = Repeat.PingPong },
    ];

    /// <summary>
    /// The curve stays at 0 for five sixths of the time: the sheep stands for 2 seconds and hops in
    /// the last 0.4.
    /// </summary>
    static Tween[] Hopping(Vector3 _, float other) => [new TweenPosition { Height = 26, Duration = 2.4f, Delay = other * 2, Curve = static time => Math.Max(0, time * 6 - 5), Repeat = Repeat.Loop }];

    /// <summary>
    /// The curve stays at 0 for two thirds of the 1.6 seconds, then the star grows to its full size
    /// and shrinks again on the way back. The share delays the start by up to 3 seconds.
    /// </summary>
    static Tween[] Twinkling(Vector3 scale, float other) => [new TweenScale { From = scale * 0.01f, To = scale, Duration = 1.6f, Delay = other * 3, Curve = static time => Math.Max(0, time * 3 - 2), Repeat = Repeat.PingPong }];

    static Tween[] Buzzing(Vector3 _, float other)
    {
        var wide = 10 + other * 8;
        // The path ends where it began, so the loop has no jump. A share of 0.5 gives a round 14
        // to either side and 9 up and down, in 1.8 seconds.
        return [new TweenPosition { From = new(wide, 0, 0), Path = [new(0, 9, 0), new(-wide, 0, 0), new(0, -9, 0), new(wide, 0, 0)], Duration = 1.4f + other * 0.8f, Repeat = Repeat.Loop }];
    }

    /// <summary>
    /// The wingbeat presses only the height, to 0.45 of the piece's own size: a bat of 1.2 goes
    /// down to 0.54. The drift is a tween of its own, and the share slows only that.
    /// </summary>
    static Tween[] Flapping(Vector3 scale, float other) =>
    [
        new TweenScale { From = scale, To = scale with { Y = scale.Y * 0.45f }, Duration = 0.16f, Curve = Ease.InOutSine, Repeat = Repeat.PingPong },
        new TweenPosition { From = new(-24, 6, 0), To = new(24, -6, 0), Duration = 2.4f + other * 0.8f, Curve = Ease.InOutSine, Repeat = Repeat.PingPong },
    ];

    /// <summary>
    /// Here the second argument is no share but a factor for each axis. The flame goes from (1, 1,
    /// 1) to (0.88, 1.16, 1), narrower and taller, in 0.22 seconds.
    /// </summary>
    static Tween[] Breathing(Vector3 scale, Vector3 other, float seconds) => [new TweenScale { From = scale, To = scale * other, Duration = seconds, Curve = Ease.InOutSine, Repeat = Repeat.PingPong }];

    /// <summary>
    /// Swings equally far to both sides; the seconds are for one way, so there and back takes twice
    /// as long.
    /// </summary>
    static TweenRotation Swinging(float angle, float seconds) => new() { From = new(0, 0, -angle), To = new(0, 0, angle), Duration = seconds, Curve = Ease.InOutSine, Repeat = Repeat.PingPong };
}
