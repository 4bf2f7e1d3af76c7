/*
 * Lets won Zindles appear in a popup and be leafed through. Show takes a TQGachaRevealedMobster
 * from the pool for each Zindle, lays them a screen's width apart in a scroll view and opens the
 * popup. After a multi spin with several, RevealMonster walks along them as a routine; otherwise
 * the first is revealed at once. GoTo only scrolls: zindleIndex follows when the scroll view
 * reports what is centred to InFocusMobster, and Focus then sets counter, backdrop and arrows.
 * OnDisable ends the walk and gives the mobsters back to the pool.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// Shows the Zindles that were won. A single one can be tapped away once it has had its moment; many come one after the other, and can be
/// leafed through afterwards.
/// </summary>
public sealed class TQGachaReveal : Component
{
    /// <summary>
    /// The steps of a mobster and those of the light both last 2.6 seconds, so 3.3 leaves 0.7 to
    /// look before the walk goes on.
    /// </summary>
    const float EachTakes = 3.3f, LandWide = 1136, LandHigh = 640;

    readonly List<TQGachaRevealedMobster> mobsters = [];
    readonly Sprite mobsterRevealBG = new("firegrbackground") { Solid = true, Components = { new CoverScreen() } };
    readonly Widget land = new();
    readonly TQGachaRevealAnimation revealAnimation = new();
    readonly ScrollView mobsterGrid = new() { Movement = Movement.Horizontal, RestrictWithinPanel = false, Pivot = Pivots.Center, Inset = 0 };
    readonly CenterOnChild scrollCenterOnChild = new() { SpringStrength = 10 };
    readonly MenuButton skipButton = new("purple", "Skip") { Name = "Skip", Right = 24, Top = 20, Size = new(150, 58) };
    readonly CloseButton closeButton = new() { Right = 24, Top = 20 };
    readonly Button leftArrow = new("arrow") { Name = "Left", Place = new(-130, 0) }, rightArrow = new("arrow") { Name = "Right", Place = new(130, 0) };
    readonly Label currentZindleIndex = new("", Styles.White(28));
    readonly Widget browse = new() { Bottom = 8, Size = new(340, 64) };

    /// <summary>
    /// Set and not Done while RevealMonster is under way; the arrows and the back button go by
    /// that.
    /// </summary>
    Routine? walk;
    bool skipAll;

    public TQGachaReveal()
    {
        (leftArrow.Node.Angles, rightArrow.Node.Angles) = (new(0, 0, -90), new(0, 0, 90));
        (skipButton.OnClick, leftArrow.OnClick, rightArrow.OnClick) = (OnSkip, PickZindleLeft, PickZindleRight);
        mobsterGrid.Components.Add(scrollCenterOnChild);
        scrollCenterOnChild.OnCenter = InFocusMobster;
        (mobsterGrid.WheelStep, mobsterGrid.OnStoppedMoving) = (700, scrollCenterOnChild.Recenter);
        var (rise, fall) = (new TweenAlpha { From = 0, To = 1, Duration = 0.2f }, new TweenAlpha { From = 1, To = 0, Duration = 0.2f });
        selfPopup = new TQPopup { inTweens = { rise }, outTweens = { fall }, defaultInSound = false };
        foreach (var part in (Widget[])[currentZindleIndex, leftArrow, rightArrow]) browse.Children.Add(part);
        land.Children.Add(mobsterRevealBG);
        _ = new Panel
        {
            Name = "Reveal", Components = { rise, fall, selfPopup, revealAnimation, this },
            Children = { land, revealAnimation.lightingEffect, mobsterGrid, browse, revealAnimation.whiteWall, skipButton, closeButton },
        };
    }

    public TQPopup selfPopup { get; }

    public Node CloseButton => closeButton.Node;

    /// <summary>Which of them is looked at.</summary>
    public int zindleIndex { get; private set; }

    /// <summary>Opens with these, and lets the first one appear.</summary>
    public void Show(IReadOnlyList<FullUserMonsterProto> zindles, bool isMultiSpin)
    {
        RecycleMobsters();
        foreach (var zindle in zindles)
        {
            var mobster = TQPoolManager.instance.Get<TQGachaRevealedMobster>(TQGachaRevealedMobster.Template, mobsterGrid.Node);
            mobster.InitWithMonster(zindle);
            mobsters.Add(mobster);
        }
        TQPopupManager.Open(selfPopup);
        Fit();
        var isWalk = isMultiSpin && mobsters.Count > 1;
        (skipButton.Active, closeButton.Active) = (isWalk, !isWalk);
        // Needs at least one mobster, as Focus reads mobsters[0].
        Focus(0);
        // This has to follow Focus, whose UpdateArrow would show the right arrow for several
        // Zindles while no walk has started yet.
        leftArrow.Active = rightArrow.Active = currentZindleIndex.Active = false;
        if (isWalk) walk = Run(RevealMonster());
        else Reveal(0);
    }

    public void ClosePopup() => TQPopupManager.instance.ClosePopupIfTop(selfPopup);

    /// <summary>
    /// This stops nothing by itself: the walk looks at skipAll before it turns to the next one.
    /// </summary>
    public void OnSkip() => (skipAll, skipButton.Active) = (true, false);

    public void PickZindleLeft() => GoTo(zindleIndex - 1);

    public void PickZindleRight() => GoTo(zindleIndex + 1);

    protected override void Listen()
    {
        Hear(ref TQActionManager.Controls.OnAnyTap[0], OnTap);
        Hear(ref TQActionManager.Controls.OnBackButton, OnBackButton);
        Hear(ref Screen.Resized, Fit);
    }

    protected override void OnDisable()
    {
        walk?.Stop();
        // A walk that is stopped halfway does not reach its own reset, and the next one would end
        // before its first Zindle.
        skipAll = false;
        revealAnimation.Reset();
        RecycleMobsters();
    }

    IEnumerator<Wait> RevealMonster()
    {
        for (var i = 0; i < mobsters.Count && !skipAll; i++)
        {
            if (i > 0) GoTo(i);
            Reveal(i);
            // Whoever appears just now may finish.
            yield return EachTakes;
        }
        skipAll = false;
        // Those that were passed over are still hidden since InitWithMonster.
        foreach (var mobster in mobsters) mobster.ShowAtOnce();
        (skipButton.Active, closeButton.Active, currentZindleIndex.Active) = (false, true, true);
        // This routine is not Done while it runs this line, so UpdateArrow would keep the arrows
        // hidden without the null.
        walk = null;
        UpdateArrow();
    }

    /// <summary>
    /// Light and ball start together, so that the screen is fully white after 1.3 seconds, just
    /// when the ball opens.
    /// </summary>
    void Reveal(int index)
    {
        revealAnimation.Init();
        mobsters[index].AnimateMonster();
    }

    void GoTo(int index)
    {
        // An index beyond either end is ignored.
        if (index >= 0 && index < mobsters.Count) scrollCenterOnChild.CenterOn(mobsters[index].Node);
    }

    void InFocusMobster(Node centred)
    {
        var index = mobsters.FindIndex(mobster => mobster.Node == centred);
        if (index >= 0) Focus(index);
    }

    void Focus(int index)
    {
        zindleIndex = index;
        currentZindleIndex.Text = $"HERO {index + 1}/{mobsters.Count}";
        // Without data for the Zindle the backdrop stays as it was.
        if (mobsters[index].monster is { } kind) ChangeRevealBG(kind);
        UpdateArrow();
    }

    void UpdateArrow()
    {
        // Of 11, the first has no left arrow and the last no right one.
        var canBrowse = walk is not { Done: false } && mobsters.Count > 1;
        leftArrow.Active = canBrowse && zindleIndex > 0;
        rightArrow.Active = canBrowse && zindleIndex < mobsters.Count - 1;
    }

    /// <summary>
    /// Element.Fire gives "firegrbackground", for example.
    /// </summary>
    void ChangeRevealBG(MonsterProto kind) => mobsterRevealBG.SpriteName = $"{kind.MonsterElement}grbackground".ToLowerInvariant();

    /// <summary>
    /// Closes by a tap only if there is exactly one Zindle, its steps are over and no button was
    /// hit; several need the close or back button.
    /// </summary>
    void OnTap(TCKTouchData touch)
    {
        // Whoever asks what its skills do wants to read that.
        if (!TQTutorialManager.IsOn && mobsters is [{ isAnimating: false, IsExplaining: false }] && Ui.Touched(touch.pos) is not Button) ClosePopup();
    }

    void OnBackButton()
    {
        if (TQTutorialManager.IsOn) return;
        // Nobody should miss what he has won.
        if (walk is { Done: false }) OnSkip();
        else ClosePopup();
    }

    void RecycleMobsters()
    {
        foreach (var mobster in mobsters) mobster.Pool();
        mobsters.Clear();
    }

    void Fit()
    {
        var screen = Ui.Screen.Size;
        mobsterGrid.StopMoving();
        // The places below count from the grid, so it goes back to zero first. Then the one in
        // focus is in the middle: with index 2 on a screen 1136 wide, index 3 stands at 1136.
        mobsterGrid.MoveBy(new(-mobsterGrid.Node.Place.X, 0));
        for (var i = 0; i < mobsters.Count; i++)
        {
            mobsters[i].Fit(screen);
            mobsters[i].Node.Place = new((i - zindleIndex) * screen.X, 0);
        }
        var isHigh = screen.Y > screen.X * 0.95f;
        // The same spot as the stage in TQGachaRevealedMobster.Fit, so that the rays stay behind
        // the picture; change both together.
        revealAnimation.lightingEffect.Node.Place = isHigh ? new(0, 150) : new(-0.235f * screen.X, 0);
        StandOnLand(screen, isHigh);
    }

    /// <summary>The land rises until its horizon lies a little above the feet; it still reaches the lower edge.</summary>
    void StandOnLand(Vector2 screen, bool isHigh)
    {
        // Where the horizon is to be, and how far below its middle the land has it there.
        var (horizon, drop) = isHigh ? (18, 0.21f) : (-155, 0.24f);
        // The height of the land once it covers the screen in its own proportions.
        var high = Math.Max(screen.X * LandHigh / LandWide, screen.Y);
        var rise = Math.Max(0, horizon + drop * high);
        // Raised by rise, the land must be screen.Y + 2 * rise high to reach the lower edge.
        // Enlarging it moves its horizon down too, so rise is solved from rise = horizon + drop *
        // (screen.Y + 2 * rise). At 640 by 1136 that is 256.6 / 0.58 = 442, with a scale of about
        // 1.78.
        if (high < screen.Y + 2 * rise) rise = Math.Max(0, horizon + drop * screen.Y) / (1 - 2 * drop);
        (land.Node.Place, land.Scale) = (new(0, rise), Math.Max(1, (screen.Y + 2 * rise) / high));
    }
}
