namespace Brindlecove;

/// <summary>Two of a kind that can become one of the next form.</summary>
[Pending("all but who they are")]
public sealed class TQEvoItem(PZMonster main, PZMonster? second)
{
    public PZMonster GetMainMonster => main;
    public PZMonster? GetSecondMonster => second;
}
