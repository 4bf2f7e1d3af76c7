namespace Brindlecove;

/// <summary>Gems that go together: a row of one colour, several that cross, or what a blast reaches.</summary>
public sealed class PZMatch
{
    public readonly List<Gem> gems = new(16);

    /// <summary>The work of a special gem; it leaves no new one.</summary>
    public bool special;

    /// <summary>How many others it has taken up.</summary>
    public int multi;

    public bool isHorizontal
    {
        get
        {
            for (var i = 1; i < gems.Count; i++)
                if (gems[i].Y != gems[i - 1].Y) return false;
            return true;
        }
    }

    /// <summary>Takes up another one if they share a gem.</summary>
    public void CheckAgainst(PZMatch other)
    {
        foreach (var gem in gems)
        {
            if (!other.gems.Contains(gem)) continue;
            CombineWith(other);
            return;
        }
    }

    public void CombineWith(PZMatch other)
    {
        foreach (var gem in other.gems)
        {
            if (gems.Contains(gem)) gem.IsMarked = true;
            else gems.Add(gem);
        }
        other.gems.Clear();
        multi += other.multi + 1;
    }

    /// <summary>What it leaves behind.</summary>
    public GemType Makes => special || gems.Count < 3 ? GemType.NORMAL
        : multi > 0 ? GemType.GRENADE
        : gems.Count switch { 3 => GemType.NORMAL, 4 => GemType.ROCKET, _ => GemType.MOLOTOV };

    /// <summary>Where that stands: where the player moved a gem, on the corner, or at the beginning of the row.</summary>
    public Gem Heart => gems.Find(static gem => gem.IsMarked) ?? gems[0];

    public override string ToString() => $"Match: {string.Join(' ', gems)}";
}
