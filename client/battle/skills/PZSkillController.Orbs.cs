using System.Text.Json.Serialization;
using Engine;

namespace Brindlecove;

// The enemy's skills turn gems of the board into orbs of their own. Most count down with each move of the player.
public abstract partial class PZSkillController
{
    /// <summary>For orbs that never run out.</summary>
    protected const int Forever = 9999;

    /// <summary>Its orbs on the board, in the order they were placed.</summary>
    [JsonIgnore] public List<PZGem> specialGems = [];

    /// <summary>Where they are, for a saved battle.</summary>
    public List<Vector2Int> specialGemPositions = [];

    /// <summary>The cells of those that ran out just now.</summary>
    [JsonIgnore] public List<Vector2Int> gemsToAnim = [];

    protected static PZPuzzleManager? Board => PZPuzzleManager.instance;

    protected Com.Sorvik.Proto.Element OwnerElement => ownerUnit?.monster?.monster.MonsterElement ?? Com.Sorvik.Proto.Element.NoElement;

    /// <summary>The colour of its gems.</summary>
    protected int OwnerColor => (int)OwnerElement - 1;

    /// <summary>An orb's picture in the owner's colour, as "firebomb".</summary>
    protected string InOwnerColor(string orb) => OwnerElement.ToString().ToLowerInvariant() + orb;

    /// <summary>How many it places, of as many as there may be at once.</summary>
    public int OrbsToPlace => Math.Max(0, Math.Min(Whole("NUM_ORBS_TO_SPAWN"), Whole("MAX_ORBS") - specialGems.Count));

    /// <summary>The count a new orb starts with; it ticks once with the move that brought it.</summary>
    protected int Countdown => Whole("ORBS_SPAWN_COUNTER") + 1;

    /// <summary>The enemy says what it does, and its orbs are on their way before it has left again.</summary>
    protected IEnumerator<Wait> EnterWith(IEnumerator<Wait> orbs, int stacks = 0)
    {
        var said = Enter(SkillApplyText, stacks);
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(orbs);
        yield return said;
    }

    /// <summary>Turns gems of the owner's colour into orbs.</summary>
    protected IEnumerator<Wait> PlaceInColor(int count, Action<PZMakeGemSpecial> change)
    {
        if (count > 0) yield return Wait.For(Place(Board?.PickBombs(OwnerColor, count) ?? [], change));
    }

    /// <summary>Turns gems into orbs that can be dropped out at the bottom.</summary>
    protected IEnumerator<Wait> PlaceToDrop(int count, Action<PZMakeGemSpecial> change)
    {
        if (count < 1) yield break;
        Board?.ActivateDropIcon();
        yield return Wait.For(Place(Board?.PickGemsForDropable(count) ?? [], change));
    }

    IEnumerator<Wait> Place(List<PZGem> gems, Action<PZMakeGemSpecial> change)
    {
        if (gems.Count == 0) yield break;
        for (var i = 0; i < gems.Count && ownerUnit is { } owner; i++)
            Manager?.ShowEmblem($"{skillData.ImgNamePrefix}icon", owner, gems[i].Node.WorldPosition, i * 0.12f);
        yield return Wait.Seconds(SkillEmblem.Arrival);
        foreach (var gem in gems)
        {
            specialGems.Add(gem);
            change(gem.specialGemChanger);
            yield return Wait.Seconds(0.12f);
        }
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>One move has passed. Orbs that run out become plain gems again, and their cells are kept in <see cref="gemsToAnim"/>.</summary>
    /// <returns>How many ran out.</returns>
    protected int TickOrbs()
    {
        gemsToAnim.Clear();
        for (var i = 0; i < specialGems.Count;)
        {
            var gem = specialGems[i];
            if (!gem.BombTick())
            {
                i++;
                continue;
            }
            gemsToAnim.Add(new(gem.boardX, gem.boardY));
            specialGems.RemoveAt(i);
            gem.specialGemChanger.ReturnBombsToNormal();
        }
        return gemsToAnim.Count;
    }

    protected void ReturnOrbs()
    {
        foreach (var gem in specialGems) gem.specialGemChanger.ReturnBombsToNormal();
        specialGems.Clear();
    }

    /// <summary>The orbs that ran out fly to the middle of the dark board.</summary>
    protected void ShowOrbsRunOut(string orb)
    {
        cachedCombatManager?.TintBoard();
        Manager?.TriggerApplyEffectAnim(orb, gemsToAnim);
    }
}
