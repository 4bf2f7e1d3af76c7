using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What flies up in battle, for any <see cref="Particles"/> over the place: <c>over.Burst(Effects.Sparks, gem.Node)</c></summary>
public static class Effects
{
    public static readonly Effect
        /// <summary>A blow that lands.</summary>
        Sparks = new("spark1", "spark3", "lightparticle") { Count = 14, Speed = new(300, 900), Life = new(0.25f, 0.55f), Sizes = new(0.5f, 1.1f), Gravity = 500, Drag = 5, Spread = 30 },

        /// <summary>Feet that stop, something that drops.</summary>
        Dust = new("dust1", "dust2") { Count = 8, Speed = new(80, 260), Directions = new(0, 180), Life = new(0.4f, 0.8f), Sizes = new(0.3f, 0.8f), Gravity = -30, Drag = 4, Spin = 20, Bearing = Bearing.Upright },

        /// <summary>Where somebody or something is gone.</summary>
        Poof = new("dust2") { Count = 16, Speed = new(80, 420), Life = new(0.3f, 0.65f), Sizes = new(0.6f, 1.5f), Spread = 60, Gravity = -60, Drag = 5, Spin = 40, Bearing = Bearing.Upright },

        /// <summary>What a rocket leaves behind.</summary>
        Smoke = new("dust1") { Rate = 45, Speed = new(10, 50), Life = new(0.3f, 0.7f), Sizes = new(0.4f, 0.9f), Gravity = -20, Drag = 2, Spin = 60 },

        /// <summary>Off somebody's forehead.</summary>
        Sweat = new("sweatdrop") { Rate = 2.2f, Speed = new(90, 190), Directions = new(50, 130), Life = new(0.5f, 0.8f), Sizes = new(0.7f, 1.1f), Gravity = 420, Spread = 60, Spin = 60, Bearing = Bearing.Upright },

        Confetti = new("confetti1", "confetti2", "confetti3", "confetti4", "confetti5", "confetti6")
        {
            Count = 30, Gravity = 520, Speed = new(220, 520), Directions = new(40, 140), Life = new(0.9f, 1.5f), Sizes = new(1.1f, 1.8f),
        };

    /// <summary>What the first blow needs at once.</summary>
    public static IEnumerable<string> Pictures => ["hit1", "hit2", "hit3", "spark1", "spark3", "dust1", "dust2", "damageburst", "explosion1", "explosion2", "explosion3", "explosion4", "explosion5"];

    static readonly Curve everywhere = Curve.Through((0, 0), (0.12f, 1), (0.8f, 1), (1, 0)), steady = Curve.Through((0, 1), (1, 1));

    public static readonly Effect
        /// <summary>Comes down all over the screen for as long as there is something to celebrate.</summary>
        ConfettiRain = Confetti with { Rate = 45, Speed = new(0, 60), Directions = new(0, 360), Spread = 700, Gravity = 90, Drag = 0.4f, Life = new(2, 3.2f), Sizes = new(0.9f, 1.7f), Growth = steady, Fading = everywhere },
        /// <summary>Out of a small cloud, over somebody who has lost.</summary>
        Drizzle = new("raindrop") { Rate = 26, Speed = new(0, 20), Spread = 62, Life = new(0.5f, 0.7f), Sizes = new(0.7f, 1.1f), Gravity = 1500, Spin = 0, Bearing = Bearing.Upright, Growth = steady, Fading = everywhere },

        /// <summary>Stars that flash up around something precious.</summary>
        Twinkles = new("spark2") { Rate = 3, Speed = default, Directions = new(0, 360), Spread = 250, Life = new(0.5f, 0.9f), Sizes = new(0.4f, 0.9f), Gravity = 0, Spin = 60, Bearing = Bearing.Upright, Growth = Curve.Through((0, 0.1f), (0.5f, 1), (1, 0.1f)) };

    static readonly Dictionary<Element, Effect> shards = OfEach(new() { Count = 7, Spread = 16, Speed = new(120, 380), Life = new(0.35f, 0.7f), Sizes = new(0.5f, 1), Gravity = 900, Drag = 2 });

    static readonly Dictionary<Element, Effect>[] powers = [Rising(5, 0.8f), Rising(14, 1), Rising(30, 1.3f)];

    static Dictionary<Element, Effect> Rising(float rate, float size) => OfEach(new()
    {
        Rate = rate, Speed = new(60, 190), Directions = new(80, 100), Life = new(0.5f, 0.9f), Sizes = new(0.6f * size, 1.3f * size), Gravity = -160, Spread = 90, Spin = 60, Bearing = Bearing.Upright,
    });

    /// <summary>What rises around somebody who gathers strength.</summary>
    /// <param name="level">From 0 to 2.</param>
    public static Effect Power(Element element, int level) => powers[level].GetValueOrDefault(element, powers[level][Element.Rock]);

    /// <summary>An orb of this element that breaks.</summary>
    public static Effect Shatter(Element element) => shards.GetValueOrDefault(element, shards[Element.Rock]);

    static Dictionary<Element, Effect> OfEach(Effect looks) =>
        ((Element[])[Element.Fire, Element.Earth, Element.Water, Element.Light, Element.Dark, Element.Rock])
            .ToDictionary(element => element, element => looks with { Pictures = [$"{element.ToString().ToLowerInvariant()}particle"] });
}
