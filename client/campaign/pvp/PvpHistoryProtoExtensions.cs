using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A battle between players, as the one sees it who looks at it.</summary>
public static class PvpHistoryProtoExtensions
{
    extension(PvpHistoryProto battle)
    {
        public bool UserIsAttacker => string.Equals(battle.Attacker?.UserUuid, TQWhiteboard.localMup?.UserUuid, StringComparison.OrdinalIgnoreCase);

        public bool UserWon => battle.UserIsAttacker == battle.AttackerWon;

        public string Message => $"Your {(battle.UserIsAttacker ? "Offense" : "Defense")} {(battle.UserWon ? "Won" : "Lost")}";

        /// <summary>The other side.</summary>
        public MinimumUserProto OtherUser
        {
            get
            {
                var other = battle.UserIsAttacker ? battle.Defender : battle.Attacker;
                return new() { UserUuid = other.UserUuid, Name = other.Name, AvatarMonsterId = other.AvatarMonsterId, Clan = other.Clan };
            }
        }

        /// <summary>Who is shown as the author in the chat: whoever attacked.</summary>
        public MinimumUserProto Sender => battle.UserIsAttacker ? TQWhiteboard.localMup! : battle.OtherUser;

        public DateTime Date => TQUtil.getUTCDate(battle.BattleEndTime);

        public Color BottomViewTextColor => new(1, 0.89411765f, 0);

        /// <summary>It stands in the chat as if the attacker had written it.</summary>
        public PrivateChatPostProto PrivateChat => new()
        {
            Poster = battle.Sender, Recipient = TQWhiteboard.localMup, TimeOfPost = battle.BattleEndTime, Content = battle.Message,
        };

        public bool IsRead => battle.PrivateChat.IsRead;

        public void MarkAsRead() => battle.PrivateChat.MarkAsRead();

        /// <summary>Visits the attacker back.</summary>
        public void RevengeClicked()
        {
            if (!TQUtil.PreBattleCheck()) return;
            TQActionManager.Popup.CloseAllPopups?.Invoke();
            var fight = PZCombatManager.instance!;
            (fight.pvpMode, fight.CurrentBattleMode) = (true, BATTLE_MODE.REVENGE);
            TQActionManager.Scene.OnPuzzle?.Invoke();
            TQWhiteboard.pvpHistory = battle;
            battle.ExactedRevenge = true;
            fight.RevengeClicked(battle.Attacker.UserUuid);
        }
    }
}
