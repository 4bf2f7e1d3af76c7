using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>All that flies, bursts and burns over a board. Everything is made before the first move, and used again.</summary>
sealed class BoardEffects
{
    const float Cell = PZPuzzleManager.SPACE_SIZE;
    const float ShakeWidth = 3.5f, ShakeTime = 0.16f;
    const int Rockets = 24, Flames = 40;

    static readonly Curve blow = Curve.Through((0, 0.3f), (0.25f, 1), (1, 1.15f)), dying = Curve.Through((0, 1), (0.45f, 1), (1, 0));

    public static readonly Effect
        Smoke = new("dust1") { Speed = new(10, 60), Life = new(0.25f, 0.5f), Sizes = new(0.2f, 0.5f), Gravity = -20, Drag = 3, Spin = 60, Spread = 8 },
        Cinders = new("fireparticle") { Speed = new(10, 50), Life = new(0.2f, 0.4f), Sizes = new(0.3f, 0.7f), Gravity = -60, Spread = 6 };

    static readonly Effect
        blast = new("explosion1") { Count = 1, Speed = default, Life = new(0.34f, 0.34f), Sizes = new(1.15f, 1.15f), Gravity = 0, Spin = 30, Growth = blow, Fading = dying },
        pop = new("spark1") { Count = 1, Speed = default, Life = new(0.2f, 0.2f), Sizes = new(0.62f, 0.78f), Gravity = 0, Spin = 60, Growth = blow, Fading = dying },
        flash = new("flash1") { Count = 1, Speed = default, Life = new(0.3f, 0.3f), Sizes = new(1, 1), Gravity = 0, Spin = 90, Growth = blow, Fading = dying },
        lockBits = Bits("lockbreak"), vineBits = Bits("vinebreak"), cloudBits = Bits("cloudbreak");

    /// <summary>Shards of each colour, by its number.</summary>
    static readonly Effect[] shards = [.. Enumerable.Range(1, Gem.Colors).Select(element => Brindlecove.Effects.Shatter((Element)element))];

    static readonly Art[] shardPictures = [.. shards.Select(shard => Art.Find(shard.Pictures[0]))];

    readonly Particles over = new(500);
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
        foreach (var visual in (Visual[])[over, sparks, numbers]) Over.Children.Add(visual);
        this.shaken = shaken;
    }

    public void Animate(float seconds)
    {
        foreach (var rocket in rockets) rocket.Animate(seconds, over);
        foreach (var flame in flames) flame.Animate(seconds, over);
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
        sparks.Clear();
        numbers.Clear();
    }

    public void Break(PZGem gem)
    {
        var place = gem.gemSprite.Place;
        if (gem.gemType == GemType.CLOUD)
        {
            over.Burst(cloudBits, place);
            return;
        }
        over.Burst(pop, place);
        if (gem.colorIndex is < 0 or >= Gem.Colors) return;
        var shard = shards[gem.colorIndex];
        over.Burst(shard, place);
        numbers.Init(gem);
        if (PZCombatManager.instance is { combatActive: true, activePlayer: { } fighter }) sparks.Fly(shardPictures[gem.colorIndex], place, fighter.Node, 1.1f, 0.7f);
    }

    /// <summary>A lock, a vine or a layer of a cloud.</summary>
    public void Free(PZGem gem, GemType held) =>
        over.Burst(held switch { GemType.VINE => vineBits, GemType.CLOUD => cloudBits, _ => lockBits }, gem.gemSprite.Place);

    public void Flash(PZGem gem) => over.Burst(flash, gem.gemSprite.Place);

    public void Explode(PZGem gem) => Explode(gem.boardX, gem.boardY);

    public void Explode(int x, int y)
    {
        over.Burst(blast, new Vector2(x, y) * Cell);
        over.Burst(Brindlecove.Effects.Sparks, new Vector2(x, y) * Cell, 8);
        shakes = ShakeTime;
    }

    public void Fire(int x, int y, bool isHorizontal)
    {
        var way = isHorizontal ? Vector2.UnitX : Vector2.UnitY;
        foreach (var side in (ReadOnlySpan<int>)[1, -1]) Array.Find(rockets, static rocket => !rocket.IsFlying)?.Fire(new Vector2(x, y) * Cell, way * side, 12);
    }

    public void Burn(Gem molotov, Gem target, float delay, float seconds) =>
        Array.Find(flames, static flame => !flame.IsFlying)?.Fly(new Vector2(molotov.X, molotov.Y) * Cell, new Vector2(target.X, target.Y) * Cell, delay, seconds);

    /// <summary>A copy of a gem flies to a skill's meter.</summary>
    public void Fly(PZGem gem, Node meter)
    {
        if (gem.gemSprite.Art is { } picture) sparks.Fly(picture, gem.gemSprite.Place, meter, 0.9f, 0.35f);
    }

    static Effect Bits(string picture) => new(picture) { Count = 1, Speed = default, Life = new(0.38f, 0.38f), Sizes = new(0.85f, 0.85f), Gravity = 260, Spin = 25, Bearing = Bearing.Upright, Growth = blow, Fading = dying };
}
