using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What flies up in town for a moment: dust where something went, confetti where something was finished.</summary>
static class TownEffects
{
    const float Seconds = 1.6f;

    static readonly TQPrefab burst = new(() => new Node("Burst") { Components = { new Particles(16) { Order = TownGround.Signs } } });

    /// <summary>Squashed by the finger, and up again.</summary>
    public static IEnumerator<Wait> Bounce(Node picture)
    {
        const float Seconds = 0.35f;
        try
        {
            for (var time = 0f; time < Seconds; time += Time.Delta)
            {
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

    public static void Dust(TQBuilding building)
    {
        var dust = Take(building, "dust2", height: 0.2f);
        (dust.Gravity, dust.Speed, dust.Directions, dust.Life, dust.Sizes) = (-40, new(40, 120), new(0, 180), new(0.5f, 0.9f), new(0.5f, 1));
        dust.Burst(10);
    }

    /// <summary>A thud, and small clouds to both sides, where something was set down.</summary>
    public static void Landing(TQBuilding building)
    {
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingDrop);
        foreach (var way in (ReadOnlySpan<float>)[0, 150])
        {
            var dust = Take(building, "dust2", height: 0);
            (dust.Gravity, dust.Speed, dust.Directions, dust.Life, dust.Sizes) = (0, new(260, 440), new(way, way + 30), new(0.35f, 0.6f), new(0.3f, 0.55f));
            dust.Burst(6);
        }
    }

    public static void Confetti(TQBuilding building)
    {
        for (var color = 1; color <= 6; color++)
        {
            var paper = Take(building, $"confetti{color}", height: 0.6f);
            (paper.Gravity, paper.Speed, paper.Directions, paper.Life, paper.Sizes) = (520, new(220, 520), new(40, 140), new(0.9f, 1.5f), new(1.1f, 1.8f));
            paper.Burst(5);
        }
    }

    /// <summary>What was collected flies to the wallet.</summary>
    public static void Coins(TQBuilding building, ResourceType resource, int amount)
    {
        var roof = building.trans.WorldPosition + TownScene.Above(building.Height * 0.8f);
        CoinFlight.instance?.Launch(resource, TQGridManager.instance!.cityCamera!.ToScreen(roof), Math.Clamp(amount / 20, 6, 16));
    }

    /// <summary>A few words that rise from the roof.</summary>
    public static void Words(TQBuilding building, string text, TextStyle style)
    {
        var words = TQPoolManager.instance.Get<TQResourceCollectLabel>(TQResourceCollectLabel.Template, building.signs);
        (words.label.Text, words.label.Style) = (text, style);
        var scale = TQTownCamera.instance!.SignScale;
        words.Node.Scale = new Vector3(scale / 2);
        words.tweenPosition.To = new Vector3(0, scale * 1.2f, 0);
        words.After(words.tweenAlpha.Duration, words.Pool);
    }

    /// <param name="height">As a share of the building's.</param>
    static Particles Take(TQBuilding building, string art, float height)
    {
        var particles = TQPoolManager.instance.Get<Particles>(burst, building.trans.Parent);
        particles.Node.WorldPosition = building.trans.WorldPosition + TownScene.Above(building.Height * height);
        particles.Node.Scale = new Vector3(TQTownCamera.instance!.SignScale);
        particles.Art = Art.Find(art);
        particles.After(Seconds, particles.Pool);
        return particles;
    }
}
