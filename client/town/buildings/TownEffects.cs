/*
 * Plays short effects in town with things borrowed from the pool. Most methods call Take, which
 * places a particle node, scales it to the town's signs and books its return, and then burst an
 * effect from it. Words borrows a label in the same way, and Coins only works out a start on the
 * screen for CoinFlight. Callers have nothing to give back.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What flies up in town for a moment: dust where something went, confetti where something was finished.</summary>
static class TownEffects
{
    /// <summary>
    /// Must not be shorter than the longest life among the effects, 1.6 for the snore, or the node
    /// is pooled while its particles are still in the air.
    /// </summary>
    const float Seconds = 1.6f;

    static readonly Effect
        dust = new("dust2")
        {
            Count = 9, Gravity = -50, Speed = new(90, 260), Drag = 3, Directions = new(0, 180), Spread = 45, Life = new(0.5f, 0.9f), Sizes = new(0.5f, 1), Spin = 15, Bearing = Bearing.Upright,
        },
        thudRight = new("dust2") { Count = 6, Gravity = 0, Speed = new(260, 440), Directions = new(0, 30), Life = new(0.35f, 0.6f), Sizes = new(0.3f, 0.55f), Spin = 15, Bearing = Bearing.Upright },
        thudLeft = thudRight with { Directions = new(150, 180) },
        confetti = new("confetti1", "confetti2", "confetti3", "confetti4", "confetti5", "confetti6")
        {
            Count = 30, Gravity = 520, Speed = new(220, 520), Directions = new(40, 140), Life = new(0.9f, 1.5f), Sizes = new(1.1f, 1.8f),
        };

    static readonly Effect heart = new("heartpuff")
    {
        Count = 3, Gravity = -30, Drag = 1, Speed = new(60, 110), Directions = new(55, 125), Life = new(1, 1.4f), Sizes = new(0.8f, 1.2f), Bearing = Bearing.Upright, Spin = 10, Spread = 14,
    };

    static readonly Effect snore = new("snore")
    {
        Count = 1, Gravity = -14, Speed = new(34, 44), Directions = new(48, 66), Life = new(1.4f, 1.6f), Sizes = new(0.8f, 1), Bearing = Bearing.Upright, Spin = 8, Growth = Curve.Through((0, 0.3f), (1, 1.1f)),
    };

    static readonly TQPrefab burst = new(() => new Node("Burst") { Components = { new Particles(32) { Order = TownGround.Signs } } });

    /// <summary>Squashed by the finger, and up again.</summary>
    public static IEnumerator<Wait> Bounce(Node picture)
    {
        const float Seconds = 0.35f;
        try
        {
            for (var time = 0f; time < Seconds; time += Time.Delta)
            {
                // One and a half swings that die away to 0. A sixth of the way in, the sine is 1
                // and the swing 5/6 * 0.09 = 0.075: the picture is 1.075 wide and 0.925 high.
                var swing = MathF.Sin(time / Seconds * MathF.Tau * 1.5f) * (1 - time / Seconds) * 0.09f;
                picture.Scale = new Vector3(1 + swing, 1 - swing, 1);
                yield return Wait.Frame;
            }
        }
        finally
        {
            // Also when the town goes out of sight meanwhile.
            picture.Scale = Vector3.One;
        }
    }

    public static void Dust(TQBuilding building) => Take(building, height: 0.2f).Burst(dust);

    /// <summary>A thud, and small clouds to both sides, where something was set down.</summary>
    public static void Landing(TQBuilding building)
    {
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingDrop);
        var clouds = Take(building, height: 0);
        // The same clouds twice from one node, with the angles mirrored: 0 to 30, then 150 to 180.
        clouds.Burst(thudRight);
        clouds.Burst(thudLeft);
    }

    public static void Burst(TQBuilding building, Effect effect, float height) => Take(building, height).Burst(effect);

    public static void Confetti(TQBuilding building) => Take(building, height: 0.6f).Burst(confetti);

    /// <summary>Somebody is glad to be seen.</summary>
    public static void Heart(Vector3 head) => Take(head).Burst(heart);

    /// <summary>Somebody sleeps.</summary>
    public static void Snore(Vector3 head) => Take(head).Burst(snore);

    /// <summary>What was collected flies to the wallet.</summary>
    public static void Coins(TQBuilding building, ResourceType resource, int amount)
    {
        var roof = building.trans.WorldPosition + TownScene.Above(building.Height * 0.8f);
        // One coin for every 20, but at least 6 and at most 16: 100 gives 6, 200 gives 10 and
        // 1,000 gives 16.
        CoinFlight.Instance.Launch(resource, Ui.FromPixels(TQGridManager.instance!.cityCamera!.ToScreen(roof)), Math.Clamp(amount / 20, 6, 16));
    }

    /// <summary>A few words that rise from the roof.</summary>
    public static void Words(TQBuilding building, string text, TextStyle style)
    {
        var words = TQPoolManager.instance.Get<TQResourceCollectLabel>(TQResourceCollectLabel.Template, building.signs);
        (words.label.Text, words.label.Style) = (text, style);
        var scale = TQTownCamera.instance!.SignScale;
        words.Node.Scale = new Vector3(scale / 2);
        // The drop is taken from both ends of the path, so near the top of the screen the words
        // start lower but rise just as far.
        var (rise, drop) = (new Vector3(0, scale * 1.2f, 0), new Vector3(0, BehindWallet(building, scale * 1.2f), 0));
        (words.tweenPosition.From, words.tweenPosition.To) = (-drop, rise - drop);
        // Pooled when the fading is over, so the length of that tween decides how long the words
        // are seen.
        words.After(words.tweenAlpha.Duration, words.Pool);
    }

    /// <summary>How much lower they must fly to stay below the top row of the screen.</summary>
    static float BehindWallet(TQBuilding building, float rise)
    {
        const float TopRow = 100;
        var camera = TQGridManager.instance!.cityCamera!;
        // The pixels by which the end of the rise would pass the limit. On a screen 1,080 high at
        // scale 1 the limit is 980, so a point at 1,010 is 30 above it.
        var above = camera.ToScreen(building.signs.WorldPosition + new Vector3(0, rise, 0)).Y - (Screen.Height - TopRow * Screen.Scale);
        // Turns pixels into world height, which the tilted view shortens by the cosine of 30
        // degrees. At 50 pixels a unit, 30 pixels are 30 / 43.3 = 0.69 units; a point below the
        // limit gives 0.
        return Math.Max(0, above) / (camera.PixelsPerUnit * MathF.Cos(MathF.PI / 6));
    }

    /// <param name="height">As a share of the building's.</param>
    static Particles Take(TQBuilding building, float height) => Take(building.trans.WorldPosition + TownScene.Above(building.Height * height));

    static Particles Take(Vector3 place)
    {
        var particles = TQPoolManager.instance.Get<Particles>(burst, TQGridManager.instance!.Node.Parent!);
        particles.Node.WorldPosition = place;
        particles.Node.Scale = new Vector3(TQTownCamera.instance!.SignScale);
        // The time runs from here, so the caller should burst at once and not keep the particles.
        particles.After(Seconds, particles.Pool);
        return particles;
    }
}
