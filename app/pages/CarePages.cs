using Engine;

namespace Brindlecove.App;

/// <summary>What the buildings for Zindles show in the town.</summary>
static class CarePages
{
    [Page("CareTown")]
    static Node Town() => SampleTown.Make(SamplePlayer.Startup(), [902, 405, 400, 830]);

    /// <summary>Two hospitals, with arrows between them.</summary>
    [Page("Hospitals")]
    static Node Hospitals()
    {
        var town = Town();
        if (UWSNetworkManager.Instance is null) Game.Root.Add(new UWSNetworkManager { Enabled = false });
        TQGoonScreen.Open(GoonScreenMode.HEAL);
        return town;
    }

    /// <summary>The laboratory, with nobody in it, or with those who are fed and eaten.</summary>
    [Page("Enhance", false, false)]
    [Page("Enhancing", true, false)]
    [Page("Enhanced", true, true)]
    static Node Laboratory(bool isRunning, bool isDone)
    {
        var town = SamplePlayer.Make();
        if (UWSNetworkManager.Instance is null) Game.Root.Add(new UWSNetworkManager { Enabled = false });
        var running = TQEnhancementManager.instance!.currEnhancement!.Clone();
        running.BaseMonster.EnhancingComplete = isDone;
        TQEnhancementManager.instance.Init(isRunning ? running : null);
        TQGoonScreen.Open(GoonScreenMode.PICK_ENHANCE);
        return town;
    }

    /// <summary>The evolution chamber, with nobody in it, or with a pair.</summary>
    [Page("Evolve", false)]
    [Page("Evolving", true)]
    static Node EvoChamber(bool isRunning)
    {
        var town = SamplePlayer.Make();
        if (UWSNetworkManager.Instance is null) Game.Root.Add(new UWSNetworkManager { Enabled = false });
        if (!isRunning) TQEvolutionManager.instance!.Init(null);
        TQGoonScreen.Open(GoonScreenMode.PICK_EVOLVE);
        return town;
    }
}
