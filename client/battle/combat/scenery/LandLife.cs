/*
 * Gives each land its drifting particles and, in some lands, a creature that crosses the sky. Show
 * picks both by the land's name and can be called again when the land changes. FlyPast runs apart
 * from it and only moves the flyer's node, so a new land swaps the figure without restarting the
 * flight.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>What goes on in a land whoever fights there: something in the air, and now and then somebody who flies past.</summary>
public sealed class LandLife : Component
{
    const float Wide = 1136, FlightTakes = 13, Swings = 22;

    static readonly Effect
        falling = Float("airpetal", 9), rising = Float("airbubble", -11),
        floating = Float("airdust", 0) with { Rate = 7, Sizes = new(0.6f, 1.5f) },
        twinkling = Float("airglint", 0) with { Rate = 9, Speed = default, Life = new(0.7f, 1.3f), Growth = Curve.Through((0, 0.2f), (0.5f, 1), (1, 0.2f)) };

    /// <summary>
    /// Stands after the effects because static fields are set in the order of the text. An empty
    /// Flyer means that nobody flies there.
    /// </summary>
    static readonly Dictionary<string, (Effect Air, string Flyer)> lives = new()
    {
        ["meadow"] = (falling, "flutter"), ["bay"] = (twinkling, "seagull"), ["crater"] = (rising with { Pictures = ["airember"], Rate = 9 }, ""),
        ["quarry"] = (twinkling, "seagull"), ["heights"] = (falling, "flutter"), ["woods"] = (falling with { Pictures = ["airleaf"] }, "flutter"),
        ["laundry"] = (rising, ""), ["castle"] = (twinkling, "batty"), ["bakery"] = (floating, ""), ["lecturehall"] = (floating, "paperdart"),
    };

    readonly Particles air = new(64) { Range = Wide };
    readonly Figure flyer = new();

    /// <summary>What floats before everything else in the land.</summary>
    public Node Air { get; }

    /// <summary>
    /// Made here and not in OnCreate, because the background reads Air in its own constructor to
    /// put it before the near layers.
    /// </summary>
    public LandLife() => Air = new Node("Air") { Place = new(-220, 20), Components = { air } };

    protected override void OnCreate() => Node.Children.Add(new Node("Flyer") { Scale = new(1.3f, 1.3f, 1), Components = { flyer } });

    /// <param name="land">As its pictures are called.</param>
    public void Show(string land)
    {
        // The meadow entry has to stay: it is looked up on every call, even when the land is
        // known.
        var (inAir, who) = lives.GetValueOrDefault(land, lives["meadow"]);
        air.Clear();
        air.Source = inAir;
        flyer.Animator.Controller = who.Length > 0 ? AnimatorController.Named(who) : null;
    }

    protected override void OnEnable() => Run(FlyPast());

    IEnumerator<Wait> FlyPast()
    {
        while (true)
        {
            flyer.Node.Place = new(Wide, 0);
            yield return Wait.Seconds(Chance.Range(2f, 9f));
            var height = Chance.Range(40f, 170f);
            // Over 13 seconds share goes from 0 to 1 and x from 681.6 to -681.6, past half of Wide
            // (568) on both sides.
            for (var share = 0f; share < 1; share += Time.Delta / FlightTakes)
            {
                // Both sines are 0 at the start, so the flight begins at height and strays at most
                // 44 from it.
                flyer.Node.Place = new(Wide * (0.6f - 1.2f * share), height + Swings * (MathF.Sin(share * 23) + MathF.Sin(share * 9)));
                yield return Wait.Frame;
            }
        }
    }

    /// <param name="gravity">Slowly down, or up.</param>
    static Effect Float(string picture, float gravity) => new(picture)
    {
        Rate = 3, Speed = new(4, 22), Life = new(4, 7), Sizes = new(0.9f, 1.7f), Gravity = gravity, Spread = 420, Spin = 40,
        Growth = Curve.Through((0, 1), (1, 1)), Fading = Curve.Through((0, 0), (0.2f, 1), (0.75f, 1), (1, 0)),
    };
}
