using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

// One that a player owns.
public readonly partial record struct Zindle
{
    /// <summary>A level that its kind does not have starts it anew.</summary>
    public Zindle(MonsterProto kind, FullUserMonsterProto owned) : this(kind, owned.CurrentLvl <= kind.MaxLevel ? owned.CurrentLvl : 1) { }

    /// <summary>The cash for a whole one.</summary>
    public int SellPrice => Price(Line(First.SellAmount, Last.SellAmount, Math.Clamp(Reached, 0, 1)));

    /// <summary>The cash for some of its pieces.</summary>
    public int SellPriceOf(int pieces) => Price((float)First.SellAmount * pieces / Math.Max(1, Kind.NumPuzzlePieces));

    static int Price(float cash) => Math.Max(1, (int)MathF.Floor(cash));
}
