using Engine;

namespace Brindlecove.App;

/// <summary>All about one Zindle.</summary>
static class ZindlePages
{
    [Page("Zindle", "Scorchador"), Page("ZindleHurt", "Kerploosh"), Page("ZindleLocked", "Vampompous")]
    static Node Info(string name)
    {
        var town = SamplePlayer.Make();
        TQGoonInfoPopup.Open(SamplePlayer.Find(name));
        return town;
    }

    /// <summary>More room in a residence where one friend or gem has made some already.</summary>
    [Page("Hire")]
    static Node Hire()
    {
        var town = SamplePlayer.Make();
        var residence = SampleTown.Find(704);
        residence.userStructProto!.FbInviteStructLvl = 1;
        TQHirePopup.Open(residence);
        return town;
    }

    /// <summary>What a player sees who has reached a level.</summary>
    [Page("LevelUp")]
    static Node LevelUp()
    {
        var town = SamplePlayer.Make();
        town.Children.Add(new Panel { Name = "TownUi", Children = { BuildersCorner.Make(), TownHud.Make() } }.Node);
        TQActionManager.UI.OnLevelUp?.Invoke();
        return town;
    }
}
