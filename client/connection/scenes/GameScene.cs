/*
 * Builds the scene that GameStart.Begin defines under the town's name and that TQSceneLoader adds
 * beside the running one. Make puts together the managers, the town, the town's UI and the battle,
 * and hands all four to a TQSceneManager, which from then on decides what is seen.
 */
using Engine;

namespace Brindlecove;

/// <summary>The scene in which everything is played: the town and the battle, one of them seen, and the managers behind them.</summary>
public static class GameScene
{
    public static Node Make()
    {
        var managers = Managers();
        var town = TownScene.Make();
        var townUi = new Panel { Name = "TownUi", Children = { BuildersCorner.Make(), TQTaskBar.Make(), TownHud.Make() } };
        // The managers have to be made first: the battle view is given the combat manager from
        // that node, so PZCombatManager must stay in the list in Managers.
        var battle = BattleView.Make(managers.Get<PZCombatManager>()!);
        (battle.Alpha, battle.Active) = (0, false);
        // TQSceneManager starts with cityState true, which fits a battle that is transparent and
        // inactive until OnPuzzle.
        return new Node(TQSceneManager.TownSceneName)
        {
            Components = { new TQSceneManager(managers, town, townUi, battle) },
            Children = { managers, town, townUi, battle },
        };
    }

    /// <summary>
    /// ZIVLoader.HandOver calls many of these through a static instance, so a manager taken out
    /// here must lose its step there too.
    /// </summary>
    public static Node Managers() => new("Managers")
    {
        Components =
        {
            new TQResourceManager(), new TQBuildingManager(), new TQMonsterManager(), new TQRequestManager(), new TQResidenceManager(), new TQItemManager(),
            new BattleItemsManager(), new TQResearchManager(), new TQMiniJobManager(), new TQNewHospitalManager(), new TQEnhancementManager(), new TQEvolutionManager(),
            new TQClanManager(), new TQChatManager(), new TQAchievementManager(), new TQQuestManager(), new TQMiniEventManager(), new TQClanEventManager(), new TQDailyLoginManager(), new TQEventManager(),
            new TQBoardBuilderManager(), new PZCombatManager(), new TQLoadSavedTask(), new TQTutorialManager(),
            new TQPuzzlePieceTutorial(), new TQBuildingUpgradeTutorial(), new TQGachaTutorial(), new TQBonusSlotTutorial(), new TQSquadWarTutorial(), new TQEnhanceTutorial(), new PZSkillTutorial(), new TQAdditionalTutorial(),
            new TQRateUsManager(), new TQIAPManager(), new TQDeepLinkManager(), new TQInGameMessageManager(), new TQPurchaseHandler(),
        },
    };
}
