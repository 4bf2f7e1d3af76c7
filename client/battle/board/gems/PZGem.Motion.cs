using System.Numerics;
using Engine;

namespace Brindlecove;

// How it moves. All of it is reckoned here, in each frame, so that a whole board can be in motion and nothing is made for it.
public sealed partial class PZGem
{
    const float Cell = PZPuzzleManager.SPACE_SIZE;

    /// <summary>How high it bounces after a short and after a long fall, and how much lower each time.</summary>
    const float SmallBounce = 4, LargeBounce = 9, BounceReductionFactor = 2.6f, EachBounceTime = 0.13f, MinBounceHeight = 1;

    /// <summary>How far it follows the finger before it is swapped, and how much larger it is in the hand.</summary>
    const float MostPull = 15, Lift = 0.12f;

    static readonly Color covered = Color.Hex(0x7d70a8);

    const float HintTime = 0.45f;
    const int Pulses = 4;

    enum Motion { None, Sliding, Falling, Bouncing, Popping, Melting, Pouring, Leaving }

    Motion motion;
    Vector2 from, pulled, melted;
    float age, length, lift, bounce, hint = -1, size = 1, turned = 1;
    const float WhiteTime = 0.04f, BurstTime = 0.085f, MeltTime = 0.12f, PourDelay = 0.25f, PourEach = 0.06f;

    int burstColor;
    bool isCloud, hasBurst, isRaised;
    float shade, shadeTime;
    Node? goal;
    bool isOver;

    /// <summary>Blocked gems are covered, and cannot be moved.</summary>
    internal bool IsBlocked { get; private set; }

    Vector2 Home => new(Gem.X * Cell, Gem.Y * Cell);

    internal void StandStill()
    {
        sprite.Silhouette = null;
        // Whoever held it when the last battle ended has not been heard letting go.
        (isPressed, isOver) = (false, false);
        Raise(false);
        Unblock(0);
        (motion, hint, lift, size, turned, pulled) = (Motion.None, -1, 0, 1, 1, default);
        Show(Home, Vector2.One);
    }

    /// <summary>To its cell, from where it is.</summary>
    internal void Slide(float seconds, float delay = 0)
    {
        (motion, from, age, length) = (Motion.Sliding, sprite.Place, -delay, seconds);
        currDrag = pulled = default;
    }

    internal void Fall()
    {
        LetGo();
        sprite.Silhouette = null;
        motion = Motion.Falling;
        Refresh();
    }

    /// <summary>Swells, turns white and bursts.</summary>
    internal void Pop()
    {
        (motion, from, age, hint, hasBurst) = (Motion.Popping, sprite.Place, 0, -1, false);
        (burstColor, isCloud) = (Gem.Color, Gem.Type == GemType.CLOUD);
    }

    /// <summary>Falls into its place from above the board, after the ones below it.</summary>
    internal void PourIn(float after)
    {
        if (Gem.IsWaiting || isHole) return;
        (motion, age) = (Motion.Pouring, -after - PourDelay - Gem.Y * PourEach - Chance.Range(0, PourEach));
        Show(Home + new Vector2(0, Manager.boardHeight * Cell), Vector2.One);
    }

    /// <summary>Slips into the one that all gems of its match become.</summary>
    internal void MeltInto(PZGem special) => (motion, from, melted, age, hint) = (Motion.Melting, sprite.Place, special.Home, 0, -1);

    /// <summary>Grows out of nothing, as something else.</summary>
    internal void PopIn()
    {
        Refresh();
        size = 0.3f;
    }

    /// <summary>A cake on its way into the enemy.</summary>
    internal void FlyOff(Node? eater, float seconds) => (motion, from, age, length, goal) = (Motion.Leaving, sprite.Place, 0, seconds, eater);

    internal void GrowVine(bool isDown)
    {
        Refresh();
        sprite.Grow(isDown);
    }

    /// <summary>Covers it, so that it cannot be moved.</summary>
    internal void Block(float seconds) => (IsBlocked, shadeTime) = (true, seconds);

    internal void Unblock(float seconds) => (IsBlocked, shadeTime) = (false, seconds);

    /// <summary>Its size while it turns into something else: 0 when nobody sees it.</summary>
    internal float Turned { get => turned; set => turned = value; }

    internal void HintAnimation() => hint = 0;

    internal void CancelHintAnimation() => hint = -1;

    internal void Animate(Puzzle puzzle, float seconds)
    {
        age += seconds;
        var wanted = (isPressed && !isSpent || isOver) && IsFree ? Lift : 0;
        lift += (wanted - lift) * Math.Min(1, seconds * 22);
        size += (1 - size) * Math.Min(1, seconds * 13);
        if (isRaised && !isPressed && motion == Motion.None) Raise(false);
        ShowShade(seconds);
        sprite.Animate(seconds);
        specialGemChanger.Flash();
        switch (motion)
        {
            case Motion.Sliding: ShowSliding(); break;
            case Motion.Falling: ShowFalling(puzzle); break;
            case Motion.Bouncing: ShowBouncing(); break;
            case Motion.Popping: ShowPopping(); break;
            case Motion.Melting: ShowMelting(); break;
            case Motion.Pouring: ShowPouring(); break;
            case Motion.Leaving: ShowLeaving(); break;
            default: if (!Gem.IsWaiting) ShowResting(seconds); break;
        }
    }

