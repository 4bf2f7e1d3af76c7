using Engine;

namespace Brindlecove.App;

/// <summary>What the buildings for Zindles show in the town.</summary>
static class CarePages
{
    [Page("CareTown")]
    static Node Town() => SampleTown.Make(SamplePlayer.Startup(), [830, 405, 400, 1005]);
}
