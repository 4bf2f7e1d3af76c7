using System.Collections;
using Document = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor.Core;

/// <summary>Models made from a JSON array of objects. Only an added object goes into the array as well.</summary>
public class BaseCollection<T>(List<object?>? itemArray, Func<Document, T> constructor) : IEnumerable<T> where T : class
{
    List<object?>? array = itemArray;
    protected List<T> items = Models(itemArray, constructor);

    public int Count => items.Count;
    public T this[int index] => items[index];

    public List<object?>? GetRaw() => array;

    /// <summary>Takes another array; without one the models stay.</summary>
    public void UpdateRaw(List<object?>? itemArray)
    {
        array = itemArray;
        if (itemArray is not null) items = Models(itemArray, constructor);
    }

    public int IndexOf(T item) => items.IndexOf(item);

    public void Add(T item) => items = [.. items, item];

    public void Add(Document document)
    {
        array?.Add(document);
        Add(constructor(document));
    }

    public void Remove(T item) => items = [.. items.Where(other => !ReferenceEquals(other, item))];

    // Changes put a new list in place, so a walk sees the models as they were when it began.
    public IEnumerator<T> GetEnumerator() => items.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override string ToString() => $"[Collection Count:{Count}\n{(Count == 0 ? "<empty>" : string.Join("\n\t", items))}]";

    static List<T> Models(List<object?>? array, Func<Document, T> constructor) => array?.OfType<Document>().Select(constructor).ToList() ?? [];
}
