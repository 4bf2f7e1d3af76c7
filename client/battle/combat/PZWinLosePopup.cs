using Engine;

namespace Brindlecove;

[Pending("the result of a battle")]
public sealed class PZWinLosePopup : Component
{
    /// <summary>Tells the server of a battle that is lost already, when it does not know yet.</summary>
    public void CheckIfEndBattleNeedsToBeSent() { }

    /// <summary>Leaves the result and goes back to the town.</summary>
    public void OnDoneButton() { }
}
