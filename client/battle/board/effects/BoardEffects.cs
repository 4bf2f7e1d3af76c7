using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>All that flies, bursts and burns over a board. Everything is made before the first move, and used again.</summary>
sealed class BoardEffects
{
    const float Cell = PZPuzzleManager.SPACE_SIZE;
    const float ShakeWidth = 3.5f, ShakeTime = 0.16f;
    const int Rockets = 40, Flames = 81, Shards = 5;

    static readonly Curve
        blow = Curve.Through((0, 0.3f), (0.25f, 1), (1, 1.15f)),

        /// <summary>What goes out like this shows early what has come into being below it.</summary>
        blink = Curve.Through((0, 0.3f), (0.25f, 1), (0.45f, 1), (1, 0)),

        dying = Curve.Through((0, 1), (0.45f, 1), (1, 0));

    public static readonly Effect
        Smoke = new("dust1") { Speed = new(10, 60), Life = new(0.25f, 0.5f), Sizes = new(0.2f, 0.5f), Gravity = -20, Drag = 3, Spin = 60, Spread = 8 },
        Cinders = new("fireparticle") { Speed = new(10, 50), Life = new(0.2f, 0.4f), Sizes = new(0.3f, 0.7f), Gravity = -60, Spread = 6 };

    static readonly Effect
        star = new("spark2") { Count = 1, Speed = default, Life = new(0.36f, 0.36f), Sizes = new(0.8f, 0.8f), Gravity = 0, Spin = 80, Bearing = Bearing.Upright, Growth = blink },
        rays = new("hit3") { Count = 1, Speed = default, Life = new(0.3f, 0.3f), Sizes = new(0.7f, 0.7f), Gravity = 0, Spin = 0, Growth = blow, Fading = dying },
        lockBits = Bits("lockbreak"), vineBits = Bits("vinebreak"), cloudBits = Bits("cloudbreak");

    public static IEnumerable<string> Pictures => shards.Concat(lights).SelectMany(effect => effect.Pictures).Concat(["rocketflight", "airglint", "molotovflame", "spark2", "hit3", "dust1"]);

    /// <summary>Shards of each colour, by its number.</summary>
    static readonly Effect[] shards = [.. Enumerable.Range(1, Gem.Colors).Select(element => Brindlecove.Effects.Shatter((Element)element))];

    /// <summary>The light of an orb that bursts.</summary>
    static readonly Effect[] lights = [.. Enumerable.Range(1, Gem.Colors).Select(element => new Effect($"{((Element)element).ToString().ToLowerInvariant()}pop")
    {
        Count = 1, Speed = default, Life = new(0.2f, 0.2f), Sizes = new(1.1f, 1.1f), Gravity = 0, Spin = 0, Growth = Curve.Through((0, 1), (1, 0.3f)), Fading = Curve.Through((0, 1), (0.3f, 0.8f), (1, 0)),
    })];

    static readonly Effect arrivals = new("airglint") { Count = 2, Speed = new(30, 160), Life = new(0.2f, 0.4f), Sizes = new(0.8f, 1.6f), Gravity = 0, Drag = 4, Spread = 22 };

    static readonly Art[] shardPictures = [.. shards.Select(shard => Art.Find(shard.Pictures[0]))];

    /// <summary>Of a fighter, above the ground on which it stands.</summary>
    static readonly Vector2 chest = new(0, 130);

    readonly Particles over = new(500);
    readonly Explosions explosions = new();
    readonly PZDamageNumber numbers = new();
    readonly PZMatchParticle sparks = new();
    readonly PZRocket[] rockets = [.. Enumerable.Range(0, Rockets).Select(_ => new PZRocket())];
    readonly PZMolotovPart[] flames = [.. Enumerable.Range(0, Flames).Select(_ => new PZMolotovPart())];
    readonly Node shaken;
    float shakes;

    /// <summary>What is cut off at the edge of the board, and what is not.</summary>
    public Node Inside { get; } = new("Pieces");
    public Node Over { get; } = new("Effects");

    public BoardEffects(Node shaken)
    {
        foreach (var rocket in rockets) Inside.Children.Add(rocket);
        foreach (var flame in flames) Over.Children.Add(flame);
        foreach (var visual in (Visual[])[explosions, over, sparks, numbers]) Over.Children.Add(visual);
        this.shaken = shaken;
        sparks.Arrived = place => over.Burst(arrivals, place);
    }

