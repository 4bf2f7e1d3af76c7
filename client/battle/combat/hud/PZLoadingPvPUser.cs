/*
 * Shows a plate that waits beside its place and slides in while TogglePvPLoad says true, with dots
 * that count up behind the words. ToggleState moves the plate and owns the one routine that writes
 * the label.
 */
using Engine;

namespace Brindlecove;

/// <summary>Slides in while an opponent is looked for.</summary>
public sealed class PZLoadingPvPUser : Sprite
{
    const float Slides = 0.4f, Step = 0.5f, Away = 460;

    static readonly string[] loadingString = ["Searching for players", "Searching for players.", "Searching for players..", "Searching for players..."];

    readonly Label loadingLabel = new(loadingString[0], Styles.White(24)) { Left = 26, Pivot = Pivots.Left };
    Routine? running;

    public PZLoadingPvPUser() : base("unitplate")
    {
        Size = new(340, 56);
        Place = new(Away, 0);
        Children.Add(loadingLabel);
    }

    protected override void Listen() => Hear(ref TQActionManager.Puzzle.TogglePvPLoad, ToggleState);

    void ToggleState(bool shown)
    {
        Node.MoveTo(new System.Numerics.Vector2(shown ? 0 : Away, 0), Slides).With(shown ? Ease.OutBack : Ease.InQuad);
        // Count has no end of its own. Without this stop, a second true would leave two routines
        // writing the same label.
        running?.Stop();
        running = shown ? Run(Count()) : null;
    }

    IEnumerator<Wait> Count()
    {
        for (var i = 0; ; i = (i + 1) % loadingString.Length)
        {
            loadingLabel.Text = loadingString[i];
            yield return Wait.Seconds(Step);
        }
    }
}
