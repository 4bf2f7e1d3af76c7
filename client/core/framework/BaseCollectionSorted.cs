using Document = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor.Core;

/// <summary>A collection that is put in order when it is made, and whenever <see cref="Sort"/> is called.</summary>
public class BaseCollectionSorted<T> : BaseCollection<T> where T : class
{
    readonly Comparison<T> sortFunction;

    public BaseCollectionSorted(List<object?>? itemArray, Func<Document, T> constructor, Comparison<T> sortFunction) : base(itemArray, constructor)
    {
        this.sortFunction = sortFunction;
        Sort();
    }

    public void Sort()
    {
        var sorted = items.ToList();
        sorted.Sort(sortFunction);
        items = sorted;
    }
}
