/*
 * Makes the buttons with which a squad's leaders kick, promote, demote, hand over leadership or
 * answer a request to join. For picks the modes that fit two ranks, and a button built with one of
 * them runs Do when clicked. Do puts a question before kicking and transferring, while the other
 * modes act at once. The actions send their request through TQClanManager and change the row or
 * the list without waiting for the reply, which comes to Answered. The manager's instance must
 * exist by the time of a click.
 */
using Com.Sorvik.Proto;
using Engine;
using Texts = Brindlecove.StringConstants.ClanActionsOptions;

namespace Brindlecove;

public enum OptionButtonMode { KICK, TRANSFER_LEADER, JR_LEADER, CAPTAIN, MEMBER, ACCEPT, REJECT }

/// <summary>
/// One thing that whoever leads a squad can do with a member. It is seen at once; when the server refuses, the squad is fetched anew, which
/// puts it back.
/// </summary>
public sealed class TQClanMemberOptionButton : Button
{
    readonly TQClanMemberEntry entry;
    readonly TQClanDetailScreen listScreen;
    readonly OptionButtonMode mode;

    /// <summary>The row may show somebody else by the time a question is answered.</summary>
    readonly MinimumUserProtoForClans member;

    /// <summary>
    /// The entry must already hold its member, because clanMember is read once, here. Take isGood
    /// from the same pair of For as mode: it picks the colour and the wording for Captain.
    /// </summary>
    public TQClanMemberOptionButton(TQClanMemberEntry entry, TQClanDetailScreen listScreen, OptionButtonMode mode, bool isGood) : base(isGood ? "greensmallbutton" : "redsmallbutton")
    {
        (this.entry, this.listScreen, this.mode, member) = (entry, listScreen, mode, entry.clanMember);
        // Captain can be reached from both sides: a Member rises to it with isGood true and reads
        // "Promote to", a Jr Leader falls to it with false and reads "Demote to".
        var (header, label) = mode switch
        {
            OptionButtonMode.KICK => ("Boot From", "Squad"),
            OptionButtonMode.TRANSFER_LEADER => ("Transfer", "Leadership"),
            OptionButtonMode.JR_LEADER => ("Promote to", "Jr Leader"),
            OptionButtonMode.CAPTAIN => (isGood ? "Promote to" : "Demote to", "Captain"),
            OptionButtonMode.MEMBER => ("Demote to", "Member"),
            OptionButtonMode.ACCEPT => ("Accept", "Requestee"),
            _ => ("Reject", "Requestee"),
        };
        (Name, Size, PressedShift, OnClick) = ($"{header} {label}", new(107, 62), new(0, -3), Do);
        // The English words are the keys for the translation, while Name keeps them untranslated,
        // as in "Boot From Squad".
        Children.Add(new Label(TQLocalizationManager.Get(header), Styles.White(16)) { Place = new(0, 12), Width = 86 });
        Children.Add(new Label(TQLocalizationManager.Get(label), Styles.White(18)) { Place = new(0, -7), Width = 86 });
    }

    /// <summary>
    /// False once the screen has no squad or the row has passed to another member, so that a late
    /// answer does not touch the wrong row.
    /// </summary>
    bool IsShown => listScreen.Clan is not null && entry.Shows(member);

