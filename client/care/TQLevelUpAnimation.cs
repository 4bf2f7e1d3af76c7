/*
 * Shows a short level banner: Play starts it, one routine runs its steps, and either the last step
 * or Hide switches it off again.
 */
using Engine;

namespace Brindlecove;

/// <summary>The banner for every level that a Zindle grows by.</summary>
public sealed class TQLevelUpAnimation : Widget
{
    const float waitSeconds = 0.7f;

    readonly Ribbon band = new("Level Up!", "orange");
    readonly Label level = new("", Styles.White(30)) { Place = new(0, -52) };

    /// <summary>
    /// Kept so that Play and Hide can stop a banner that is still running; otherwise the last step
    /// of an old run would switch off the new banner.
    /// </summary>
    Routine? currCorout;

    public TQLevelUpAnimation()
    {
        (Size, Active) = (new(300, 130), false);
        Children.Add(band);
        Children.Add(level);
    }

    public void Play(int reached)
    {
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.enhanceLevelUp);
        currCorout?.Stop();
        (Active, level.Text) = (true, $"Level {reached}");
        currCorout = Run(Steps());
    }

    public void Hide()
    {
        currCorout?.Stop();
        Active = false;
    }

    // The band springs up, then the level below it; both leave together.
    IEnumerator<Wait> Steps()
    {
        // A fade from an earlier run would otherwise go on pulling down the Alpha that is set to 1
        // next.
        Node.StopTweens();
        (Alpha, band.Scale, level.Scale) = (1, 0.2f, 0);
        yield return band.Node.ScaleTo(1, 0.22f).With(Ease.OutBack);
        yield return level.Node.ScaleTo(1, 0.18f).With(Ease.OutBack);
        yield return Wait.Seconds(waitSeconds);
        yield return Node.FadeTo(0, 0.2f);
        Active = false;
    }
}
