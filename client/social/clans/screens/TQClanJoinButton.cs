/*
 * A single button whose meaning follows from the squad and the player's state. Init picks the
 * mode, and Do acts on it when tapped. Each request first calls Wait, which blocks the button and
 * returns the callback that frees it and runs Init again. While enabled, the button also runs Init
 * on every game state notice, so Init must be harmless to repeat, even in the middle of a request.
 */
using Com.Sorvik.Proto;
using Talcor;
using Texts = Brindlecove.StringConstants.ClanActionsOptions;

namespace Brindlecove;

public enum JoinButtonMode { JOIN, REQUEST, CANCEL, LEAVE, DISABLED, EDIT }

/// <summary>What the player can do about one squad: join it, apply, take that back, leave it, or change it.</summary>
public sealed class TQClanJoinButton : MenuButton
{
    /// <summary>Beside a button that changes the squad stands one that leaves it.</summary>
    readonly MenuButton? leaveButton;

    public TQClanJoinButton(MenuButton? leaveButton = null) : base("green")
    {
        (Style, this.leaveButton) = (Styles.White(22), leaveButton);
        leaveButton?.OnClick = ConfirmLeavePopup;
        OnClick = Do;
    }

    public JoinButtonMode mode { get; private set; }

    public FullClanProtoWithClanSize? clan { get; private set; }

    /// <summary>Joining a squad needs a house for it, finished or not.</summary>
    public static bool HasHouse => TQBuildingManager.clanHouse is not null;

    public static bool IsFull(FullClanProtoWithClanSize clan) => clan.ClanSize >= TQWhiteboard.constants!.ClanConstants.MaxClanSize;

    public void Init(FullClanProtoWithClanSize clan)
    {
        // Waiting belongs to one squad. For the same squad it is kept, so a state update does not
        // free the button before the answer.
        if (this.clan?.Clan.ClanUuid != clan.Clan.ClanUuid) Waits = false;
        this.clan = clan;
        var (uuid, isInClan) = (clan.Clan.ClanUuid, TQClanManager.userClanUuid.Length > 0);
        leaveButton?.Active = false;
        // Whoever has founded one without a house can still leave it.
        Active = isInClan ? uuid == TQClanManager.userClanUuid : HasHouse;
        if (!Active) return;
        // The order matters. Cancel comes before Full, so an application to a squad that has
        // filled up can still be taken back. If the squad has opened to everyone meanwhile, an
        // earlier request no longer counts and Join is offered.
        if (isInClan) Set(TQClanManager.IsLeading ? JoinButtonMode.EDIT : JoinButtonMode.LEAVE, "green", TQClanManager.IsLeading ? "Edit" : "Leave");
        else if (TQClanManager.instance!.HasRequestedClan(uuid) && clan.Clan.RequestToJoinRequired) Set(JoinButtonMode.CANCEL, "red", "Cancel");
        else if (IsFull(clan)) Set(JoinButtonMode.DISABLED, "grey", "Full");
        else if (clan.Clan.RequestToJoinRequired) Set(JoinButtonMode.REQUEST, "red", "Request");
        else Set(JoinButtonMode.JOIN, "green", "Join");
        if (leaveButton is null) return;
        leaveButton.Active = mode == JoinButtonMode.EDIT;
        // Moves up to make room for the leave button below.
        Bottom = leaveButton.Active ? 90 : 54;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        MessageBroker.Subscribe(Messages.GAMESTATE_UPDATE_NOTIFICATION, LookAnew);
        // Notices were missed while the button was disabled, so it catches up at once.
        LookAnew();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        MessageBroker.UnSubscribe(Messages.GAMESTATE_UPDATE_NOTIFICATION, LookAnew);
    }

    void LookAnew(string topic = "", Dictionary<string, object?>? given = null)
    {
        if (clan is not null) Init(clan);
    }

    void Set(JoinButtonMode mode, string tone, string text)
    {
        (this.mode, Tone, Text) = (mode, tone, text);
        // While an answer is pending, Usable is left alone; the Init after the answer sets it.
        if (!Waits) Usable = mode != JoinButtonMode.DISABLED;
    }

    void Do()
    {
        switch (mode)
        {
            case JoinButtonMode.JOIN or JoinButtonMode.REQUEST: DoJoinOrRequest(); break;
            case JoinButtonMode.CANCEL: TQClanManager.instance!.RetractJoinRequest(clan!.Clan.ClanUuid, Wait()); break;
            case JoinButtonMode.LEAVE: ConfirmLeavePopup(); break;
            case JoinButtonMode.EDIT: TQClanPopup.Instance.GoToEdit(clan!.Clan); break;
        }
    }

    void DoJoinOrRequest()
    {
        // The squad and the mode are noted before the request, since both may be different when
        // the answer comes.
        var (squad, joins, answered) = (clan!, mode == JoinButtonMode.JOIN, Wait());
        TQClanManager.instance!.JoinOrApplyToClan(squad.Clan.ClanUuid, isDone =>
        {
            answered(isDone);
            // The list may have been out of date, so it is to be searched anew next time.
            if (!isDone) TQClanPopup.Instance.ForgetList();
            else if (joins) TQSolvaneManager.instance?.RecordSquadJoin(squad.Clan.Name, squad.ClanSize);
            else TQSolvaneManager.instance?.RecordSquadJoin(squad.Clan.Name);
        });
    }

    /// <summary>Waits for the answer to what is asked now. By then the button may stand for another squad.</summary>
    Action<bool> Wait()
    {
        var squad = clan!;
        Waits = true;
        return _ =>
        {
            // The button shows another squad by now, and Init has already ended the waiting for
            // this one.
            if (clan!.Clan.ClanUuid != squad.Clan.ClanUuid) return;
            // Has to come before Init, because Set leaves Usable alone while waiting.
            Waits = false;
            Init(clan);
        };
    }

    void ConfirmLeavePopup()
    {
        // The last member is told that the squad will be deleted, but the request is the same as
        // for leaving. A leader with others in the squad only gets a message about handing over
        // and cannot leave from here.
        if (clan!.ClanSize <= 1) TQPopupManager.Ask(Texts.DELETE_HEADER, Texts.DELETE_MESSAGE, Texts.DELETE, DoLeave);
        else if (TQClanManager.CurrentClanStatus != UserClanStatus.Leader) TQPopupManager.Ask(Texts.LEAVE_HEADER, Texts.LEAVE_MESSAGE, Texts.LEAVE, DoLeave);
        else TQPopupManager.CreatePopup(Texts.TRANSFER, Texts.TRANSFER_OWNERSHIP, ["Ok"], ["greymenuoption"], [Close], "green", b_localiseText: false, topCloseButton: false);

        static void Close() => TQActionManager.Popup.CloseTopPopupLayer?.Invoke();

        void DoLeave()
        {
            // The name is taken now, as clan may be another squad by the time of the answer.
            var (name, answered) = (clan.Clan.Name, Wait());
            TQClanManager.instance!.LeaveClan(isDone =>
            {
                answered(isDone);
                if (isDone) TQSolvaneManager.instance?.RecordSquadLeave(name);
            });
        }
    }
}
