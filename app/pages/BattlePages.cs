/*
 * Puts up a battle with no server by filling the game's managers by hand. Make builds the town and
 * the battle view and returns a node whose Starter, once started, gives TQMonsterManager the team
 * and calls Enter. Enter turns the enemies into stages, stores them in TQWhiteboard as a
 * successful response, and then sets up the board before the combat. On the show page a Player
 * component also hands each running fight to BoardRobot, and calls Enter again when the result has
 * been up for a while.
 */
using Com.Sorvik.Proto;
using Engine;
using MonsterType = Com.Sorvik.Proto.TaskStageMonsterProto.Types.MonsterType;

namespace Brindlecove.App;

/// <summary>Battles without a server: a chosen team against chosen enemies. <c>--page Battle</c></summary>
public static class BattlePages
{
    [Page("Battle")]
    static Node Make() => Make([14, 3, 30], enemies);

    static readonly (int, int)[] enemies = [(21, 5), (9, 4), (34, 6)];

    /// <summary>The same, with nobody at the board but a robot, which begins anew after each battle.</summary>
    [Page("BattleShow")]
    static Node Show()
    {
        var page = Make();
        page.Add(new Player());
        return page;
    }

    sealed class Player : Component, IUpdate
    {
        const float Rests = 5;

        /// <summary>
        /// Seconds left for the result popup. It runs down only while the popup is active and is
        /// filled up again before the next fight, so each result gets the same time.
        /// </summary>
        float rest = Rests;

        void IUpdate.Update()
        {
            // The pattern fails for a missing manager as well as for one with no combat active, so
            // nothing is played until Enter has got a fight going.
            if (PZCombatManager.instance is not { combatActive: true } battle) return;
            if (battle.winLosePopup!.Root.Active)
            {
                if ((rest -= Time.Delta) > 0) return;
                rest = Rests;
                // The team's health is filled up before Enter, so the next fight against the same
                // enemies does not begin with the losses of the last.
                foreach (var zindle in battle.playerGoonies) zindle.currHP = zindle.maxHP;
                Enter(enemies);
            }
            else BoardRobot.Plays(battle);
        }
    }

    /// <param name="team">Kinds of the player's Zindles.</param>
    /// <param name="enemies">Kinds of the enemies, and their levels.</param>
    public static Node Make(int[] team, (int Kind, int Level)[] enemies)
    {
        // The town is made first, because PZCombatManager.instance is read on the next line and
        // must exist by then.
        var town = SampleTown.Make();
        var battle = BattleView.Make(PZCombatManager.instance!);
        town.Children.Add(battle);
        return new Node("Page") { Components = { new UWSNetworkManager { Enabled = false }, new Starter(team, enemies) } };
    }

    sealed class Starter(int[] team, (int Kind, int Level)[] enemies) : Component
    {
        protected override void OnStart()
        {
            var roster = TQMonsterManager.instance!;
            // Slots count from 1: the kinds 14, 3 and 30 land in slots 1, 2 and 3. A kind without
            // a MonsterProto fails here, since its skill is read from it.
            roster.Init(team.Select((kind, i) => new FullUserMonsterProto
            {
                UserMonsterUuid = $"zindle {i}", MonsterId = kind, CurrentLvl = 8, CurrentHealth = 100_000, IsComplete = true, TeamSlotNum = i + 1,
                OffensiveSkillId = TQDataManager.instance.Get<MonsterProto>(kind)!.BaseOffensiveSkillId,
            }));
            Enter(enemies);
        }
    }

    /// <summary>Goes into a fight against these, as if the server had answered so.</summary>
    public static void Enter((int Kind, int Level)[] enemies) => Enter(6, enemies.Select(Stage));

    /// <summary>The same in a level of the campaign.</summary>
    public static void Enter(int taskId, IEnumerable<TaskStageProto> stages)
    {
        // The scene type and the response are set before any manager is called, so that board and
        // combat begin with the new stages in place. A taskId without a FullTaskProto fails at
        // InitBoard.
        TQWhiteboard.currSceneType = SceneType.PUZZLE;
        TQWhiteboard.loadedDungeon = new BeginDungeonResponseProto { Status = ResponseStatus.Success, TaskId = taskId, UserTaskUuid = "run", Tsp = { stages } };
        PZPuzzleManager.instance!.setUpBoard = false;
        PZPuzzleManager.instance.InitBoard(TQDataManager.instance.Get<FullTaskProto>(taskId)!);
        PZCombatManager.instance!.PreInitTask();
        PZCombatManager.instance.InitTask();
    }

    /// <summary>
    /// One stage with one monster for each enemy. The index decides the rest: of the three standard
    /// enemies, index 2 (kind 34) is the boss, and index 1 (kind 9) is the one that drops no puzzle
    /// piece.
    /// </summary>
    static TaskStageProto Stage((int Kind, int Level) enemy, int number) => new()
    {
        StageId = number + 1,
        StageMonsters =
        {
            new TaskStageMonsterProto
            {
                TsfuUuid = $"enemy {number}", MonsterType = number == 2 ? MonsterType.Boss : MonsterType.Regular, MonsterId = enemy.Kind, Level = enemy.Level, ExpReward = 10, CashReward = 100, OilReward = 80, DmgMultiplier = 0.3f,
                PuzzlePieceDropped = number % 2 == 0, PuzzlePieceMonsterId = enemy.Kind,
                DefensiveSkillId = TQDataManager.instance.Get<MonsterProto>(enemy.Kind)!.BaseDefensiveSkillId,
            },
        },
    };
}
