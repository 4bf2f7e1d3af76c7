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
}
