/*
 * Shows the running research with a bar and a speedup button, all fed by the research manager.
 * Init fills in what stays the same and has to be called again when another research starts, while
 * Update moves the bar and the countdown from the manager's timer. A tap anywhere on the row opens
 * the info of that research.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What is being researched now, with its countdown; a tap shows it whole.</summary>
public sealed class ActiveResearchTab : Button, IUpdate
{
    readonly Sprite researchSprite = new() { Left = 20, Size = new(84, 84) };
    readonly Label researchName = new("", Styles.Heading);
    readonly Bar bar = new("timersyellow") { Size = new(420, 34) };
    readonly TQTimerButton timerButton = new() { Right = 24, Size = new(200, 66) };
    long shownSeconds;

    public ActiveResearchTab() : base("listrow")
    {
        Name = "Running";
        PressedColor = Color.White;
        Children.Add(researchSprite);
        Children.Add(new Stack(Arrangement.Vertical) { Left = 122, Gap = 4, Pivot = Pivots.Left, Children = { researchName, bar } });
        Children.Add(timerButton);
        OnClick = GotoInfoScreen;
    }

    static TQResearchManager Manager => TQResearchManager.Instance!;

    public void Init()
    {
        if (Manager.GetCurrentResearch() is not { } research) return;
        TQSpriteUtil.instance?.SetSprite("researchtreeicons", TQUtil.StripExtensions(research.IconImgName), researchSprite, dontMakePixelPerfect: true);
        researchName.Text = $"{research.Name} Rank {research.Level}";
        // Makes the next Update write the countdown, even if the new research has as many seconds
        // left as were shown last.
        shownSeconds = -1;
        timerButton.Init(Manager.researchTimer, Manager.SpeedUpActiveResearch);
    }

    public void GotoInfoScreen()
    {
        if (Manager.GetCurrentResearch() is { } research) TQResearchScreen.Instance?.OpenInfo(Manager.GetCurrentResearchForResearchProto(research));
    }

    void IUpdate.Update()
    {
        if (Manager.researchTimer is not { } timer) return;
        // Held at 0, since the timer can run past its end before the manager lets go of it.
        var left = Math.Max(0, timer.timeLeft);
        bar.Value = timer.progress;
        // The bar moves at each update, but its text changes once a second: 61,999 and 61,000 ms
        // both count as 61.
        if (left / 1000 == shownSeconds) return;
        shownSeconds = left / 1000;
        bar.Text = TQUtil.TimeStringShort(left);
    }
}
