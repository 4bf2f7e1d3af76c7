/*
 * Turns a goal of an event into an action that takes the player where it can be earned, or into
 * null, in which case the goal's row gets no GO button. Except on the way into a battle, the
 * actions close the open popups before they lead anywhere. For a goal tied to a building,
 * OpenScreen looks the building up and chooses: its screen if it has a level, the building itself
 * if it is still at level 0, and its card in the shop if there is none.
 */
using Com.Sorvik.Proto;
using Goal = Com.Sorvik.Proto.MiniEventGoalProto.Types.MiniEventGoalType;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>Leads the player from a goal of an event to where it is earned or, when the building for it is missing, to its card in the shop.</summary>
public static class MiniEventWays
{
    /// <summary>The way there; none for what has no place of its own.</summary>
    public static Action? To(Goal goal) => goal switch
    {
        Goal.GainBuildingStrength or Goal.ClanHelp => OpenUpgradeMenu,
        Goal.GainResearchStrength => static () => OpenScreen(StructType.ResearchHouse, GoonScreenMode.SELECT_RESEARCH),
        Goal.SpinBasicGrab => static () => OpenGrab("0"),
        Goal.SpinUltimateGrab or Goal.SpinMulti => static () => OpenGrab("1"),
        >= Goal.EnhanceCommon and <= Goal.EnhanceEpic or Goal.GainEnhanceStrength or Goal.GainEnhanceStrengthFromCakeKid or Goal.EnhanceCakeKidFeeder => OpenLab,
        Goal.ClanDonate or Goal.BattleAvengeWin or Goal.DonateZindleStrength => OpenSquadChat,
        Goal.BattleAvengeRequest or Goal.BattleRevengeWin => OpenAttacks,
        >= Goal.StealCash and <= Goal.PvpCatchEpic or >= Goal.PvpWinAgainstBronze and <= Goal.PvpWinAgainstDiamond => TQPvpBeginButton.Begin,
        >= Goal.CompleteCommonJob and <= Goal.CompleteEpicJob => static () => OpenScreen(StructType.MiniJob, GoonScreenMode.MINIJOB),
        >= Goal.UseHealthPotionInPvp and <= Goal.UsePuttyInPvp => () => UseItem(goal),
        _ => null,
    };

    // The upgrade that has brought most last time is most likely to do so again.
    static void OpenUpgradeMenu()
    {
        CloseAll();
        var town = TQBuildingManager.instance!;
        // There is no best building when the builder is busy or when none can be upgraded, as
        // MaxBy gives null for an empty sequence. Both cases lead to the building shop instead.
        var best = town.isBuilderAvailable ? town.buildings.Values.Where(CanBeUpgraded).MaxBy(static building => Strengths.Gained(TQDataManager.instance, building.combinedProto!.structInfo)) : null;
        if (best is null) TQTriggerShopPopupButton.GotoShortCut(TQTriggerShopPopupButton.Button.BUILDING);
        else
        {
            TQPopupManager.Open(TQTaskBar.instance!.upgradePopup.Get<TQPopup>()!);
            TQBuildingUpgradePopup.instance!.Init(best);
        }

        // It must be finished, have a next level and lack no prerequisite for it. The pattern also
        // proves that combinedProto is present, which the ranking above relies on.
        static bool CanBeUpgraded(TQBuilding building) => building is { userStructProto.IsComplete: true, combinedProto.successor: { } next } && next.incompletePrereqList.Count == 0;
    }

    static void OpenLab()
    {
        CloseAll();
        if (Find(StructType.Lab) is not { } lab) return;
        if (lab.combinedProto!.structInfo.Level > 0) TQGoonScreen.Open(GoonScreenMode.PICK_ENHANCE);
        else TQBuildingManager.PointAt(lab);
    }

    static void OpenScreen(StructType kind, GoonScreenMode mode)
    {
        CloseAll();
        if (Find(kind) is not { } building) PointAtCard(kind);
        else if (building.combinedProto!.structInfo.Level > 0) TQGoonScreen.Open(mode);
        else TQBuildingManager.PointAt(building);
    }

    // What has run out is made first.
    static void UseItem(Goal goal)
    {
        // One item in stock that serves this goal is enough to go straight to battle. With none,
        // the factory is opened, or pointed at, or shown in the shop, as OpenScreen decides.
        var hasSome = TQDataManager.instance.GetAll<BattleItemProto>().Values.Any(item => EventGoals.OfUse(item) == goal && BattleItemsManager.instance!.GetQuantity(item.BattleItemId) > 0);
        if (hasSome) TQPvpBeginButton.Begin();
        else OpenScreen(StructType.BattleItemFactory, GoonScreenMode.MAKE_ITEM);
    }

    static void OpenGrab(string machine)
    {
        CloseAll();
        // The link is followed 0.2 seconds later, not in the same step that closes the popups.
        TQDeepLinkManager.instance!.After(0.2f, () => TQDeepLinkManager.instance.HandleDeeplink(TQDeepLinkManager.GachaView, machine, 0));
    }

    static void OpenSquadChat()
    {
        CloseAll();
        TQChatManager.instance!.GoToClanChat();
    }

    static void OpenAttacks()
    {
        CloseAll();
        TQChatManager.instance!.GoToDefensiveLog();
    }

    static void PointAtCard(StructType kind)
    {
        TQTriggerShopPopupButton.GotoShortCut(TQTriggerShopPopupButton.Button.BUILDING);
        // The shop is opened first and its cards are searched after that. If the menu or a card of
        // this kind is not there, the shop stays open without an arrow.
        if (TQBuildingMenu.instance is { } menu && menu.cards.Find(card => card.building!.Type == kind) is { } card) menu.ShowArrowOnStruct(card.building!.structId);
    }

    /// <summary>
    /// A building without combinedProto never matches, so callers may use that of the result
    /// without a check.
    /// </summary>
    static TQBuilding? Find(StructType kind) => TQBuildingManager.instance!.buildings.Values.FirstOrDefault(building => building.combinedProto?.Type == kind);

    static void CloseAll() => TQActionManager.Popup.CloseAllPopups?.Invoke();
}
