using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The first run: a finished little town, enemies who land there, the first battle, the hospital, the first building, a name, and the way to
/// the first mission. What every guided sequence needs is in the other part, the gate.
/// </summary>
public sealed partial class TQTutorialManager : TutorialKit
{
    public static TQTutorialManager? instance;

    TutorialUI? ui;

    static TQTutorialManager() => GameState.Reloading += static () =>
    {
        TQWhiteboard.currentTutorial = CURRENT_TUTORIAL.NONE;
        Time.Scale = 1;
        TQScreenTransition.instance?.SetAlpha(0);
    };

    public bool inTutorial;

    /// <summary>The player is being shown something, and the game holds back all else.</summary>
    public static bool IsOn => instance is { inTutorial: true };

    /// <summary>The first run goes on, in a town of which the server knows nothing.</summary>
    public static bool IsFirstRun => IsOn && TQWhiteboard.currentTutorial == CURRENT_TUTORIAL.INITIAL;

    /// <summary>The player has left out most of the first run.</summary>
    public bool didSkip { get; private set; }

    public TutorialUI TutorialUI => ui ??= new();

    public void StartBeginningTutorial()
    {
        if (!HasCast)
        {
            Run(GoStraightToTown());
            return;
        }
        TQWhiteboard.currentTutorial = CURRENT_TUTORIAL.INITIAL;
        Guide(FirstRun());
    }

    // A server may tell no story.
    static IEnumerator<Wait> GoStraightToTown()
    {
        yield return Town.RunLoadPlayerCity("");
        TQActionManager.Scene.OnCity?.Invoke();
    }

    IEnumerator<Wait> FirstRun()
    {
        yield return Wait.For(SetupTutorial());
        yield return Wait.For(MainTutorial());
    }

    /// <summary>Goes on where the player has left.</summary>
    IEnumerator<Wait> MainTutorial()
    {
        var phase = (TUT_PHASE)TQTutorialSave.GetCurrentTutorialPhase();
        TutorialUI.SkipTutorialButton.Active = phase is TUT_PHASE.NONE or TUT_PHASE.PRE_COMBAT;
        if (phase == TUT_PHASE.ENTER_NAME)
        {
            SkipTutorialClicked();
            yield break;
        }
        if (phase < TUT_PHASE.COMBAT) yield return Wait.For(PreCombat_MainTutorial());
        if (phase < TUT_PHASE.POST_COMBAT) yield return Wait.For(Combat_MainTutorial());
        yield return Wait.For(PostCombat_MainTutorial());
    }

    void Report(int number, string name) => Report(number, name, didSkip);

    static void Report(int number, string name, bool skipped)
    {
        TQAnalyticsManager.instance?.LogTutorialStep(number, skipped);
        TQSolvaneManager.instance?.RecordFTUEStepCompleteEvent($"{number}_{name}");
    }

    // The back key

    public void OnBackButton()
    {
        // An open question answers for itself, and in the dark none could be seen.
        if (!inTutorial || Transition.IsSeen || TQPopupManager.instance.topLayer > 0 && TQPopupManager.instance.top?.Node.Get<TQGenericPopup>() is not null) return;
        if (ui is { leftDialogue.Waits: true } or { rightDialogue.Waits: true }) SkipDialogue();
        else if (ui is not ({ leftDialogue.IsSeen: true } or { rightDialogue.IsSeen: true }) && TQPopupManager.instance.topLayer == 0)
            TQUIManager.instance?.ShowCloseGamePopupInTutorial();
    }

    public void SkipDialogue() => TQActionManager.UI.OnDialogueClicked?.Invoke();

    protected override void OnCreate()
    {
        instance = this;
        UiInput.Gate = this;
    }

    protected override void Listen() => Hear(ref TQActionManager.Controls.OnBackButton, OnBackButton);

    protected override void OnDestroy()
    {
        if (UiInput.Gate == this) UiInput.Gate = null;
        ui?.Destroy();
    }
}
