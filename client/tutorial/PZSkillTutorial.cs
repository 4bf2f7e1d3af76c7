using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Explains skills in the battle in which the player meets the first one.</summary>
[Pending("the tutorial of the skills")]
public sealed class PZSkillTutorial : Component
{
    public static PZSkillTutorial? Instance;

    public static bool isSkillTutorialUnlocked(BeginDungeonResponseProto? loadedDungeon) => false;

    public void TriggerSkillTutorial(MonsterProto opponent) { }

    protected override void OnCreate() => Instance = this;
}
