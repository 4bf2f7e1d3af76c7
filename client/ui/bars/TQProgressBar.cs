using Engine;

namespace Brindlecove;

/// <summary>
/// The bar over a building while something takes its time: it fills, shows the time left and what is being done, and turns purple as soon as
/// finishing is free. <see cref="BarCompleted"/> is raised once, at the end; handlers last until the bar goes dark.
/// </summary>
public sealed class TQProgressBar : Widget
{
    const float CYCLE_TIME = 3, FADE_TIME = 0.3f, Wide = 128, High = 22, Edge = 3, CapWidth = 12, FillHeight = 24;
    const int FastSteps = 40;

    /// <summary>The looks while it costs something to finish, and once it is free.</summary>
    public string barCap = "buildingcap", barMiddle = "buildingmiddle";

    public readonly Widget bg;
    public readonly Sprite[] caps = [new() { Left = -CapWidth }, new() { Right = -CapWidth, Mirrored = true }];
    public readonly Sprite barSprite, icon, iconBg;
    public readonly Label timeLabel, freeLabel;
    public readonly TQFillBar bar;

    long start, duration;
    Func<long> TimeLeft = static () => 0;
    bool canBeFree, isFree;
    Routine? fadeRoutine;

    public event Action? BarCompleted;

    public TQProgressBar()
    {
        Size = new(Wide, High);
        var scale = (High - 2 * Edge) / FillHeight;
        bar = new TQFillBar { maxSize = (int)((Wide - 2 * Edge) / scale - 2 * CapWidth) };
        barSprite = new Sprite { Place = new(CapWidth, 0), Pivot = Pivots.Left, Components = { bar }, Children = { caps } };
        timeLabel = new Label("", Styles.Note) { Place = new(8, 1) };
        freeLabel = new Label("Free!", Styles.Note) { Place = new(8, 1), Alpha = 0 };
        icon = new Sprite { Enabled = false };
        iconBg = new Sprite("icon-clock") { Place = new(-Wide / 2 + 4, 0), Size = new(34, 34) };
        bg = new ColorBox(Styles.Ink) { Inset = 0, Radius = 8, Children = { new ColorBox(Styles.Plum) { Inset = Edge, Radius = 5 } } };
        Children.Add(bg);
        Children.Add(new Node("Fill") { Place = new(-Wide / 2 + Edge, 0), Scale = new(scale, scale, 1), Children = { barSprite } });
        foreach (var part in (Widget[])[timeLabel, freeLabel, iconBg, icon]) Children.Add(part);
        Look(free: false);
    }

    public long end => start + duration;

    public bool isActiveTimeFrame => TQUtil.timeNowMillis is var now && start < now && now < end;

    /// <summary>For something whose owner knows how long it still takes.</summary>
    public void init(long startTime, Func<long> timeLeftfunc, bool canBeFree)
    {
        (TimeLeft, start, this.canBeFree) = (timeLeftfunc, startTime, canBeFree);
        duration = timeLeftfunc() + TQUtil.timeNowMillis - startTime;
        init();
    }

    public void init(long startTime, long duration, bool canBeFree)
    {
        (start, this.duration, this.canBeFree) = (startTime, duration, canBeFree);
        TimeLeft = () => Math.Max(end - TQUtil.timeNowMillis, 0);
        init();
    }

    /// <summary>For a timer as it is now; it is not asked again.</summary>
    public void init(TQTimer timer, bool canBeFree) =>
        init(timer.startTime, timer.timeLeft + TQUtil.timeNowMillis - timer.startTime, canBeFree);

    public void init()
    {
        Node.Active = true;
        Node.Get<TweenAlpha>()?.Stop();
        Alpha = 1;
        Stop();
        Look(free: false);
        if (TQUtil.timeNowMillis < end) Run(Tick());
        else Node.Active = false;
    }

    /// <summary>Shows what is being done in place of the clock; without a background or icon there is none.</summary>
    public void SetTaskIcon(string? bgName, string? iconName, string? iconBundle)
    {
        iconBg.Enabled = !string.IsNullOrEmpty(bgName);
        if (iconBg.Enabled) iconBg.SpriteName = bgName!;
        icon.Enabled = !string.IsNullOrEmpty(iconName) && !string.IsNullOrEmpty(iconBundle);
        if (!icon.Enabled) return;
        icon.Alpha = 0;
        icon.Place = iconBg.Place;
        TQSpriteUtil.instance?.SetSprite(iconBundle!, iconName!, icon, 1, () => TQSpriteUtil.FitIn(icon, iconBg, 3));
    }

    /// <summary>Runs to its end quickly, because the thing was finished early.</summary>
    public void FastComplete()
    {
        Stop();
        Run(FastForward());
    }

    // The town was out of sight for a while: time went on.
    protected override void OnEnable()
    {
        base.OnEnable();
        if (duration == 0) return;
        Stop();
        Run(Tick());
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        BarCompleted = null;
        fadeRoutine = null;
        StopRoutines();
    }

    void Stop()
    {
        StopRoutines();
        fadeRoutine = null;
        ShowTime();
    }

    IEnumerator<Wait> Tick()
    {
        for (var shown = -1L; TimeLeft() is > 0 and var left;)
        {
            bar.fill = 1 - left / (float)duration;
            if (shown != left / 1000)
            {
                shown = left / 1000;
                timeLabel.Text = TQUtil.TimeStringShort(left);
                CheckFree(left);
            }
            yield return Wait.Frame;
        }
        Complete();
    }

    IEnumerator<Wait> FastForward()
    {
        var step = Math.Max(1, duration / FastSteps);
        for (var clock = TQUtil.timeNowMillis; clock < end;)
        {
            clock += step;
            bar.fill = (clock - start) / (float)duration;
            timeLabel.Text = TQUtil.TimeStringShort(Math.Max(end - clock, 0));
            yield return Wait.Frame;
        }
        Complete();
    }

    void Complete()
    {
        bar.fill = 1;
        BarCompleted?.Invoke();
        Node.FadeTo(0, 0.2f).Then(() =>
        {
            Node.Active = false;
            Alpha = 1;
        });
    }

    void CheckFree(long left)
    {
        var free = TQMath.GemsForTime(left, canBeFree) == 0;
        if (free != isFree) Look(free);
        if (free) fadeRoutine ??= Run(Alternate());
        else if (fadeRoutine is not null)
        {
            fadeRoutine.Stop();
            fadeRoutine = null;
            ShowTime();
        }
    }

    void Look(bool free)
    {
        isFree = free;
        foreach (var cap in caps) cap.SpriteName = free ? "instantcap" : barCap;
        barSprite.SpriteName = free ? "instantmiddle" : barMiddle;
    }

    void ShowTime() => (freeLabel.Alpha, timeLabel.Alpha) = (0, 1);

    // The time left and the word "free" take turns.
    IEnumerator<Wait> Alternate()
    {
        freeLabel.Active = true;
        for (var (shown, next) = (timeLabel, freeLabel); ; (shown, next) = (next, shown))
        {
            for (var time = 0f; time < CYCLE_TIME + FADE_TIME; time += Time.Delta)
            {
                if (!bg.Active)
                {
                    ShowTime();
                    fadeRoutine = null;
                    yield break;
                }
                next.Alpha = Math.Clamp((time - CYCLE_TIME) / FADE_TIME, 0, 1);
                shown.Alpha = 1 - next.Alpha;
                yield return Wait.Frame;
            }
        }
    }
}
