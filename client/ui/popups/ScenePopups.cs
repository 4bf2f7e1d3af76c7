using Engine;

namespace Brindlecove;

/// <summary>The screens of the town that others open by name; each puts itself here.</summary>
public sealed class ScenePopups
{
    public Node? goonScreen, clanPopup, raidScreen, raidTeamPopup, loadingScreenBlocker, chatPopup, questPopup, cityGeneric, puzzleGeneric,
        profilePopup, pushPopup, leaderboardPopup, inGameScreenBlocker, clanLeaderboardPopup,
        attackMap;
}
