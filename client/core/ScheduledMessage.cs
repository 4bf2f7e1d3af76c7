namespace Brindlecove;

/// <summary>A banner that waits for its turn: the text, the word for its colour, and the pictures of its ends and its middle.</summary>
public sealed record ScheduledMessage(string text, string color, string capName, string middleName)
{
    /// <summary>The sound it comes with; none for most.</summary>
    public string? clip { get; private set; }

    public void SetAudioClip(string clip) => this.clip = clip;
}
