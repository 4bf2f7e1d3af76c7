/*
 * Shows how far one side's skill is charged, and lets the player read about that skill. Init sets
 * the skill up and slides the meter in; after it SetPoints takes each new count, and LockIndicator
 * holds the meter full while the skill runs, then frees it. These only set the goal in currFill,
 * and Update moves the drawn icon towards it frame by frame. While addToIndicator is false, both
 * SetPoints and Update do nothing, so the lock must be lifted before points count again. FadeOut
 * and ShutOff take the meter away, slowly or at once.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// One side's skill meter: its icon fills up with each gem of the Zindle's element, glows while the skill can act or runs, and explains the skill
/// when it is tapped. The battle counts the points. 70 x 70, its place is where it stands while it is in use.
/// </summary>
public sealed class PZSkillIndicator : Widget, IUpdate
{
    const float Wide = 70, IconSize = 50, SlideTime = 0.35f;

    /// <summary>How fast the icon fills, in whole icons a second.</summary>
    const float fillSpeed = 1;

    readonly Sprite glow, bwIcon, fillIcon, skillCounterBG;
    readonly Label currentElementCount;
    readonly SkillDescription counterSprite;
    readonly Widget meter;

    Element monsterElement;
    SkillProto? currentSkill;
    Routine? pulse;
    /// <summary>
    /// The share the icon is heading for, from 0 to 1; fillIcon.Fill is what is drawn now and lags
    /// behind it.
    /// </summary>
    float currFill;
    /// <summary>
    /// Whether the explanation was open when the finger went down, kept for the click that follows.
    /// </summary>
    bool wasOpen;

    public PZSkillIndicator()
    {
        Size = new(Wide, Wide);
        glow = new Sprite("skillmeterglow") { Size = new(108, 108), Alpha = 0, Components = { new TweenRotation { To = new(0, 0, 360), Duration = 16, Repeat = Repeat.Loop, Enabled = true } } };
        bwIcon = new Sprite { Size = new(IconSize, IconSize), Alpha = 0.4f };
        fillIcon = new Sprite { Size = new(IconSize, IconSize), Mode = SpriteMode.Filled, FillFrom = Side.Bottom };
        currentElementCount = new Label("", Styles.White(15)) { Place = new(0, 1), Width = 72 };
        skillCounterBG = new Sprite { Place = new(0, -34), Size = new(80, 24), Children = { currentElementCount } };
        meter = new Widget
        {
            Size = Size, Name = "Meter", Components = { new Listener { Press = OnPress, Click = OnClick } },
            Children =
            {
                glow, new Sprite("skillmeterback") { Size = new(66, 66) }, bwIcon, fillIcon, new Sprite("skillmeterring") { Size = Size }, skillCounterBG,
            },
        };
        Children.Add(meter);
        // The explanation stands beside the meter and not in it, so it neither slides nor swells
        // along with it.
        Children.Add(counterSprite = new SkillDescription());
        Alpha = 0;
    }

    /// <summary>It is the enemy's.</summary>
    public bool enemy { get; init; }

    public int maxPoints { get; private set; }

    /// <summary>The skill can act.</summary>
    public bool ready { get; private set; }

    /// <summary>It takes points; not while its skill runs.</summary>
    public bool addToIndicator { get; private set; }

    /// <summary>Whether its side has a skill at all.</summary>
    public bool isIndicatorActive => maxPoints > 0;

    /// <summary>The player is reading what the skill does.</summary>
    public bool IsDescribed => counterSprite.Node.Active;

    bool IsPassive => currentSkill?.ActivationType == SkillActivationType.Passive;

    protected override void Listen() => Hear(ref TQActionManager.Controls.OnAnyTap[0], HideSkillDescription);

    /// <summary>
    /// A missing skill or one with an id below 1 counts as none: the meter empties its text and
    /// leaves. The lock is lifted first, for SetPoints would otherwise return without clearing the
    /// old count.
    /// </summary>
    public void Init(SkillProto? skill, Element userElement, SKillOwnerType owner)
    {
        StopPulse();
        counterSprite.HideAtOnce();
        addToIndicator = true;
        currentSkill = skill is { SkillId: > 0 } ? skill : null;
        maxPoints = currentSkill?.OrbCost ?? 0;
        monsterElement = userElement;
        if (currentSkill is null)
        {
            SetPoints(0);
            FadeOut();
            return;
        }
        bwIcon.SpriteName = fillIcon.SpriteName = $"{TQUtil.StripExtensions(currentSkill.ImgNamePrefix)}icon";
        skillCounterBG.SpriteName = $"{Prefix}skillcounterbarcap";
        counterSprite.Show(currentSkill, Prefix, owner == SKillOwnerType.PLAYER, toTheRight: !enemy);
        // Emptied at once, or Update would let the last skill's filling drain away in view.
        fillIcon.Fill = 0;
        SetPoints(0);
        Node.FadeTo(1, SlideTime);
        meter.Place = Hidden;
        meter.Node.MoveTo(Vector2.Zero, SlideTime).With(Ease.OutBack);
    }

    /// <summary>
    /// Points outside 0 to maxPoints are clamped. With 3 of 12 on a fire Zindle the goal becomes
    /// 0.25 and the text "(F) 3/12"; only a rise makes the meter bounce. A passive skill fills too,
    /// but is not made ready here.
    /// </summary>
    public void SetPoints(int currPoints)
    {
        if (!addToIndicator) return;
        currPoints = Math.Clamp(currPoints, 0, maxPoints);
        var fill = maxPoints > 0 ? currPoints / (float)maxPoints : 1;
        if (fill > currFill && maxPoints > 0) Bounce();
        currFill = fill;
        SetReady(maxPoints > 0 && currPoints == maxPoints && !IsPassive);
        currentElementCount.Text = maxPoints == 0 ? "" : Count($" {currPoints}/{maxPoints}");
    }

    /// <param name="amount">1 while the skill runs, 0 when it may fill again.</param>
    public void LockIndicator(float amount)
    {
        // Anything further than 0.001 from 1 unlocks, so 0.5 acts as 0 does.
        addToIndicator = MathF.Abs(amount - 1) > 0.001f;
        // Locking fills the icon here because Update rests during the lock. Unlocking sets only
        // the goal, so the icon drains over about a second.
        if (!addToIndicator) fillIcon.Fill = currFill = 1;
        else currFill = 0;
        SetReady(!addToIndicator);
        if (currentSkill is null || !Node.IsLive) return;
        StopPulse();
        pulse = Run(Pulse(Count(addToIndicator ? $" 0/{maxPoints}" : "  (DONE)")));
    }

    public void FadeOut()
    {
        counterSprite.HideAtOnce();
        Node.FadeTo(0, SlideTime);
        meter.Node.MoveTo(Hidden, SlideTime);
    }

    /// <summary>Out of sight at once.</summary>
    public void ShutOff()
    {
        Node.FadeTo(0, 0);
        meter.Place = Hidden;
    }

    /// <summary>
    /// The step is cut to what is left, so the icon never overshoots. A rise from 0 to 0.25 takes a
    /// quarter of a second.
    /// </summary>
    void IUpdate.Update()
    {
        if (!addToIndicator || fillIcon.Fill == currFill) return;
        var step = fillSpeed * Time.Delta;
        fillIcon.Fill += Math.Clamp(currFill - fillIcon.Fill, -step, step);
    }

    Vector2 Hidden => new(enemy ? Wide : -Wide, 0);

    string Prefix => monsterElement switch
    {
        Element.Fire => "fire",
        Element.Earth => "earth",
        Element.Water => "water",
        Element.Light => "light",
        Element.Dark => "night",
        _ => "inactive",
    };

    string Count(string count) => IsPassive ? "PASSIVE" : $"({monsterElement.ToString()[0]}){count}";

    void Bounce()
    {
        meter.Node.Scale = new(1.12f, 1.12f, 1);
        meter.Node.ScaleTo(1, 0.2f).With(Ease.OutBack);
    }

    /// <summary>
    /// Leaves early when nothing changes, so repeated counts do not start the glow's fade anew.
    /// </summary>
    void SetReady(bool isReady)
    {
        if (ready == isReady) return;
        ready = isReady;
        glow.Node.FadeTo(isReady ? 1 : 0, 0.25f);
    }

    /// <summary>
    /// Noted on the press, since the tap itself closes the explanation. Without it, a click on the
    /// meter of an open one would open it again.
    /// </summary>
    void OnPress(bool isDown) => wasOpen = isDown ? counterSprite.IsOpen : wasOpen;

    // Every tap closes the explanation, one on the meter too.
    void OnClick()
    {
        if (currentSkill is not null && !wasOpen) counterSprite.Open();
    }

    void HideSkillDescription(TCKTouchData touch) => counterSprite.Close();

    /// <summary>
    /// The text changes when the meter is largest, between swelling and shrinking.
    /// </summary>
    IEnumerator<Wait> Pulse(string text)
    {
        yield return meter.Node.ScaleTo(1.25f, 0.12f).With(Ease.OutQuad);
        currentElementCount.Text = text;
        yield return meter.Node.ScaleTo(1, 0.2f).With(Ease.OutBack);
    }

    /// <summary>
    /// A pulse stopped halfway leaves the meter too large, so its scale is set back at once.
    /// </summary>
    void StopPulse()
    {
        pulse?.Stop();
        meter.Node.ScaleTo(1, 0);
    }
}
