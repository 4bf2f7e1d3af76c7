using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>How many of one battle item the player has.</summary>
public sealed class UserBattleItem
{
    public int battleItemId, quantity;

    public BattleItemProto? staticBattleItem => TQDataManager.instance.Get<BattleItemProto>(battleItemId);
}