    public void Animate(float seconds)
    {
        foreach (var rocket in rockets) rocket.Animate(seconds, over);
        foreach (var flame in flames) flame.Animate(seconds, over);
        explosions.Animate(seconds);
        sparks.Animate(seconds);
        numbers.Animate(seconds);
        if (shakes <= 0) return;
        shakes -= seconds;
        shaken.Place = shakes <= 0 ? default : new(Chance.Range(-1f, 1f) * ShakeWidth, Chance.Range(-1f, 1f) * ShakeWidth);
    }

    public void Clear()
    {
        foreach (var rocket in rockets) rocket.Stop();
        foreach (var flame in flames) flame.Stop();
        over.Clear();
        explosions.Clear();
        sparks.Clear();
        numbers.Clear();
    }

    /// <summary>A gem is about to burst: what it is worth flies up, and a spark of it to the fighter.</summary>
    public void Break(PZGem gem)
    {
        numbers.Init(gem);
        if (gem.colorIndex is >= 0 and < Gem.Colors && PZCombatManager.instance is { IsRunning: true, combatActive: true, activePlayer: { } fighter })
            sparks.Fly(shardPictures[gem.colorIndex], gem.gemSprite.Place, fighter.Node, chest, 1.1f, 0.7f);
    }

    /// <summary>It bursts.</summary>
    public void Burst(int color, bool isCloud, Vector2 place)
    {
        if (isCloud) over.Burst(cloudBits, place);
        if (color is < 0 or >= Gem.Colors) return;
        over.Burst(lights[color], place);
        over.Burst(shards[color], place, Shards);
    }

    /// <summary>A lock, a vine or a layer of a cloud.</summary>
    public void Free(PZGem gem, GemType held) =>
        over.Burst(held switch { GemType.VINE => vineBits, GemType.CLOUD => cloudBits, _ => lockBits }, gem.gemSprite.Place);

    /// <summary>Something new has come into being.</summary>
    public void Flash(PZGem gem)
    {
        over.Burst(rays, gem.gemSprite.Place);
        over.Burst(star, gem.gemSprite.Place);
    }

    /// <summary>What a rocket has hit.</summary>
    public void Hit(PZGem gem) => explosions.Add(gem.gemSprite.Place, 1.15f);

    public void Explode(PZGem gem) => Explode(gem.boardX, gem.boardY, 1.6f);

    /// <param name="size">In cells.</param>
    public void Explode(int x, int y, float size)
    {
        explosions.Add(new Vector2(x, y) * Cell, size);
        over.Burst(Brindlecove.Effects.Sparks, new Vector2(x, y) * Cell, 8);
        shakes = ShakeTime;
    }

    /// <param name="ahead">Cells to the right or upper edge, and to the other one.</param>
    public void Fire(int x, int y, bool isHorizontal, int ahead, int behind)
    {
        var way = isHorizontal ? Vector2.UnitX : Vector2.UnitY;
        foreach (var side in (ReadOnlySpan<int>)[1, -1]) Array.Find(rockets, static rocket => !rocket.IsFlying)?.Fire(new Vector2(x, y) * Cell, way * side, side > 0 ? ahead : behind);
    }

    public void Burn(Gem molotov, Gem target, float delay, float seconds) =>
        Array.Find(flames, static flame => !flame.IsFlying)?.Fly(new Vector2(molotov.X, molotov.Y) * Cell, new Vector2(target.X, target.Y) * Cell, delay, seconds);

    /// <summary>A copy of a gem flies to a skill's meter.</summary>
    public void Fly(PZGem gem, Node meter)
    {
        if (gem.gemSprite.Art is { } picture) sparks.Fly(picture, gem.gemSprite.Place, meter, default, 0.9f, 0.35f);
    }

    static Effect Bits(string picture) => new(picture) { Count = 1, Speed = default, Life = new(0.38f, 0.38f), Sizes = new(0.85f, 0.85f), Gravity = 260, Spin = 25, Bearing = Bearing.Upright, Growth = blow, Fading = dying };
}
