/*
 * Wraps LINQ and a few array operations. Filtering, counting, testing and IndexOf take null for an
 * empty list, whereas projections, Shuffle, ForEach and MaxBy need a real one. Resulting lists and
 * arrays are built at once, so they don't follow later changes of the source. None of the methods
 * is an extension: were one marked so, a call such as list.Any(test) in its body would find itself
 * instead of LINQ.
 */
using Engine;
using System.Collections;

namespace Talcor;

// Lists, arrays and anything that can be walked in order.
public static partial class Util
{
    public static List<T> FilterList<T>(IEnumerable<T>? list, Func<T, bool> test) => list?.Where(test).ToList() ?? [];

    public static int Count<T>(IEnumerable<T>? list, Func<T, bool> test) => list?.Count(test) ?? 0;

    public static bool Any<T>(IEnumerable<T>? list, Func<T, bool> test) => list?.Any(test) ?? false;

    /// <summary>
    /// True for null as for an empty list, since no item fails the test; Any answers false for
    /// both.
    /// </summary>
    public static bool All<T>(IEnumerable<T>? list, Func<T, bool> test) => list?.All(test) ?? true;

    public static List<V> Select<T, V>(IEnumerable<T> list, Func<T, V> selector) => [.. list.Select(selector)];

    public static List<V> SelectMany<T, V>(IEnumerable<T> list, Func<T, IEnumerable<V>> selector) => [.. list.SelectMany(selector)];

    public static T? FirstOrDefault<T>(IEnumerable<T> list, Func<T, bool>? test = null) =>
        test is null ? list.FirstOrDefault() : list.FirstOrDefault(test);

    public static bool Contains<T>(IEnumerable<T> list, T value) => list.Contains(value);

    public static bool Contains(string[]? data, string value) => data?.AsSpan().Contains(value) ?? false;

    /// <summary>-1 when there is none.</summary>
    public static int IndexOf<T>(List<T>? list, Predicate<T> test) => list?.FindIndex(test) ?? -1;

    public static List<T> UniqueList<T>(List<T> list) => [.. list.Distinct()];

    public static void ForEach<T>(IEnumerable<T> list, Action<T> action)
    {
        foreach (var item in list) action(item);
    }

    /// <summary>
    /// Puts a new array in the caller's variable, so other holders of the old one don't see the
    /// item. Each call copies all items, which adds up in a loop.
    /// </summary>
    public static void AddElementToArray<T>(ref T[] array, T item) => array = [.. array, item];

    /// <summary>A shuffled copy.</summary>
    public static List<T> Shuffle<T>(List<T> list) => [.. Shuffle(list.ToArray())];

    public static T[] Shuffle<T>(T[] array)
    {
        T[] shuffled = [.. array];
        // Each pass fills the last open place with one of the i items not placed yet, the one
        // already there included. For 3 items i is 3, then 2, which gives 3 × 2 = 6 ways for the 6
        // possible orders.
        for (var i = shuffled.Length; i > 1; i--)
        {
            // The index must stay below i, which in the first pass is already past the end.
            var other = Chance.Range(0, i);
            (shuffled[i - 1], shuffled[other]) = (shuffled[other], shuffled[i - 1]);
        }
        return shuffled;
    }

    /// <summary>The first of those with the greatest key.</summary>
    public static T MaxBy<T, TKey>(IEnumerable<T> source, Func<T, TKey> selector, IComparer<TKey>? comparer = null) =>
        source.Any() ? source.MaxBy(selector, comparer)! : throw new InvalidOperationException("Sequence contains no elements");

    public static Comparison<T> GetComparisonAscending<T, TField>(Func<T, TField> field) =>
        (a, b) => Comparer<TField>.Default.Compare(field(a), field(b));

    /// <summary>
    /// Swaps the operands rather than negating the result, since the negation of int.MinValue is
    /// still negative.
    /// </summary>
    public static Comparison<T> GetComparisonDescending<T, TField>(Func<T, TField> field) =>
        (a, b) => Comparer<TField>.Default.Compare(field(b), field(a));

    /// <summary>A document with the entries of any dictionary, under the texts of their keys; of two with one text the later one stays.</summary>
    public static Dictionary<string, object?> ConvertToGenericDictionary(IDictionary obj)
    {
        var document = new Dictionary<string, object?>();
        foreach (DictionaryEntry entry in obj) document[$"{entry.Key}"] = entry.Value;
        return document;
    }
}
