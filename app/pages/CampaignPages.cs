/*
 * Fills the quest manager from sample startup data, if there is one, and opens the task map as a
 * popup over the sample town.
 */
using Engine;

namespace Brindlecove.App;

static class CampaignPages
{
    [Page("Map")]
    public static Node Map()
    {
        var town = SamplePlayer.Make();
        TQQuestManager.instance?.Init(SamplePlayer.Startup(null));
        var map = TQTaskMap.Make();
        TQPopupManager.Open(map.Node.Get<TQPopup>()!);
        return town;
    }
}
