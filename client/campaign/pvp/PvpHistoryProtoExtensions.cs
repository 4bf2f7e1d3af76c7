/*
 * Adds to a battle record what the chat and the alert list need, seen from the local player's
 * side. Nearly all of it rests on UserIsAttacker, which is worked out on each read by comparing
 * uuids, so nothing extra is stored in the record. The last two methods start the answers to an
 * attack: a call to the squad, or a fight of one's own.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A battle between players, as the one sees it who looks at it.</summary>
public static class PvpHistoryProtoExtensions
{
    extension(PvpHistoryProto battle)
    {
        // Upper and lower case make no difference. A local player who is not the attacker is
        // treated as the defender.
        public bool UserIsAttacker => string.Equals(battle.Attacker?.UserUuid, TQWhiteboard.localMup?.UserUuid, StringComparison.OrdinalIgnoreCase);

        // True if he attacked and the attacker won, or if he defended and the attacker lost: in
        // the second case false equals false.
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

        // Each read of PrivateChat makes a new post, so a mark left only on that object would not
        // be seen here.
        public bool IsRead => battle.PrivateChat.IsRead;

        public void MarkAsRead() => battle.PrivateChat.MarkAsRead();

        public void UpdateInChatBubble(TQChatBubble bubble)
        {
            var cell = bubble.Take<TQChatBattleHistoryCell>(TQChatBattleHistoryCell.Template);
            cell.Init(battle);
            bubble.Init(battle.Sender, battle.BattleEndTime, battle.Message, cell);
            var tone = TQChatBattleHistoryCell.Tone(battle);
            bubble.ChangeBubbleImage(battle.UserWon ? "greenbubble" : "redbubble", tone, tone);
        }

        /// <summary>Asks the squad to visit the attacker.</summary>
        public void AvengeClicked()
        {
            // The pattern fails for a null manager too, so that case gets the same message as
            // being in no squad.
            if (TQClanManager.instance is not { isInClan: true }) TQActionManager.Popup.DisplayRedError?.Invoke("You must be in a clan to request avenging. Join one now!");
            else if (TQChatManager.instance!.clanAvenging.Exists(static call => call.IsMine && call.IsValid)) TQActionManager.Popup.DisplayRedError?.Invoke("You already have a valid clan avenge request. Try again later.");
            else TQChatManager.instance.BeginClanAvenging(battle);
        }

        /// <summary>Visits the attacker back.</summary>
        public void RevengeClicked()
        {
            // Nothing has been changed up to here, so a refusal leaves the popups and the battle
            // mode as they were.
            if (!TQUtil.PreBattleCheck()) return;
            TQActionManager.Popup.CloseAllPopups?.Invoke();
            var fight = PZCombatManager.instance!;
            (fight.pvpMode, fight.CurrentBattleMode) = (true, BATTLE_MODE.REVENGE);
            TQActionManager.Scene.OnPuzzle?.Invoke();
            // Set before the fight is started below, so that the battle to be revenged is already
            // known by then.
            TQWhiteboard.pvpHistory = battle;
            fight.RevengeClicked(battle.Attacker.UserUuid);
        }
    }
}
