/*
 * Runs the picture and the changing text of the squad war's button. Make joins this component to
 * its ColumnButton; once enabled, it sets the picture and starts an endless routine that hops the
 * icon, then shows the title and the time left in turn. The war is looked up in TQClanEventManager
 * again each round, so a new one needs no new button.
 */
using Engine;

namespace Brindlecove;

/// <summary>The button of the squad war in the town: in turns its name and how long the fight goes on.</summary>
public sealed class TQSquadEventsButton : Component
{
    const int WAIT_FOR_TIME = 5;

    readonly Sprite icon = new() { Size = new(68, 68) };
    ColumnButton button = null!;
    /// <summary>
    /// The picture last asked for, so that a repeated event does not load it again.
    /// </summary>
    string shown = "";

    /// <summary>There is a fight, or something to claim.</summary>
    public static bool IsShown => TQClanEventManager.Instance?.currentTournament is { } war && (!war.hasTournamentEnded || war.pendingRewards is not null);

    public static ColumnButton Make()
    {
        var (wars, icon) = (new TQSquadEventsButton(), new Widget { Size = new(68, 68) });
        icon.Children.Add(wars.icon);
        // The ColumnButton needs the component first, so button stays null until this assignment.
        return wars.button = new ColumnButton("SquadWar", icon) { Components = { wars }, OnClick = static () => TQClanEventLeaderboardPopup.ShowLeaderboard() };
    }

    protected override void Listen() => Hear(ref TQActionManager.ClanEvent.ClanEventIsAvailable, ShowPicture);

    protected override void OnEnable()
    {
        ShowPicture();
        Run(UpdateIconLabels());
    }

    void ShowPicture()
    {
        var picture = TQUtil.StripExtensions(TQClanEventManager.Instance?.currentTournament?.tournament.AnimatedConfig ?? "");
        // Without a war or a picture name the former picture stays.
        if (picture.Length == 0 || picture == shown) return;
        shown = picture;
        TQSpriteUtil.instance?.SetSprite(picture, picture, icon, dontMakePixelPerfect: true);
    }

    IEnumerator<Wait> UpdateIconLabels()
    {
        while (true)
        {
            Run(TQMiniEventButton.Hop(icon.Node));
            yield return Wait.For(button.Tell(static () => TQClanEventManager.Instance?.currentTournament?.tournament.Title ?? "", WAIT_FOR_TIME));
            yield return Wait.For(button.Tell(TimeLeft, WAIT_FOR_TIME));
        }
    }

    /// <summary>
    /// A running fight comes first, so its time shows even while a reward waits. No war at all
    /// reads "ENDED" too.
    /// </summary>
    static string TimeLeft() => TQClanEventManager.Instance?.currentTournament switch
    {
        { hasTournamentEnded: false } war => TQUtil.TimeStringShort(war.secondsTillTournamentEndTime),
        { pendingRewards: not null } => "CLAIM",
        _ => "ENDED",
    };
}
