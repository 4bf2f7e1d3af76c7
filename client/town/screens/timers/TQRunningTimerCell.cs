/*
 * Draws one running timer as a heading, a progress bar and one of two buttons that share a place.
 * SetTimerInfo hands over the timer; UpdateTimers is then meant to be polled, and it refreshes the
 * bar, picks the button and returns false once the timer is done. Both work through shownSecond,
 * which holds back redraws within one second and is set to -1 to force the next. A tap on help
 * goes to the timer itself, a tap on speed-up to the manager for that kind of timer.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One running timer: what it is for, how far it is, and a button that speeds it up or asks the clan for help.</summary>
public sealed class TQRunningTimerCell : Widget
{
    public enum ButtonType { ButtonTypeSpeedUpOrFree, ButtonTypeHelp }

    public enum TimerProgressColor { TimerProgressColorYellow, TimerProgressColorPurple, TimerProgressColorGreen }

    public new const float Width = 244, Height = 50;
    /// <summary>
    /// A heading of 17 characters stays whole. One of 18 or more keeps its first 15 and gets three
    /// dots, so at most 18 characters are shown.
    /// </summary>
    const int LongestHeading = 17, CutHeading = 15;

    public static readonly TQPrefab Template = new(static () => new TQRunningTimerCell().Node);

    readonly Label HeadingLabel = new("", Styles.Dark(18).In(Engine.Color.White)) { Left = 10, Top = 1, Pivot = Pivots.TopLeft };
    readonly Bar progressBar = new("timersyellow") { Left = 8, Right = 62, Bottom = 3, Height = 22, Style = Styles.Note };
    readonly Sprite SpeedUpIconSprite = new("speedupbigicon") { Size = new(76, 76), Place = new(0, 2) };
    readonly Label FreeLabel = new("FREE", Styles.White(34)) { Place = new(0, 4), Width = 84 };
    readonly Button SpeedUpFreeButton, HelpButton;

    /// <summary>
    /// Whole seconds left at the last redraw. With -1 it matches no timer that still has time left,
    /// so the next UpdateTimers draws everything again.
    /// </summary>
    long shownSecond = -1;

    TQRunningTimerCell()
    {
        Size = new(Width, Height);
        SpeedUpFreeButton = new Button("buildingfinishnow") { Place = new(93, 0), Size = new(96, 96), Scale = 0.46f, PressedSprite = "buildingfinishnowpressed", OnClick = SpeedUpFreeButtonTapped };
        HelpButton = new Button("buildinggethelp") { Place = new(93, 0), Size = new(96, 96), Scale = 0.46f, PressedSprite = "buildinggethelppressed", OnClick = HelpButtonTapped };
        SpeedUpFreeButton.Children.Add(SpeedUpIconSprite);
        SpeedUpFreeButton.Children.Add(FreeLabel);
        HelpButton.Children.Add(new Sprite("buildinggethelpicon") { Size = new(76, 76) });
        foreach (var part in (Widget[])[HeadingLabel, progressBar, SpeedUpFreeButton, HelpButton]) Children.Add(part);
    }

    public TQTimer? Timer { get; private set; }

    public ButtonType currentButtonType { get; private set; }

    /// <summary>Whether somebody still runs the timer.</summary>
    internal bool IsLookedAt { get; set; }

    /// <summary>
    /// Also false while there is no timer, because the pattern does not match null.
    /// </summary>
    public bool isTimerFree => Timer is { canBeFree: true, isFree: true };

    public void SetTimerInfo(TQTimer timer, string heading, TimerProgressColor color)
    {
        (Timer, shownSecond) = (timer, -1);
        SetHeading(heading);
        SetProgressBarColor(color);
    }

    public void SetHeading(string heading) => HeadingLabel.Text = heading.Length > LongestHeading ? $"{heading[..CutHeading]}..." : heading;

    public void SetProgressBarColor(TimerProgressColor color) => progressBar.Fill.SpriteName = color switch
    {
        TimerProgressColor.TimerProgressColorYellow => "timersyellow",
        TimerProgressColor.TimerProgressColorPurple => "timerspurple",
        _ => "timersgreen",
    };

    public void SetButtonType(ButtonType type)
    {
        currentButtonType = type;
        (HelpButton.Active, SpeedUpFreeButton.Active) = (type == ButtonType.ButtonTypeHelp, type != ButtonType.ButtonTypeHelp);
        (FreeLabel.Active, SpeedUpIconSprite.Active) = (isTimerFree, !isTimerFree);
        // A free speed-up paints the bar purple over the colour given to SetTimerInfo, and it
        // stays purple until a colour is set again. While help is offered, the given colour is
        // kept.
        if (isTimerFree && type != ButtonType.ButtonTypeHelp) SetProgressBarColor(TimerProgressColor.TimerProgressColorPurple);
    }

    /// <summary>False when the timer has run out.</summary>
    public bool UpdateTimers()
    {
        // One test covers a cell without a timer and a timer that is done; both give false.
        if (Timer is not { done: false } timer) return false;
        var left = timer.timeLeft;
        // The time is in milliseconds: 61,900 and 61,200 both give 61, so the second call stops
        // here, and 60,900 gives 60 and redraws.
        if (left / 1000 == shownSecond) return true;
        shownSecond = left / 1000;
        progressBar.Text = TQUtil.TimeStringShort(left);
        progressBar.Value = timer.progress;
        // Chosen anew at each redraw, so help gives way to speed-up soon after the timer stops
        // accepting requests.
        SetButtonType(timer.CanAskForHelp ? ButtonType.ButtonTypeHelp : ButtonType.ButtonTypeSpeedUpOrFree);
        return true;
    }

    public void HelpButtonTapped()
    {
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        Timer?.AskForHelp();
        // Without this the help button could stay until the second changes, as UpdateTimers would
        // return early.
        shownSecond = -1;
    }

    public void SpeedUpFreeButtonTapped()
    {
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        // SetTimerInfo must have run before a tap can get here.
        var uuid = Timer!.UserDataUuid!;
        // The uuid picks out the building, obstacle, hospital or monster; the other kinds speed up
        // whatever their manager has running. A kind that is not listed does nothing beyond
        // closing the popups.
        switch (Timer.timerType)
        {
            case GameActionType.UpgradeStruct: TQBuildingManager.instance!.SpeedUpBuilding(uuid); break;
            case GameActionType.RemoveObstacle: TQBuildingManager.instance!.SpeedUpObstacle(uuid); break;
            case GameActionType.MiniJob: TQMiniJobManager.instance!.SpeedUpActiveMinijob(); break;
            case GameActionType.PerformingResearch: TQResearchManager.Instance!.SpeedUpActiveResearch(); break;
            case GameActionType.EnhanceTime: TQEnhancementManager.instance!.SpeedUpCurrentEnhancement(); break;
            case GameActionType.Evolve: TQEvolutionManager.instance!.SpeedUpCurrentEvolution(); break;
            case GameActionType.Heal: TQNewHospitalManager.instance!.SpeedUpHealQueueForHospital(uuid); break;
            case GameActionType.CreateBattleItem: BattleItemsManager.instance!.SpeedUpCurrentBattleItemQueue(); break;
            case GameActionType.CombineMonster: TQMonsterManager.instance!.SpeedUpCombineMonster(uuid); break;
        }
    }
}