    /// <summary>What is in the hand lies over its neighbours.</summary>
    void Raise(bool up)
    {
        if (isRaised == up) return;
        isRaised = up;
        sprite.Raise(up ? 1 : 0);
        specialGemChanger.Raise(up ? 1 : 0);
    }

    void ShowSliding()
    {
        var share = Math.Clamp(age / length, 0, 1);
        if (share >= 1) motion = Motion.None;
        Show(Vector2.Lerp(from, Home, Ease.InOutSine(share)), Vector2.One);
    }

    void ShowFalling(Puzzle puzzle)
    {
        var (fall, time) = (Gem.Fall, puzzle.FallTime);
        if (puzzle.Stage == PuzzleStage.Falling && !fall.IsOver(time))
        {
            var speed = fall.HasBegun(time) ? 0.05f : 0;
            ShowComing(fall.At(time) * Cell, new(1 - speed, 1 + speed));
            return;
        }
        (motion, age, sprite.Alpha) = (Motion.Bouncing, 0, 1);
        bounce = fall.DoDiagonal || Gem.IsDropable ? 0 : fall.Height >= 3 ? LargeBounce : SmallBounce;
        ShowBouncing();
    }

    // Each time it is lower and shorter, and where it touches the ground it is flat for a moment.
    void ShowBouncing()
    {
        var (time, height, duration) = (age, bounce, EachBounceTime);
        while (height > MinBounceHeight && time > duration) (time, height, duration) = (time - duration, height / BounceReductionFactor, duration * 0.8f);
        var flat = 0.13f * MathF.Exp(-age * 14) * MathF.Cos(age * 28);
        var jump = height > MinBounceHeight ? 4 * height * time / duration * (1 - time / duration) : 0;
        if (height <= MinBounceHeight && age > 0.3f) motion = Motion.None;
        Show(Home + new Vector2(0, jump - flat * Cell / 2), new(1 + flat * 0.8f, 1 - flat));
    }

    void ShowPopping()
    {
        Show(from, new(1 + 0.24f * Math.Min(age / BurstTime, 1)));
        if (age > WhiteTime && !hasBurst) sprite.Silhouette = Color.White;
        if (age < BurstTime || hasBurst) return;
        hasBurst = true;
        motion = Motion.None;
        sprite.Alpha = 0;
        sprite.Silhouette = null;
        Manager.Effects.Burst(burstColor, isCloud, from);
    }

    void ShowMelting()
    {
        var share = Math.Min(age / MeltTime, 1);
        Show(Vector2.Lerp(from, melted, Ease.InQuad(share)), new(1 - 0.4f * share));
        if (share < 1) return;
        motion = Motion.None;
        sprite.Alpha = 0;
    }

    void ShowPouring()
    {
        var left = Manager.boardHeight - PZGemAnimationUtil.WayOfFall(Math.Max(age, 0));
        if (left > 0)
        {
            ShowComing(Home + new Vector2(0, left * Cell), Vector2.One);
            return;
        }
        (motion, age, bounce, sprite.Alpha) = (Motion.Bouncing, 0, LargeBounce, 1);
        ShowBouncing();
    }

    void ShowLeaving()
    {
        var share = Ease.InQuad(Math.Min(age / length, 1));
        var to = goal is { IsDestroyed: false } eater ? sprite.Node.Parent!.ToLocal(eater.WorldPosition) : new(from.X, -3 * Cell, 0);
        Show(Vector2.Lerp(from, new(to.X, to.Y), share), new(1 + 0.4f * MathF.Sin(share * MathF.PI)));
    }

    void ShowShade(float seconds)
    {
        var wanted = IsBlocked ? 1 : 0;
        if (shade == wanted) return;
        shade = shadeTime <= 0 ? wanted : Math.Clamp(shade + (IsBlocked ? seconds : -seconds) / shadeTime, 0, 1);
        sprite.Color = Color.Mix(Color.White, covered, shade).WithAlpha(sprite.Alpha);
    }

    void ShowResting(float seconds)
    {
        var hop = 0f;
        if (hint >= 0)
        {
            hint += seconds;
            hop = MathF.Abs(MathF.Sin(hint * MathF.PI / HintTime));
            if (hint >= Pulses * HintTime) hint = -1;
        }
        pulled += (MostPull * Pull - pulled) * Math.Min(1, seconds * 30);
        if (pulled.LengthSquared() < 0.01f) pulled = default;
        Show(Home + pulled + new Vector2(0, lift * 20 + hop * 7), new(1 + 0.16f * hop));
    }

    // Its way from above.
    void ShowComing(Vector2 place, Vector2 scale)
    {
        sprite.Alpha = Manager.Seen(place);
        Show(place, scale);
    }

    void Show(Vector2 place, Vector2 scale)
    {
        sprite.Place = place;
        scale *= size * turned * (1 + lift);
        sprite.Node.Scale = new(scale, 1);
    }
}
