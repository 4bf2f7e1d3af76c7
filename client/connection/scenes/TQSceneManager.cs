using Engine;

namespace Brindlecove;

/// <summary>
/// Shows the town or the battle, and fades from one to the other when <c>Scene.OnCity</c> or <c>Scene.OnPuzzle</c> is raised.
/// The battle lies over the town, so that the town is still there while the battle comes and goes.
/// </summary>
public sealed class TQSceneManager(Node managers, Node town, Panel townUi, Panel battle) : Component
{
    public const string TownSceneName = "TownScene", SplashSceneName = "SplashScene";

    const string Trouble = "Connection Problems";

    public static TQSceneManager? instance;

    static TQGenericPopup? reconnectPopup;

    static TQSceneManager() => GameState.Resetting += static () => instance = null;

    Routine? switching, freeGrab;

    /// <summary>How long every fade takes, in seconds.</summary>
    public float fadeTime = 1;

    /// <summary>The town is what is shown, or the battle.</summary>
    public bool cityState { get; private set; } = true;

    /// <summary>The loading screen is up; nothing listens to the player yet.</summary>
    public bool loadingState { get; internal set; } = true;

    /// <summary>The loading screen is fading away.</summary>
    public bool isUncovering { get; private set; }

    /// <summary>For whoever fetches something in the town.</summary>
    public TQLoadingScreen centralPanelLoading { get; } = TQLoadingScreen.Make();

    /// <summary>
    /// Whether the town can have a window over it that comes by itself: whoever has just been shown the way goes there first, a building finds its
    /// place, and a new level is celebrated.
    /// </summary>
    public static bool HasRoomForNotices => TQPopupManager.instance.topLayer == 0 && !TQLevelUpPopup.IsOn && !TQTutorialArrow.IsOn && !TQBuildingManager.IsPlacing;

    bool IsTownOpen => cityState && !loadingState && !isUncovering && switching is not { Done: false } && HasRoomForNotices;

    /// <summary>Does something as soon as the town is all that is seen, without popups, clouds or a loading screen, and has been for some seconds.</summary>
    public Routine WhenTownIsOpen(Action then, float seconds = 0)
    {
        return Run(Steps());

        IEnumerator<Wait> Steps()
        {
            for (var left = seconds; left > 0 || !IsTownOpen; left = IsTownOpen ? left - Time.RealDelta : seconds) yield return Wait.Frame;
            then();
        }
    }

    protected override void OnCreate() => instance = this;

    protected override void OnDestroy() => centralPanelLoading.Node.Destroy();

    protected override void Listen()
    {
        Hear(ref TQActionManager.Scene.OnCity, OnCity);
        Hear(ref TQActionManager.Scene.OnPuzzle, OnPuzzle);
    }

    void OnCity()
    {
        if (loadingState) Run(FadeFromLoading());
        if (!cityState)
        {
            cityState = true;
            Switch(FadeToCity());
            TQSolvaneManager.instance?.RecordVillageViewShown();
        }
        freeGrab?.Stop();
        freeGrab = Run(OfferFreeGrab());
    }

    void OnPuzzle()
    {
        if (loadingState) Run(FadeFromLoading());
        if (!cityState) return;
        cityState = false;
        Switch(FadeToPuzzle());
    }

    // A switch that comes while the last one still runs takes over from where that one is.
    void Switch(IEnumerator<Wait> steps)
    {
        switching?.Stop();
        switching = Run(steps);
    }

    IEnumerator<Wait> FadeFromLoading()
    {
        loadingState = false;
        isUncovering = true;
        var loader = ZIVLoader.instance!;
        yield return loader.loadingPanel.Node.FadeTo(0, fadeTime);
        isUncovering = false;
        MergeScene(loader);
    }

    // What still serves the game moves over from the scene it started in; the rest of that scene goes.
    void MergeScene(ZIVLoader loader)
    {
        Scenes.Current = Node;
        managers.Children.Add(loader.Node);
        if (Scenes.Find(SplashSceneName) is { } splash) Scenes.Unload(splash);
    }

    IEnumerator<Wait> FadeToCity()
    {
        town.Active = townUi.Active = true;
        townUi.Node.FadeTo(1, fadeTime);
        battle.Node.FadeTo(0, fadeTime);
        yield return Wait.For(FadePuzzleBackground(fadeIn: false));
        battle.Active = false;
    }

    IEnumerator<Wait> FadeToPuzzle()
    {
        try
        {
            battle.Active = true;
            townUi.Node.FadeTo(0, fadeTime);
            if (TQTutorialManager.IsOn)
            {
                // The battle waits until it can be seen.
                Time.Scale = 0.001f;
                yield return Wait.Frame;
                battle.Node.FadeTo(1, fadeTime);
            }
            else
            {
                // Until the clouds have hidden the town it would lie across that.
                battle.Alpha = 0;
                battle.Node.FadeTo(1, 0.01f).With(Ease.Linear, CloudCurtain.Closes);
            }
            yield return Wait.For(FadePuzzleBackground(fadeIn: true));
        }
        finally
        {
            Time.Scale = 1;
            // Whoever turns back on the way can set out again.
            TQWhiteboard.isLoadingTask = TQWhiteboard.isLoadingPvP = false;
        }
        town.Active = townUi.Active = false;
    }

    IEnumerator<Wait> FadePuzzleBackground(bool fadeIn)
    {
        for (var time = 0f; time < fadeTime;)
        {
            time += Time.RealDelta;
            var share = Math.Min(time / fadeTime, 1);
            var alpha = fadeIn ? share : 1 - share;
            PZScrollingBackground.instance?.SetAlpha(alpha);
            Fade(PZCombatManager.instance?.activePlayer, alpha, fadeIn);
            Fade(PZCombatManager.instance?.activeEnemy, alpha, fadeIn);
            yield return Wait.Frame;
        }
    }

    // Who was defeated has faded already, and must not come back, nor may whoever stood there in the battle before.
    static void Fade(PZCombatUnit? fighter, float alpha, bool fadeIn)
    {
        if (fighter?.unit?.sprite is { } sprite && (fadeIn ? fighter.monster is not null : sprite.Alpha > alpha)) sprite.Color = Color.White.WithAlpha(alpha);
    }

    // After all that fills the screen: it would lie across its title.
    IEnumerator<Wait> OfferFreeGrab()
    {
        yield return Wait.Until(() => IsTownOpen && !TQHudNotificationManager.Instance.IsBusy);
        if (TQGachaSpinner.hasFreeGachaSpin && !TQTutorialManager.IsOn) TQActionManager.Popup.DisplayBlueError?.Invoke("You have a free Basic Grab!");
    }

    /// <summary>Tells of trouble with the connection, once at a time, and offers the way on.</summary>
    public static void ReconnectPopup()
    {
        // A popup that was closed may serve for another message by now.
        if (reconnectPopup is { Node.IsLive: true } shown && shown.title.Text == Trouble) return;
        TQTutorialManager.instance?.StopGuides();
        reconnectPopup = TQPopupManager.CreatePopup(Trouble,
            "Sorry, there seems to be connection problems between you and the server. Reconnect?",
            ["Reconnect"], ["greenmenuoption"], [ZIVLoader.instance!.ReloadGame], "orange");
        // A tap that has found out about it may open something else right after.
        reconnectPopup.Node.Get<Panel>()!.Depth = 3;
    }
}
