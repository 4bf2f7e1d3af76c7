/*
 * Builds the claw machine out of sprites and plays its movements as routines. Machine picks the
 * pictures; after that a go is Begin, Dive, Catch and Rest, in this order. Each of them hands a
 * new routine to Start, which stops the one before, so the endless loops in the routines end only
 * there. The lamps have a routine of their own, which follows IsBusy. Enabling the widget puts it
 * at rest.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// The machine itself. Its claw dawdles until somebody pays. Then it hurries about over the balls, and when the wheel has chosen it
/// dives for that very one. Its place is the ground that it stands on.
/// </summary>
public sealed class ClawMachine : Widget
{
    /// <summary>
    /// Heights of the arm above the ground, then how far it goes to either side. From 282 down to
    /// 238 a dive is only 44 deep.
    /// </summary>
    const float Hangs = 282, Reaches = 238, Travels = 84, BallSize = 50;

    static readonly (float X, float Y, float Angle)[] heap =
    [
        (-96, 202, 10), (-58, 208, -35), (-16, 204, -29), (26, 209, 24), (66, 203, -7), (100, 207, -37),
        (-80, 180, -20), (-40, 184, -40), (2, 180, -34), (44, 185, 32), (84, 180, -37), (-108, 172, 39), (112, 172, -20),
    ];

    static readonly string[] basicBalls = ["common", "rare", "common", "common"], ultimateBalls = ["rare", "super", "ultra", "epic"];

    readonly Sprite back = new() { Place = new(0, 260) }, front = new() { Place = new(0, 267) };
    readonly Sprite claw = new("grabclawopen") { Place = new(0, 85) }, prize = new() { Size = new(BallSize, BallSize), Place = new(0, -34), Active = false };
    /// <summary>
    /// The pivot lies 6 of 70 above the lower end, so the lever tips over at its foot instead of
    /// spinning about its middle.
    /// </summary>
    readonly Sprite lever = new("grablever") { Place = new(-96, 162), Pivot = new(0.5f, 6 / 70f) };
    readonly Widget arm = new() { Name = "Claw", Place = new(0, Hangs) };
    readonly List<Sprite> balls = [];
    readonly List<ColorBox> lamps = [];
    readonly Particles sparks = new(80);
    readonly TQShakeObject shake = new() { shakeAmount = 3, shakeTime = 0.3f };

    /// <summary>
    /// The routines for the movement and for the lamps; at most one of each is kept running.
    /// </summary>
    Routine? moving, lit;

    /// <summary>
    /// All places are counted from the ground, since the pivot lies 16 above the lower edge. The
    /// order of the children is their depth: back, inside, front.
    /// </summary>
    public ClawMachine()
    {
        (Name, Size, Pivot) = ("ClawMachine", new(360, 566), new(0.5f, 16 / 566f));
        arm.Children.Add(prize);
        arm.Children.Add(claw);
        var inside = new Panel { Place = new(0, 260), Size = new(248, 200), Clips = true };
        // What is inside counts from the ground, too.
        var room = new Widget { Place = new(0, -260) };
        foreach (var (x, y, angle) in heap)
        {
            var ball = new Sprite { Size = new(BallSize, BallSize), Place = new(x, y) };
            ball.Node.Angles = new(0, 0, angle);
            balls.Add(ball);
        }
        room.Children.Add(arm);
        // The balls come after the arm and so are painted over it, which lets the claw sink in
        // behind them.
        foreach (var ball in balls) room.Children.Add(ball);
        inside.Children.Add(room);
        var all = new Widget { Components = { shake }, Children = { back, inside, front, lever } };
        foreach (var side in (float[])[-1, 1])
            for (var i = 0; i < 4; i++)
            {
                var lamp = new ColorBox(Color.White) { Size = new(16, 16), Radius = 8, Place = new(134 * side, 328 - 40 * i), Alpha = 0 };
                // The left side fills places 0 to 3 from the top down, and the right side 4 to 7.
                // Blink counts on this order.
                lamps.Add(lamp);
                all.Children.Add(lamp);
            }
        all.Children.Add(sparks);
        Children.Add(all);
    }

    /// <summary>The picture's name, such as "grabbasic".</summary>
    public string Machine
    {
        set
        {
            (back.SpriteName, front.SpriteName) = ($"{value}back", $"{value}front");
            var kinds = value == "grabbasic" ? basicBalls : ultimateBalls;
            // Steps of 7 through 4 kinds take them in the order 0, 3, 2, 1, so neighbours are
            // mixed but the heap looks the same each time. In the basic machine the balls 3, 7 and
            // 11 are rare.
            for (var i = 0; i < balls.Count; i++) balls[i].SpriteName = $"gacha{kinds[i * 7 % kinds.Length]}ball";
        }
    }

    /// <summary>Somebody has paid: the lever goes down and the claw begins to look for something.</summary>
    public void Begin()
    {
        lever.Node.TurnTo(-34, 0.12f).With(Ease.OutQuad).Then(() => lever.Node.TurnTo(0, 0.5f).With(Ease.OutBack));
        Start(Search());
    }

    /// <summary>Dives into the balls, and waits there with open jaws.</summary>
    public void Dive() => Start(Dip());

    /// <summary>Comes up with this.</summary>
    public void Catch(string picture)
    {
        prize.SpriteName = picture;
        Start(Lift());
    }

    /// <summary>Dawdles again.</summary>
    public void Rest()
    {
        // Only here is the prize hidden, so Rest has to come between a catch and the next go.
        prize.Active = false;
        Start(Dawdle());
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Rest();
    }

    /// <summary>
    /// The movement starts before the lamps because its first step sets IsBusy. Blink ends for good
    /// when it finds that false, so it must not read what the last movement left behind.
    /// </summary>
    void Start(IEnumerator<Wait> steps)
    {
        moving?.Stop();
        lit?.Stop();
        moving = Run(steps);
        lit = Run(Blink());
    }

    bool IsBusy { get; set; }

    IEnumerator<Wait> Dawdle()
    {
        IsBusy = false;
        claw.SpriteName = "grabclawopen";
        // The last movement may have been stopped anywhere, so the arm first returns to the middle
        // at its full height.
        yield return arm.Node.MoveTo(new Vector2(0, Hangs), 0.6f).With(Ease.InOutSine);
        while (true)
        {
            // The side is chosen from where the arm is now: from 0 it goes to 26, then to -26, and
            // so on.
            yield return Swing(arm.Node.Place.X > 0 ? -26 : 26, 2.2f, 2);
            yield return 0.4f;
        }
    }

    IEnumerator<Wait> Search()
    {
        IsBusy = true;
        claw.SpriteName = "grabclawopen";
        shake.Shake();
        var side = 1;
        while (true)
        {
            // Between 29.4 and 84 from the middle, so that the claw visibly crosses over at every
            // turn of side.
            var (x, seconds) = (side * Chance.Range(0.35f, 1f) * Travels, Chance.Range(0.4f, 0.6f));
            yield return Swing(x, seconds, 9);
            if (Chance.Next() < 0.4f)
            {
                // It nearly had one.
                yield return arm.Node.MoveTo(new Vector2(x, Hangs - 34), 0.16f).With(Ease.InQuad);
                Stir(x, 12);
                yield return arm.Node.MoveTo(new Vector2(x, Hangs), 0.2f).With(Ease.OutQuad);
            }
            side = -side;
        }
    }

    /// <summary>
    /// The jaws are not set here. They are still open from Search or Dawdle, one of which has to
    /// come before.
    /// </summary>
    IEnumerator<Wait> Dip()
    {
        IsBusy = true;
        yield return Swing(Chance.Range(-30, 30), 0.45f, 5);
        yield return arm.Node.MoveTo(new Vector2(arm.Node.Place.X, Reaches), 0.5f).With(Ease.InQuad);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.rustle);
        shake.Shake();
        // Keeps rustling until Catch or Rest takes over, however long the answer takes.
        while (true)
        {
            Stir(arm.Node.Place.X, 10);
            yield return 0.3f;
        }
    }

    IEnumerator<Wait> Lift()
    {
        IsBusy = true;
        claw.SpriteName = "grabclawclosed";
        prize.Active = true;
        Stir(arm.Node.Place.X, 16);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingDrop);
        yield return 0.15f;
        yield return arm.Node.MoveTo(new Vector2(arm.Node.Place.X, Hangs), 0.45f).With(Ease.OutBack);
        // The prize hangs 34 below the arm, so the sparks fly from the prize. The arm's numbers
        // fit here because the room inside also counts from the ground.
        sparks.Burst(Effects.Sparks, new Vector2(arm.Node.Place.X, Hangs - 34));
        while (true) yield return Swing(arm.Node.Place.X > 0 ? -12 : 12, 0.7f, 4);
    }

    // The cable hangs behind, and comes after.
    Wait Swing(float x, float seconds, float lag)
    {
        // Moving right tilts the claw by -lag, moving left by lag. Tilting takes 0.4 and swinging
        // back 0.8 of the time, so in a swing of 2.2 seconds the claw settles after 2.64. The
        // caller waits for the arm alone.
        claw.Node.TurnTo(x > arm.Node.Place.X ? -lag : lag, seconds * 0.4f).With(Ease.InOutSine).Then(() => claw.Node.TurnTo(0, seconds * 0.8f).With(Ease.OutBack));
        return arm.Node.MoveTo(new Vector2(x, Hangs), seconds).With(Ease.InOutSine);
    }

    void Stir(float x, float height)
    {
        // Only balls less than 46 to the side hop: at x = 0 those at -40, -16, 2, 26 and 44. One
        // that is still moving is passed over, or it would start its next hop in mid-air.
        foreach (var ball in balls)
            if (MathF.Abs(ball.Node.Place.X - x) < 46 && ball.Node.Get<TweenPosition>() is not { IsPlaying: true }) ball.Node.Jump(Chance.Range(0.4f, 1) * height, 0.25f);
    }

    // The lamps run round while the machine works.
    IEnumerator<Wait> Blink()
    {
        for (var step = 0; ; step++)
        {
            // Every third lamp is lit: 0, 3 and 6, then 2 and 5, then 1, 4 and 7, so the light
            // climbs on both sides. When the machine is idle, this pass puts all of them out
            // before the routine ends.
            for (var i = 0; i < lamps.Count; i++) lamps[i].Alpha = IsBusy && (i + step) % 3 == 0 ? 0.85f : 0;
            if (!IsBusy) yield break;
            yield return 0.12f;
        }
    }
}
