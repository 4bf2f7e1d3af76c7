using Engine;

namespace Brindlecove;

/// <summary>Turns its gem into an orb of a skill, and back, and counts the moves that it has left. The routines end when the gem has changed.</summary>
public sealed class PZMakeGemSpecial : Component
{
    /// <summary>From here on a count is never shown.</summary>
    const int Endless = 900;

    const float ChangeTime = 0.16f, TickSize = 0.7f, FlashTime = 0.5f;

    static readonly Color flash = Color.Hex(0xffe14d);

    readonly PZGem owner;
    readonly Sprite counterBG = new("countdownbadge") { Place = new(17, -17), Alpha = 0, Touchable = false };
    readonly Label bombTimerLabel = new("", Styles.White(20)) { Touchable = false };
    int shownTicks = -1;

    internal PZMakeGemSpecial(PZGem owner)
    {
        this.owner = owner;
        counterBG.Children.Add(bombTimerLabel);
        owner.gemSprite.Children.Add(counterBG);
    }

    Gem gem => owner.Gem;

    public Routine MakeBomb(int ticks) => Turn(GemType.BOMB, ticks);

    public Routine MakeHeadshot(int ticks) => Turn(GemType.HEADSHOT, ticks);

    public Routine MakePoison(int ticks) => Turn(GemType.POISON, ticks);

    public Routine MakeGlove(int ticks) => Turn(GemType.GLOVE, ticks);

    public Routine MakeSword(int ticks) => Turn(GemType.SWORD_ORB, ticks);

    public Routine MakeHellFire(int ticks) => Turn(GemType.HELLFIRE, ticks);

    public Routine MakeEnergize(int ticks) => Turn(GemType.ENERGIZE, ticks);

    public Routine MakeGraveOrb(int ticks) => Turn(GemType.GRAVE, ticks);

    public Routine MakeLifeSteal(int colorIndex)
    {
        gem.Color = colorIndex;
        return Turn(GemType.LIFE_STEAL, 999);
    }

    public Routine RunBecomeCake()
    {
        if (!owner.Manager.cakes.Contains(owner)) owner.Manager.cakes.Add(owner);
        return Turn(GemType.CAKE, 0);
    }

    public Routine RunRevertFromCake() => ReturnBombsToNormal();

    /// <summary>A bomb that has run out goes off; what it does to the player is the battle's business.</summary>
    public Routine BombDetonate()
    {
        return Run(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return 0.5f;
            owner.Manager.Effects.Explode(owner);
            yield return Wait.For(Change(() => owner.Manager.Puzzle.Return(gem)));
        }
    }

    public Routine ReturnBombsToNormal() => Run(Change(() => owner.Manager.Puzzle.Return(gem)));

    // The rules know of the change at once, so that no move comes between; it is seen when the gem is at its smallest.
    Routine Turn(GemType type, int ticks)
    {
        owner.Manager.Puzzle.Turn(gem, type, ticks);
        return Run(Change(null));
    }

    IEnumerator<Wait> Change(Action? at)
    {
        at?.Invoke();
        for (var time = 0f; time < ChangeTime; time += Time.Delta)
        {
            owner.Turned = 1 - time / ChangeTime;
            yield return Wait.Frame;
        }
        owner.Refresh();
        for (var time = 0f; time < ChangeTime; time += Time.Delta)
        {
            owner.Turned = Ease.OutBack(time / ChangeTime);
            yield return Wait.Frame;
        }
        owner.Turned = 1;
    }

    /// <summary>One move less: it shrinks, shows its new count, and grows again.</summary>
    public IEnumerator<Wait> BombTickAnimation()
    {
        for (var time = 0f; time < ChangeTime; time += Time.Delta)
        {
            owner.Turned = 1 + (TickSize - 1) * time / ChangeTime;
            yield return Wait.Frame;
        }
        BombLabelRefresh();
        for (var time = 0f; time < ChangeTime; time += Time.Delta)
        {
            owner.Turned = TickSize + (1 - TickSize) * Ease.OutBack(time / ChangeTime);
            yield return Wait.Frame;
        }
        owner.Turned = 1;
    }

    /// <summary>Shows the count, if the gem has one.</summary>
    public void BombLabelRefresh()
    {
        var isShown = gem is { Type: GemType.BOMB or GemType.HEADSHOT or GemType.GLOVE or GemType.SWORD_ORB or GemType.HELLFIRE or GemType.ENERGIZE, Ticks: < Endless, IsWaiting: false };
        counterBG.Alpha = isShown ? 1 : 0;
        if (!isShown || shownTicks == gem.Ticks) return;
        shownTicks = gem.Ticks;
        bombTimerLabel.Text = $"{Math.Max(shownTicks, 0)}";
    }

    internal void Raise(int depth) => counterBG.Depth = bombTimerLabel.Depth = depth;

    /// <summary>The last two moves flash, faster and faster.</summary>
    internal void Flash()
    {
        if (counterBG.Alpha == 0) return;
        var speed = shownTicks switch { 2 => 1, 1 => 2, <= 0 => 4, _ => 0 };
        var share = speed == 0 ? 0 : 0.5f - 0.5f * MathF.Cos((float)(Time.Now * speed * MathF.Tau / FlashTime / 2));
        bombTimerLabel.Color = Color.Mix(Color.White, flash, share);
        counterBG.Scale = 1 + 0.18f * share;
    }
}
