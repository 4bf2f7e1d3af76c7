/*
 * Opens the research screen over the sample town; Tree calls Domains first, as
 * TQResearchScreen.Instance must be there before it can go to a tree.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

static class ResearchPages
{
    [Page("Research")]
    public static Node Domains()
    {
        var town = SamplePlayer.Make();
        TQGoonScreen.Open(GoonScreenMode.SELECT_RESEARCH);
        return town;
    }

    [Page("ResearchTree")]
    public static Node Tree()
    {
        var town = Domains();
        TQResearchScreen.Instance!.GotoResearchTreeScreen(ResearchDomain.Battle);
        return town;
    }
}
