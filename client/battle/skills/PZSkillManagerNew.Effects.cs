using System.Numerics;
using Engine;

namespace Brindlecove;

// What is seen of skills.
public sealed partial class PZSkillManagerNew
{
    public readonly AfflictionView afflictions = new();

    /// <summary>A skill shows itself over its Zindle and goes where it works.</summary>
    public void ShowEmblem(string icon, PZCombatUnit owner, Vector3 target, float delay = 0, bool isQuick = false) =>
        SkillEmblem.Show(icon, Node, Above(owner), target, delay, isQuick: isQuick);

    /// <summary>Over his head, unless his banner is there.</summary>
    Vector3 Above(PZCombatUnit owner)
    {
        var (auras, banner) = (SkillAuras.On(owner), owner.isEnemy ? enemySkillAnimator : playerSkillAnimator);
        var head = auras.Head;
        return banner is not null && banner.Node.WorldPosition.Y > auras.Chest.Y ? head with { Y = Math.Min(head.Y, banner.Below.Y) } : head;
    }

    /// <summary>Orbs of the board fly to its middle, where one of them shows itself large.</summary>
    public void TriggerApplyEffectAnim(string spriteName, List<Vector2Int> cells)
    {
        if (PZPuzzleManager.instance is not { } board || cells.Count == 0) return;
        var middle = board.puzzleParent.ToWorld(new(PZUtil.BoardCenter(), 0));
        foreach (var (x, y) in cells)
            if (board.board[x, y] is { } gem) SkillEmblem.Show(spriteName, Node, gem.Node.WorldPosition, middle, 0, 1.2f);
        SkillEmblem.Show(spriteName, Node, middle, middle, SkillEmblem.Arrival, 3);
    }
}
