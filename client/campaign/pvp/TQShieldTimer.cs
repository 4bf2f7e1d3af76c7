using Engine;

namespace Brindlecove;

/// <summary>How long nobody can attack the player.</summary>
public sealed class TQShieldTimer : Label
{
    public TQShieldTimer() : base("", Styles.Dark(22)) { }

    protected override void OnEnable()
    {
        base.OnEnable();
        Run(Count());
    }

    // A shield can end early, and a new one can come, while the player looks on.
    IEnumerator<Wait> Count()
    {
        while (true)
        {
            var left = (TQWhiteboard.localUser?.PvpLeagueInfo?.ShieldEndTime ?? 0) - TQUtil.timeNowMillis;
            Text = left > 0 ? TQUtil.TimeStringShort(left) : "NONE";
            yield return Wait.Seconds(1);
        }
    }
}
