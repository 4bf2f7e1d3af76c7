namespace Brindlecove.Server;

/// <summary>Who stands where. Each look is an index's, however many players there are.</summary>
readonly struct Rankings(Store store)
{
    /// <summary>The best after the first so many.</summary>
    public IEnumerable<(string Id, long Value)> Best(string kind, int skipped, int most) => store.Best(kind, skipped, most);

    /// <summary>Those nearest to a value: the next above and the next below in turns.</summary>
    public IEnumerable<(string Id, long Value)> Near(string kind, string id, long value, int most)
    {
        var (above, below) = (store.Above(kind, value, id, most), store.Below(kind, value, id, most));
        for (var i = 0; i < most; i++)
        {
            if (i < above.Count) yield return above[i];
            if (i < below.Count) yield return below[i];
        }
    }

    /// <summary>The place of a player who has so much, from 1.</summary>
    public int Place(string kind, string id, long value) => store.Place(kind, id, value);
}
