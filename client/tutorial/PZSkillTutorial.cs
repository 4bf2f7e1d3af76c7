using Com.Sorvik.Proto;
using Engine;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

/// <summary>Explains skills in the battle in which the player meets the first enemy who has one.</summary>
public sealed class PZSkillTutorial : TutorialKit
{
    const int opponentID = 10111;

    public static PZSkillTutorial? Instance;

    protected override void OnCreate() => Instance = this;

    /// <summary>Whether the enemy on the field is the one, and the player has not beaten him yet.</summary>
    public static bool isSkillTutorialUnlocked(BeginDungeonResponseProto? loadedDungeon) =>
        HasLessons && loadedDungeon is not null && PZCombatManager.instance is { pvpMode: false, activeEnemy.monster.monster.MonsterId: opponentID }
        && TQWhiteboard.constants?.TaskIdOfFirstSkill is { } first && loadedDungeon.TaskId == first && !TQWhiteboard.UserTasksCompletedList.Exists(done => done.TaskId == first);

    public void TriggerSkillTutorial(MonsterProto opponent) => Teach(DoSkillTutorial(opponent), CURRENT_TUTORIAL.SKILL, inTown: false);

    static IEnumerator<Wait> DoSkillTutorial(MonsterProto opponent)
    {
        var board = PZPuzzleManager.instance!;
        board.BlockBoard(null, 0);
        try
        {
            yield return Wait.Frame;
            yield return Wait.For(Say(rightDialogue, opponent, "Heh, I got a special surprise for you"));
            yield return Wait.For(Say(leftDialogue, Fleecewell, $"Oh no! {opponent.DisplayName} has a special skill! Tap here to see what it does", "Crouch", wait: false));
            var skill = PZCombatManager.instance!.enemySkillIndicator!;
            yield return Wait.For(DoUIStep(skill.Node, Direction.SOUTH));
            // The guide steps aside while the player reads it. The next tap closes it.
            yield return leftDialogue.RunPushOut();
            yield return Wait.Until(() => !skill.IsDescribed);
            yield return Wait.For(Say(leftDialogue, Fleecewell, "The skill won't activate as long as you avoid the green orbs. Good luck!", "P2TutBig"));
            Complete("skill_onboarding");
        }
        finally
        {
            board.UnblockBoard();
            board.FadeOutAllGems();
        }
    }
}
