using Engine;

namespace Brindlecove;

/// <summary>Cakes on the board. Those that reach the bottom are eaten and make the enemy faster, until it bursts.</summary>
public sealed class PZSkillCakeDrop : PZSkillController
{
    public override IEnumerator<Wait> SkillApply()
    {
        yield return Wait.For(base.SkillApply());
        if (isActive) yield break;
        isActive = true;
        SetTable();
        yield return Enter(SkillApplyText);
        foreach (var gem in PickCells(Whole("INITIAL_CAKES")))
        {
            specialGems.Add(gem);
            gem.specialGemChanger.RunBecomeCake();
        }
    }

    public override void DoSkillSpecificTasksOnLoad()
    {
        if (isActive) SetTable();
    }

    void SetTable()
    {
        ownerUnit?.monster?.speed = GetSkillPropertyValue("INITIAL_SPEED");
        if (Board is not { } board) return;
        board.currCakeChance = GetSkillPropertyValue("CAKE_CHANCE");
        board.maxCakes = Whole("MAX_CAKES");
        board.ActivateDropIcon();
    }

    /// <summary>Random gems of the rows above the middle, as many as there are at most.</summary>
    static List<PZGem> PickCells(int count)
    {
        var free = new List<PZGem>();
        if (Board is not { } board) return free;
        for (var x = 0; x < board.boardWidth; x++)
            for (var y = board.boardHeight / 2 + 1; y < board.boardHeight; y++)
                if (board.board[x, y] is { Gem.CanSwap: true } gem && gem.gemType != GemType.CAKE) free.Add(gem);
        while (free.Count > count) free.RemoveAt(Chance.Range(0, free.Count));
        return free;
    }

    // Its cakes stay until the battle takes them away.
    protected override void End()
    {
        base.End();
        Board?.DeActivateDropIcon();
    }
}
