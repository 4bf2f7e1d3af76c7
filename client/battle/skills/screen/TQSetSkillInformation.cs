using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Explains a skill of a Zindle that is on offer: it opens when asked, and closes at the next tap.</summary>
[Pending("its looks")]
public sealed class TQSetSkillInformation : Widget
{
    public void Init(SkillProto skillProto, MonsterProto monsterProto, bool isDefensive) { }
}
