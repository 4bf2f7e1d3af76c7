namespace Brindlecove;

[Pending("the bar that shows the player's strength")]
public static class TQExpBar
{
    /// <summary>The player's strength as last counted.</summary>
    public static long current;
}