    /// <summary>What a leader of this rank can do with a member of that one, and whether it is good for the member.</summary>
    public static IEnumerable<(OptionButtonMode Mode, bool IsGood)> For(UserClanStatus member, UserClanStatus myRank) => (myRank, member) switch
    {
        (UserClanStatus.Leader, UserClanStatus.JuniorLeader) => [(OptionButtonMode.TRANSFER_LEADER, true), (OptionButtonMode.CAPTAIN, false), (OptionButtonMode.MEMBER, false), (OptionButtonMode.KICK, false)],
        (UserClanStatus.Leader, UserClanStatus.Captain) => [(OptionButtonMode.TRANSFER_LEADER, true), (OptionButtonMode.JR_LEADER, true), (OptionButtonMode.MEMBER, false), (OptionButtonMode.KICK, false)],
        (UserClanStatus.Leader, UserClanStatus.Member) => [(OptionButtonMode.TRANSFER_LEADER, true), (OptionButtonMode.JR_LEADER, true), (OptionButtonMode.CAPTAIN, true), (OptionButtonMode.KICK, false)],
        (UserClanStatus.JuniorLeader, UserClanStatus.Captain) => [(OptionButtonMode.MEMBER, false), (OptionButtonMode.KICK, false)],
        (UserClanStatus.JuniorLeader, UserClanStatus.Member) => [(OptionButtonMode.CAPTAIN, true), (OptionButtonMode.KICK, false)],
        (UserClanStatus.Leader or UserClanStatus.JuniorLeader, UserClanStatus.Requesting) => [(OptionButtonMode.ACCEPT, true), (OptionButtonMode.REJECT, false)],
        _ => [],
    };

    void Do()
    {
        switch (mode)
        {
            case OptionButtonMode.KICK: Ask(Texts.BOOT_MEMBER_HEADER, Texts.BOOT_MEMBER_MESSAGE, Texts.BOOT, DoKick); break;
            case OptionButtonMode.TRANSFER_LEADER: Ask(Texts.TRANSFER_LEADERSHIP_HEADER, Texts.TRANSFER_LEADERSHIP_MESSAGE, Texts.TRANSFER, DoTransferOwner); break;
            case OptionButtonMode.JR_LEADER: DoPromoteDemote(UserClanStatus.JuniorLeader); break;
            case OptionButtonMode.CAPTAIN: DoPromoteDemote(UserClanStatus.Captain); break;
            case OptionButtonMode.MEMBER: DoPromoteDemote(UserClanStatus.Member); break;
            case OptionButtonMode.ACCEPT or OptionButtonMode.REJECT: Answer(mode == OptionButtonMode.ACCEPT); break;
        }
    }

    void Answer(bool accept)
    {
        TQClanManager.instance!.ApproveOrRejectRequestToJoinClan(member.Sender.UserUuid, accept, Answered);
        if (accept)
        {
            // Accepting adds one to the count and keeps the row as a Member; rejecting leaves the
            // count alone and only takes the row away.
            listScreen.Count(1);
            SetRank(UserClanStatus.Member);
        }
        else listScreen.Remove(entry);
    }

    void DoPromoteDemote(UserClanStatus rank)
    {
        TQClanManager.instance!.PromoteDemoteClanMember(member.Sender.UserUuid, rank, Answered);
        SetRank(rank);
    }

    void DoKick()
    {
        TQClanManager.instance!.BootPlayerFromClan(member.Sender.UserUuid, Answered);
        // The request goes out for the remembered member in any case. If the screen has moved on
        // meanwhile, its count and rows no longer concern that member and must stay as they are.
        if (!IsShown) return;
        listScreen.Count(-1);
        listScreen.Remove(entry);
    }

    void DoTransferOwner()
    {
        TQClanManager.instance!.TransferClanOwnership(member.Sender.UserUuid, Answered);
        // Only the options close: neither this method nor Answered sets a new rank on a row.
        entry.CloseOptions();
    }

    void SetRank(UserClanStatus rank)
    {
        // Works on a copy, since changing the record itself would show the new rank to whoever
        // else holds it before the server has agreed.
        var changed = member.Clone();
        changed.ClanStatus = rank;
        entry.Init(changed);
    }

    void Answered(bool isDone)
    {
        // Serves every request of this button, so it cannot tell what to undo and fetches
        // everything instead. On success the row already shows the result.
        if (!isDone) listScreen.Refresh();
    }

    /// <summary>
    /// The name is escaped so that characters in it are not read as markup of the text. The act is
    /// only handed over here, to run later from the popup.
    /// </summary>
    void Ask(string title, string text, string does, Action act) => TQPopupManager.Ask(title, string.Format(text, TextLayout.Escape(member.Sender.Name)), does, act, tone: "orange");
}
