namespace Brindlecove;

/// <summary>Two of a kind that can become one of the next form, with a professor; or what there is of them.</summary>
public sealed class TQEvoItem(PZMonster main, PZMonster? second, PZMonster? catalyst = null)
{
    public PZMonster GetMainMonster => main;
    public PZMonster? GetSecondMonster => second;
    public PZMonster? GetCatalystMonster => catalyst;

    /// <summary>The second one's level makes no difference.</summary>
    public bool isReadyForEvolution => second is not null && catalyst is not null && Evolving.HasLevel(main.growth);
}
