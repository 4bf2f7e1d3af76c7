/*
 * Shows one won Zindle: a ball drops, shakes and bursts, the creature jumps out, and a plate with
 * its name and skills follows. InitWithMonster fills a pooled instance and hides it, and Fit lays
 * it out for the screen. Then either AnimateMonster plays Steps or ShowAtOnce goes straight to the
 * end. The routine in showing is stopped before another state is set, so that old steps cannot
 * change it afterwards.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A Zindle that was won, or a piece of one. It comes out of its ball, and then tells what it can do.</summary>
public sealed class TQGachaRevealedMobster : Widget
{
    /// <summary>
    /// Seconds: Opens counts from the start, TellsAfter from the opening, ShakesAfter from the
    /// plate. Ball is the size of the ball.
    /// </summary>
    const float Opens = 1.3f, TellsAfter = 1, ShakesAfter = 0.3f, Ball = 170;

    /// <summary>On narrower screens the largest ones would reach under their plate.</summary>
    const float Broad = 980;

    /// <summary>
    /// An element that is not listed here gets a plain white name.
    /// </summary>
    static readonly Dictionary<Element, (uint Top, uint Foot)> gradients = new()
    {
        [Element.Fire] = (0xff8f00, 0xff4000), [Element.Earth] = (0xd7f828, 0x63e40b), [Element.Water] = (0x00edff, 0x00b9ff), [Element.Light] = (0xffe700, 0xffb300), [Element.Dark] = (0xe600ff, 0x9600ff),
    };

    public static readonly TQPrefab Template = new(static () => new TQGachaRevealedMobster().Node);

    readonly Creature picture = new(440, 400) { Place = new(0, 20) };
    readonly Sprite top = new(), bottom = new(), tag = new() { Height = 52 };
    readonly Widget ball = new() { Active = false }, stage = new();
    readonly Sprite plate = new("itemsquare") { Size = new(390, 360) };
    readonly ZindleSheet sheet;
    readonly TQSetSkillInformation skillInfo = new() { Place = new(0, 40) };
    readonly Particles sparks = new(120);
    readonly TQShakeObject monsterShakeTween = new() { shakeAmount = 7, shakeTime = 0.35f };

    Routine? showing;

    public TQGachaRevealedMobster()
    {
        foreach (var half in (Sprite[])[bottom, top]) ball.Children.Add(half);
        stage.Components.Add(monsterShakeTween);
        foreach (var part in (Widget[])[picture, ball]) stage.Children.Add(part);
        stage.Children.Add(sparks);
        plate.Children.Add(sheet = new(skillInfo) { Top = 20 });
        plate.Children.Add(skillInfo);
        plate.Children.Add(tag);
        (tag.Left, tag.Top) = (14, -32);
        Children.Add(stage);
        Children.Add(plate);
    }

    public FullUserMonsterProto? monsterProtoFull { get; private set; }

    public MonsterProto? monster { get; private set; }

    /// <summary>
    /// TQGachaReveal.OnTap waits for this, so a tap cannot close the popup during the 2.6 seconds
    /// of Steps.
    /// </summary>
    public bool isAnimating => showing is { Done: false };

    /// <summary>One of its skills is explained.</summary>
    public bool IsExplaining => skillInfo.IsOpen;

    public void InitWithMonster(FullUserMonsterProto zindle)
    {
        showing?.Stop();
        monsterProtoFull = zindle;
        if ((monster = TQDataManager.instance.Get<MonsterProto>(zindle.MonsterId)) is not { } kind) return;
        picture.Show(kind);
        (top.SpriteName, bottom.SpriteName) = ($"{TQGachaItem.BallOf(kind.Quality)}top", $"{TQGachaItem.BallOf(kind.Quality)}bottom");
        top.Size = bottom.Size = new(Ball, Ball);
        tag.SpriteName = $"battle{kind.Quality}tag".ToLowerInvariant();
        sheet.NameStyle = gradients.TryGetValue(kind.MonsterElement, out var colors) ? Styles.Word(34, Color.Hex(colors.Top), Color.Hex(colors.Foot)) : Styles.White(34);
        sheet.Show(kind, kind.DisplayName + (zindle.IsComplete ? "" : " Piece"));
        // Nothing is to be seen until AnimateMonster or ShowAtOnce is called.
        Show(isSeen: false);
    }

    /// <summary>Places picture and plate on a screen of this size.</summary>
    public void Fit(Vector2 screen)
    {
        Size = screen;
        var isHigh = screen.Y > screen.X * 0.95f;
        stage.Node.Place = isHigh ? new(0, 150) : new(-0.235f * screen.X, 0);
        // Beside the plate the stage shrinks below a width of 980: at 784 it is 0.8.
        stage.Scale = isHigh ? 1 : Math.Min(1, screen.X / Broad);
        // The plate, 390 wide, takes at most 47% of the width beside the picture and 94% below it.
        // A high screen of 400 gives 376 / 390 = 0.96.
        plate.Scale = Math.Min(1, screen.X * 0.47f / 390 * (isHigh ? 2 : 1));
        // 180 is half the plate's height, so at full size its lower edge is 74 above the screen's,
        // just clear of the browse bar, which ends at 8 + 64 = 72.
        plate.Node.Place = isHigh ? new(0, -screen.Y / 2 + 74 + 180) : new(screen.X * 0.22f, 0);
    }

    /// <summary>All of it at once, for one that was passed over.</summary>
    public void ShowAtOnce()
    {
        showing?.Stop();
        Show(isSeen: true);
    }

    public Routine AnimateMonster()
    {
        showing?.Stop();
        return showing = Run(Steps());
    }

    IEnumerator<Wait> Steps()
    {
        Show(isSeen: false);
        (ball.Active, ball.Alpha) = (true, 1);
        // Open left the halves apart and turned, and a pooled mobster may play this again.
        top.Node.Place = bottom.Node.Place = default;
        top.Node.Angles = bottom.Node.Angles = default;
        ball.Node.Place = new(0, 420);
        ball.Node.Angles = default;
        yield return ball.Node.MoveTo(new Vector2(0, -60), 0.55f).With(Ease.OutBounce);
        // Somebody wants out.
        for (var knock = 1; knock <= 4; knock++) yield return ball.Node.TurnTo(knock % 2 == 0 ? -5 * knock : 5 * knock, 0.1f);
        // The fall of 0.55 and four knocks of 0.1 have used 0.95 of Opens; 0.35 is left.
        yield return Opens - 0.95f;
        Open();
        yield return TellsAfter;
        plate.Active = true;
        plate.Alpha = 0;
        plate.Node.FadeTo(1, 0.2f);
        // Fit has chosen this scale for the screen, so the plate grows from 0.7 of it back to it
        // and not to 1.
        var size = plate.Scale;
        plate.Scale = size * 0.7f;
        plate.Node.ScaleTo(size, 0.3f).With(Ease.OutBack);
        yield return ShakesAfter;
        monsterShakeTween.Shake();
    }

    void Open()
    {
        top.Node.MoveTo(new Vector2(-60, 330), 0.5f).With(Ease.OutQuad);
        top.Node.TurnTo(150, 0.5f);
        bottom.Node.MoveTo(new Vector2(40, -300), 0.5f).With(Ease.InQuad);
        // The ball goes only after its fade, while the picture already grows in front of the
        // sparks' burst.
        ball.Node.FadeTo(0, 0.45f).With(Ease.InQuad).Then(() => ball.Active = false);
        picture.Active = true;
        picture.Scale = 0.2f;
        picture.Node.ScaleTo(1, 0.45f).With(Ease.OutBack);
        if (picture.Figure.Animator.Controller is not null) picture.Figure.Animator.Play("JoyNearLeft");
        sparks.Burst(Effects.Sparks with { Count = 40, Speed = new(300, 1100) }, new Vector2(0, -40));
        // Without data the comparison with null is false, which gives the smaller burst of 30.
        sparks.Burst(Effects.Confetti, new Vector2(0, 0), monster?.Quality >= Quality.Ultra ? 60 : 30);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.ComboFireWorks);
    }

    /// <summary>
    /// Sets both end states, hidden and shown. Scale and alpha are put back as well, since Open
    /// starts the picture at 0.2 and Steps the plate at 0.
    /// </summary>
    void Show(bool isSeen)
    {
        ball.Active = false;
        (picture.Active, plate.Active) = (isSeen, isSeen);
        (picture.Scale, plate.Alpha) = (1, 1);
    }
}
