using Engine;

namespace Brindlecove;

/// <summary>The screens of the town that others open by name; each puts itself here.</summary>
public sealed class ScenePopups
{
    public Node? goonScreen, clanPopup, raidScreen, raidTeamPopup, loadingScreenBlocker, hirePopup, chatPopup, questPopup, cityGeneric, puzzleGeneric,
        goonInfoPopup, profilePopup, buildingMenu, puzzleMonsterInfoPopup, pushPopup, leaderboardPopup, inGameScreenBlocker, clanLeaderboardPopup,
        attackMap, gachaPopup;
}
