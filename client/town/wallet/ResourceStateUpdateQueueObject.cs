using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>What the wallet held at some moment, to be put back as it was.</summary>
public sealed class ResourceStateUpdateQueueObject(int cash, int oil, int gacha_credits, int gems) : GameStateUpdate
{
    public override void Undo() { }

    public override void Update()
    {
        var wallet = TQResourceManager.resources;
        (wallet[ResourceType.Cash], wallet[ResourceType.Oil]) = (cash, oil);
        (wallet[ResourceType.GachaCredits], wallet[ResourceType.Gems]) = (gacha_credits, gems);
        TQResourceManager.TellAll();
    }
}
