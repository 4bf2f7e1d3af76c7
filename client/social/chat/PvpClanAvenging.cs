using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A squad mate has lost a battle and asks to be avenged.</summary>
public sealed class PvpClanAvenging
{
    /// <summary>The server's name for it; none before it has answered.</summary>
    public string clanAvengeUuid = "";
    public string clanUuid = "";
    public MinimumUserProto attacker = new(), defender = new();
    public long battleEndTime, avengeRequestTime;

    /// <summary>Who has answered.</summary>
    public readonly List<string> avengedUserUuids = [];

    bool isRead;

    public PvpClanAvenging() { }

    public PvpClanAvenging(PvpClanAvengeProto call)
    {
        (clanAvengeUuid, clanUuid, battleEndTime, avengeRequestTime) = (call.ClanAvengeUuid, call.DefenderClanUuid, call.BattleEndTime, call.AvengeRequestTime);
        (attacker, defender) = (call.Attacker ?? new(), call.Defender ?? new());
        avengedUserUuids.AddRange(call.UsersAvenging.Select(user => user.UserUuid));
    }

    public MinimumUserProto Sender => defender;

    public string Message => $"I have been attacked by {attacker.Name}. Please avenge me!";

    public Color BottomViewTextColor => new(1, 0.89411765f, 0);

    /// <summary>When nobody can answer it any more.</summary>
    public long EndTime => avengeRequestTime + TQUtil.MinToMilliseconds(TQWhiteboard.constants?.PvpConstant?.BeginAvengingTimeLimitMins ?? 0);

    public bool IsValid => EndTime > TQUtil.timeNowMillis;

    public bool IsMine => TQWhiteboard.IsMe(defender);

    /// <summary>Each mate has one go; neither side of the battle takes part.</summary>
    public bool CanAttack => TQWhiteboard.localMup?.UserUuid is { } me && attacker.UserUuid != me && defender.UserUuid != me && !avengedUserUuids.Contains(me);

    public bool IsRead => isRead || !CanAttack;

    public void MarkAsRead() => isRead = true;

    public void UpdateInChatBubble(TQChatBubble bubble)
    {
        var cell = bubble.Take<TQChatClanAvengeCell>(TQChatClanAvengeCell.Template);
        cell.UpdateForClanAvenging(this);
        bubble.Init(Sender, avengeRequestTime, Message, cell);
    }

    /// <summary>The player's own call has no name until the server has answered.</summary>
    public bool IsEqual(PvpClanAvenging other) => clanAvengeUuid.Length > 0 && other.clanAvengeUuid.Length > 0
        ? clanAvengeUuid.Equals(other.clanAvengeUuid, StringComparison.OrdinalIgnoreCase)
        : attacker.UserUuid == other.attacker.UserUuid && defender.UserUuid == other.defender.UserUuid;

    public PvpClanAvengeProto ConvertToProto() => new()
    {
        ClanAvengeUuid = clanAvengeUuid, Attacker = attacker, Defender = defender, DefenderClanUuid = clanUuid, BattleEndTime = battleEndTime, AvengeRequestTime = avengeRequestTime,
    };
}
