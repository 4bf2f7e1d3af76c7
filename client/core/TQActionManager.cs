/*
 * Connects features that do not know each other: one raises a static delegate field, and the
 * handlers added to it run before the raiser goes on. The fields are plain delegates and not C#
 * events, so any code can raise them, and a = in place of += throws out the handlers of others.
 * GameState.Reset calls Clear, which finds the fields by reflection. GameState.Reload does not, so
 * handlers outlive a reload unless their owners take them away.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The events by which the features tell one another what happened, in groups. Main thread only.
/// Whoever listens adds its handlers in OnEnable and takes them away in OnDisable: <c>TQActionManager.Scene.OnCity += Refresh;</c>
/// Whoever tells calls <c>TQActionManager.Scene.OnCity?.Invoke();</c>, which runs them at once, in the order they came.
/// </summary>
public static class TQActionManager
{
    /// <summary>Touches of the world, one event for each number of fingers: element 0 is for one finger.</summary>
    public static class Controls
    {
        /// <summary>
        /// readonly fixes the array but not its elements, so OnTap[0] += handler works. The index
        /// is the number of fingers less one: OnTap[2] is for three fingers, and 4 is the highest
        /// index. Clear empties these arrays in place, because a readonly field cannot be set to
        /// null.
        /// </summary>
        public static readonly Action<TCKTouchData>?[]
            OnAnyTap = ForEachCount(), OnTap = ForEachCount(),
            OnStartHold = ForEachCount(), OnKeepHold = ForEachCount(), OnReleaseHold = ForEachCount(),
            OnStartDrag = ForEachCount(), OnKeepDrag = ForEachCount(), OnReleaseDrag = ForEachCount(),
            OnFlick = ForEachCount(), OnDoubleTap = ForEachCount();

        /// <summary>By how much the fingers came closer in this frame.</summary>
        public static Action<float>? OnPinch;
        public static Action? OnBackButton;

        /// <summary>
        /// Makes a new array at each call, so that no two gestures share their handlers. Its five
        /// elements start as null, which means that nobody listens.
        /// </summary>
        static Action<TCKTouchData>?[] ForEachCount() => new Action<TCKTouchData>?[5];
    }

    public static class Town
    {
        /// <summary>None when nothing is picked any more.</summary>
        public static Action<TQBuilding?>? OnBuildingSelect;
        public static Action<TQStaticBuilding>? OnStaticBuildingSelect;
        public static Action? PlaceBuilding;
        public static Action<TQBuilding>? OnCollectFromBuilding;
        public static Action? OnBuildingDragStart, OnBuildingDragEnd;
        /// <summary>
        /// Building.OnObstacleRemoved is a separate field without an argument. Raising one does not
        /// raise the other, so a listener has to choose the one that its raiser uses.
        /// </summary>
        public static Action<TQObstacle>? OnObstacleRemoved;
    }

    public static class Loading
    {
        /// <summary>
        /// With ?.Invoke nothing happens while nobody listens, and the arguments are not even
        /// worked out. A handler added after the raising is not told later, so it has to be there
        /// beforehand.
        /// </summary>
        public static Action<StartupResponseProto>? OnStartup;
        public static Action? OnBuildingsLoaded;
    }

    public static class Popup
    {
        public static Action<TQPopup>? OnPopup;
        public static Action<int>? ClosePopupLayer;
        /// <summary>
        /// ZIVLoader raises CloseAllPopups when it starts the game over, before it replaces the
        /// scene, and when the player puts off a minor update, before the start goes on.
        /// </summary>
        public static Action? CloseTopPopupLayer, CloseAllPopups;
        public static Action<int>? OnPopupLayerClosed;

        /// <summary>A banner with this text.</summary>
        public static Action<string>? DisplayRedError, DisplayGreenError, DisplayOrangeError, DisplayPurpleError, DisplayBlueError;
    }

    public static class ActionsForTesting
    {
        public static Action<string>? OnIAPButtonClicked;
    }

    public static class UI
    {
        public static Action<Engine.Camera>? OnCameraResize;

        /// <summary>The new amount of a resource: <c>UI.OnChangeResource[ResourceType.Cash] += Show;</c></summary>
        public static readonly ResourceEvents OnChangeResource = new();
        /// <summary>
        /// All handlers get the same dictionary object. Whoever changes it changes what the
        /// handlers after it see, so treat it as read-only and copy what has to be kept.
        /// </summary>
        public static Action<Dictionary<ResourceType, int>>? OnSetResourceMaxima;
        public static Action? OnCameraLockButton, OnCameraSnapButton;
        public static Action<TQFullQuest>? OnQuestEntryClicked;
        public static Action? OnReorganizeHealQueue;
        public static Action<ReceivedGroupChatResponseProto>? OnGroupChatReceived;
        public static Action<PrivateChatPostResponseProto>? OnPrivateChatReceived;
        public static Action? OnRequestsAcceptOrReject, OnDialogueClicked;
        public static Action<int>? OnChangeClanIcon;
        /// <summary>
        /// QuickStartupRequest raises OnStrengthRecalculate as its last step, when the new state
        /// and the resources are in force, so handlers may read the managers' new values.
        /// </summary>
        public static Action? OnLevelUp, OnStrengthRecalculate;
        public static Action<GoonScreenMode>? UpdateTopIcon;
        public static Action<int>? AvatarMonsterUpdated;
        public static Action? OnTimerUpdate;
        public static Action<ResponseStatus>? OnClanGiftClaim;
        public static Action? OnDailyBonusClaimed;
    }

    public static class Gacha
    {
        public static Action? OnPurchaseBoosterSucces, OnPurchaseBoosterFail, OnLightingAnimationFinished;
    }

    public static class Goon
    {
        public static Action<PZMonster>? OnMonsterAddTeam, OnMonsterRemoveTeam, OnMonsterAddQueue, OnMonsterRemoveQueue;
        public static Action? OnTeamChanged, OnHealQueueChanged, OnEnhanceQueueChanged, OnStartEnhance, OnEnhanceComplete, OnEnhanceCollected;
        public static Action<PZMonster>? OnMonsterFinishHeal;

        /// <summary>The uuid of the player's record of the Zindle.</summary>
        public static Action<string>? OnMonsterRemovedFromPlayerInventory;
        public static Action<PZMonster>? OnEvolutionComplete;
        public static Action? OnEvolutionStart;
        public static Action<PZMonster>? OnFinishFeeding;
        public static Action? OnFinishSelling;
        public static Action<PZMonster>? OnFinishCombining;
        public static Action? OnMonsterListChanged;
    }

    public static class Building
    {
        public static Action<TQBuilding>? OnBuildingUpgradeBegin, OnBuildingUpgradeComplete, OnBuildingPurchased;
        public static Action? OnObstacleRemoved, OnObstacleStartRemoving;
    }

    public static class Cam
    {
        public static Action? OnCameraChangeOrientation;
    }

    public static class Quest
    {
        public static Action<TQBuilding>? OnStructureUpgraded;
        public static Action? OnTaskCompleted;

        /// <summary>The resource and how much of it.</summary>
        public static Action<ResourceType, int>? OnMoneyCollected;

        /// <summary>The counts of the battle, and whether it was against another player.</summary>
        public static Action<BattleStats, bool>? OnBattleFinish;
        /// <summary>
        /// Three separate events of one type. The compiler accepts a handler on the wrong one,
        /// since only the field tells what the number means.
        /// </summary>
        public static Action<int>? OnMonsterEnhanced, OnLeagueJoined, OnMonstersSold;
    }

    public static class Dungeon
    {
        public static Action? OnBeginEventDungeonSuccess;
    }

    public static class Pvp
    {
        /// <summary>The cash and the oil won.</summary>
        public static Action<int, int>? OnPvpVictory;
    }

    public static class Puzzle
    {
        public static Action<PZMonster>? OnDeploy;
        public static Action<int>? OnTurnChange, OnComboChange;
        public static Action? OnNewPlayerRound, OnDragFinished, OnGemMatch;
        public static Action<PZGem>? OnGemPressed;
        public static Action? OnGemSwapSuccess, OnResultScreen, ForceHideSwap, ForceShowSwap, ForceShowDeployPopup;
        public static Action? OnHideUIWhileLoading, OnBattleComplete, OnPieceCollected, ForceOpenElementalInfo;
        public static Action<bool>? TogglePvPLoad;
    }

    public static class Skill
    {
        public static Action<SkillProto, PZCombatUnit>? OnSkillDeactivated, OnSkillActivated;
        public static Action<bool>? OnSkillApplied;
        public static Action<PZSkillIconData>? OnSkillShowIconEffect, OnSkillHideIconEffect;
    }

    /// <summary>The view that was entered: the town, or the battle.</summary>
    public static class Scene
    {
        /// <summary>
        /// At the start of the game OnCity comes after the player's city is loaded and the bar is
        /// full, but before is_Loading becomes false. A handler that checks ZIVLoader.is_Loading
        /// still sees true at that moment. A new or unfinished player goes into the tutorial
        /// instead, and that path of the start does not raise it.
        /// </summary>
        public static Action? OnCity, OnPuzzle;
    }

    public static class Clan
    {
        public static Action<string, UserClanStatus, int>? OnPlayerClanChange;
        public static Action<FullUserClanProto>? FullUpdateClan;
        public static Action<MinimumClanProto>? MinimumUpdateClan;
        public static Action<int>? OnCreateClan;
        public static Action<AttackClanRaidMonsterResponseProto>? OnRaidBegin, OnRaidMonsterAttacked, OnRaidMonsterDied;
        /// <summary>
        /// The bool is passed by position and has no name here, so look at the raiser before
        /// relying on its meaning. The same goes for the two events below.
        /// </summary>
        public static Action<EndClanHelpResponseProto, bool>? OnEndClanHelp;
        public static Action<SolicitClanHelpResponseProto, bool>? OnSolicitClanHelp;
        public static Action<GiveClanHelpResponseProto, bool>? OnGiveClanHelp;
        public static Action<int>? OnUpdateNumberOfAvailableHelpRequests;

        /// <summary>Somebody has helped the player, or helps count no more: what takes its time is done at another moment.</summary>
        public static Action? OnMyHelpsChanged;
        public static Action<RetrieveClanDataResponseProto>? OnRetrieveClanData;
    }

    public static class Tutorial
    {
        public static Action? OnTutorialContinue, OnInputUsername;
        public static Action<bool>? OnMakeFacebookDecision;
        public static Action? RecheckTutorial, CheckSlotTutorial, RecheckDailyLogin;
    }

    public static class Map
    {
        public static Action<TaskMapElementProto, TQMapTaskButton.TaskStatusType>? OnMapTaskClicked;
    }

    public static class MiniJob
    {
        public static Action? OnMiniJobRestock;
        public static Action<UserMiniJobProto>? OnMiniJobBegin;
        public static Action? OnMiniJobBeginResponse, OnMiniJobGemsComplete, OnMiniJobComplete, OnMiniJobRedeem;
        public static Action? OnMiniJobRefreshBegin, OnMiniJobRefreshResponse;
    }

    public static class Facebook
    {
        public static Action? OnLoginSucces, OnLoginFail, OnLoadFriends;
        /// <summary>
        /// Four strings in a row: the compiler does not notice when two are swapped, so raiser and
        /// handlers must keep to the same order.
        /// </summary>
        public static Action<string, string, string, string>? OnStartUpWithFB;
        public static Action? OnStartUpWithFBFailed;
        public static Action<string[]>? OnFriendsInvited;
        public static Action<TQFacebookFriend>? OnFriendDetailFetch;
    }

    public static class Residence
    {
        public static Action? OnFBInviteForSlotSent, OnFBInviteForSlotCancelled;
    }

    public static class Items
    {
        public static Action? OnRedeemSeecretGift;
        /// <summary>
        /// Each handler runs through the sequence by itself. If it is a lazy query, it is worked
        /// out again for each of them, and may give other items when its source has changed in
        /// between.
        /// </summary>
        public static Action<IEnumerable<UserItemProto>>? OnUserItemsUpdated;
        public static Action? OnSpeedUpUsed;
    }

    public static class ResponseHandlers
    {
        /// <summary>A player record that the server pushed is in force now.</summary>
        public static Action<FullUserProto>? OnUpdateUserClient;
    }

    public static class Research
    {
        public static Action<ResearchProto>? OnResearchStart, OnResearchComplete;
    }

    public static class BattleItems
    {
        public static Action? OnBattleItemQueueUpdate, OnBattleItemsComplete, OnBattleItemsDiscard, UpdateProgressBar;
        public static Action<UserBattleItem>? OnBattleItemUse, OnBattleItemAnimate;
        public static Action? OnBattleItemHideAnimate, OnUpdateBattleItemsBadgeCount;
    }

    public static class Hospital
    {
        public static Action? OnHospitalTimersStarted;
    }

    public static class BoardBuilder
    {
        public static Action<PvpBoardObstacleProto>? OnDragBoardElement;
        public static Action? OnDragBoardElementEnd;
        public static Action<int>? OnCurrentPowerChanged;
    }

    public static class MiniEvent
    {
        /// <summary>
        /// These carry no argument. One name covers both available and redeemed, so a handler has
        /// to look up for itself which of the two it was.
        /// </summary>
        public static Action? OnMiniEventAvailable, OnMiniEventUnAvailable, OnMiniEventEnded, OnMiniEeventTierRewardAvailableOrRedeemed, OnPointsEarned;
    }

    public static class IAP
    {
        /// <summary>
        /// The two outcomes have different signatures, as only the failure also brings the
        /// IAPComboObject. One method cannot be added to both, and whoever waits for an end of
        /// either kind needs two handlers.
        /// </summary>
        public static Action<InAppPurchaseResponseProto>? OnIAPVerificationSuccess;
        public static Action<InAppPurchaseResponseProto, IAPComboObject>? OnIAPVerificationFail;
    }

    public static class Terms
    {
        public static Action? OnTermsAccepted;
    }

    public static class GoonInfo
    {
        public static Action<bool>? OnGoonInfoPopupStatus;
    }

    public static class ClanEvent
    {
        public static Action? ClanEventIsAvailable, ClanEventTierAvailableOrRedeemed, ClanEventHasEnded, ClanEventIsUnavailable;
    }

    public static class SolvaneEvents
    {
        /// <summary>
        /// The advertising id, and whether tracking is enabled. It is raised for an empty id too;
        /// TQWhiteboard.advertisementId is null then, and the stored id stays as it was. ZIVLoader
        /// asks for the id only while the whiteboard has none, so a later start in the same process
        /// may pass without this event.
        /// </summary>
        public static Action<string, bool>? OnAdvertisementIdRetrieved;
    }

    public static class AdEvents
    {
        public static Action? AdContentReady;
        public static Action<bool>? ToggleAdButton;
        public static Action? UnclaimedRewardsUpdate;
        public static Action<int>? ClaimedRewardGems;
        public static Action? RefreshAdButton;
    }

    /// <summary>Takes all handlers away.</summary>
    internal static void Clear()
    {
        // GetNestedTypes and GetFields without arguments find only what is public, and only groups
        // directly inside this class. A private field, or a group nested within a group, would
        // keep its handlers through a reset. A new public field in a group is found without being
        // listed anywhere.
        foreach (var field in typeof(TQActionManager).GetNestedTypes().SelectMany(group => group.GetFields()))
        {
            // The arrays and the ResourceEvents stay the same objects and are emptied inside,
            // since their fields are readonly. Everything else is taken for a plain delegate field
            // and set to null: Scene.OnCity with three handlers ends as null, and raising it does
            // nothing. A const, or a readonly field of another type, would make SetValue throw and
            // leave the remaining fields uncleared, so a new kind of holder needs its own branch
            // here.
            if (field.GetValue(null) is Array counts) Array.Clear(counts);
            else if (field.GetValue(null) is ResourceEvents resources) resources.Clear();
            else field.SetValue(null, null);
        }
    }
}
