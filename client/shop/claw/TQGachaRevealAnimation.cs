/*
 * Plays the flash and the turning rays for one reveal. Init clears what an earlier run left, plays
 * the sound and starts Steps, which ends by raising OnLightingAnimationFinished; this component
 * hears that itself and dims the rays. Reset may be called at any time, also before the first
 * Init.
 */
using Engine;

namespace Brindlecove;

/// <summary>The light in which somebody new appears: the screen goes white, and rays turn behind them.</summary>
public sealed class TQGachaRevealAnimation : Component
{
    public readonly ColorBox whiteWall = new(Color.White) { Inset = 0, Alpha = 0, Touchable = false };
    public readonly Sprite lightingEffect = new("lightrays") { Touchable = false, Active = false, Components = { new TweenRotation { To = new(0, 0, 360), Duration = 30, Repeat = Repeat.Loop, Enabled = true } } };

    Routine? animationJob;

    public void Init()
    {
        Reset();
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.gachaReveal);
        animationJob = Run(Steps());
    }

    public void Reset()
    {
        animationJob?.Stop();
        whiteWall.Node.FadeTo(0, 0);
        lightingEffect.Active = false;
    }

    protected override void Listen() => Hear(ref TQActionManager.Gacha.OnLightingAnimationFinished, LightingAnimationFinished);

    IEnumerator<Wait> Steps()
    {
        yield return 1.15f;
        // The wall is full after 1.15 + 0.15 = 1.3 seconds, when TQGachaRevealedMobster opens its
        // ball. The rays are switched on behind the white, so nobody sees them start.
        yield return whiteWall.Node.FadeTo(1, 0.15f);
        (lightingEffect.Active, lightingEffect.Alpha) = (true, 1);
        lightingEffect.Scale = 0.4f;
        lightingEffect.Node.ScaleTo(2.2f, 0.5f).With(Ease.OutCubic);
        yield return whiteWall.Node.FadeTo(0, 0.5f);
        yield return 0.8f;
        TQActionManager.Gacha.OnLightingAnimationFinished?.Invoke();
    }

    void LightingAnimationFinished() => lightingEffect.Node.FadeTo(0.35f, 0.6f);
}
