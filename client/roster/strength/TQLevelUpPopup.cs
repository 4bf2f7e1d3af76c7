using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>The player's new level on its star, which drops in from above and leaves again by itself.</summary>
public sealed class TQLevelUpPopup : Component
{
    const float Stay = 2.4f;

    /// <summary>The view comes to rest first.</summary>
    const float Pause = 0.8f;

    readonly Label level = new("", Styles.White(48)) { Place = new(0, -4), Width = 70 };
    readonly TweenPosition tween = new() { From = new(0, 320, 0), To = default, Duration = 0.45f, Curve = Ease.OutBack };
    readonly TweenRotation turning = new() { To = new(0, 0, -360), Duration = 24, Repeat = Repeat.Loop, Enabled = true };
    readonly Sprite rays, star;
    readonly Particles confetti = new(64);

    readonly Node drop;

    static TQLevelUpPopup? instance;

    /// <summary>A level was reached, mostly in battle, where there is no star to be seen.</summary>
    bool isUntold;

    TQLevelUpPopup()
    {
        rays = new Sprite("lightrays") { Size = new(460, 460), Place = new(0, 26), Components = { turning } };
        star = new Sprite("icon-star") { Size = new(150, 150), Place = new(0, 30), Children = { level } };
        drop = new("Drop") { Active = false, Components = { tween }, Children = { rays, star, new Ribbon("Level Up!") { Place = new(0, -62) }, confetti } };
    }

    /// <summary>A new level is being celebrated, or about to be. What fills the screen waits until then.</summary>
    public static bool IsOn => instance is { IsRunning: true } shown && (shown.isUntold || shown.drop.Active);

    public static Widget Make()
    {
        var popup = new TQLevelUpPopup();
        return new() { Name = "LevelUp", Top = 84, Size = new(340, 190), Components = { popup }, Children = { popup.drop } };
    }

    public void ActivateLevelUpScreen(int newLevel)
    {
        StopRoutines();
        level.Text = $"{newLevel}";
        Run(Celebrate());
    }

    public void TurnOff() => drop.Active = false;

    // The star drops in, and bursts out when it is there.
    IEnumerator<Wait> Celebrate()
    {
        drop.Active = true;
        (rays.Alpha, star.Node.Scale) = (0, Vector3.One);
        tween.ResetToBeginning();
        tween.PlayForward();
        yield return Wait.Seconds(tween.Duration);
        star.Node.Scale = new(1.45f, 1.45f, 1);
        star.Node.ScaleTo(1, 0.4f).With(Ease.OutBack);
        rays.Node.FadeTo(0.85f, 0.2f);
        confetti.Burst(Effects.Confetti, star.Node, 44);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.enhanceLevelUp);
        yield return Wait.Seconds(Stay);
        tween.PlayReverse();
        yield return Wait.Seconds(tween.Duration);
        TurnOff();
    }

    protected override void OnCreate()
    {
        instance = this;
        TQActionManager.UI.OnLevelUp += Remember;
    }

    protected override void OnDestroy()
    {
        if (instance == this) instance = null;
        TQActionManager.UI.OnLevelUp -= Remember;
    }

    protected override void OnEnable()
    {
        if (isUntold) Run(Tell());
    }

    // Whoever leaves the town in the middle of it does not find the star hanging there.
    protected override void OnDisable() => TurnOff();

    void Remember()
    {
        isUntold = true;
        if (IsRunning) Run(Tell());
    }

    IEnumerator<Wait> Tell()
    {
        yield return Wait.Seconds(Pause);
        yield return Wait.Until(static () => TQPopupManager.instance.topLayer == 0);
        if (!isUntold) yield break;
        isUntold = false;
        ActivateLevelUpScreen(TQResourceManager.instance!.level);
    }
}
