/*
 * Routes each change of the collection through four overrides, which alter the JSON array first
 * and then the models. Entries that are no objects get no model, so positions in the two can
 * differ.
 */
using System.Collections.ObjectModel;
using Document = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor.Core;

/// <summary>Models over a JSON array of objects, which is kept in step with them.</summary>
public class BaseList<T>(List<object?> records, Func<Document, T> recordToModel)
    : Collection<T>([.. records.OfType<Document>().Select(recordToModel)]) where T : BaseModel
{
    public List<object?> GetRaw() => records;

    protected override void InsertItem(int index, T item)
    {
        // Runs before the base call, since RawIndex needs the model that still stands at this
        // index.
        records.Insert(index == Count ? records.Count : RawIndex(index), item.GetRaw());
        base.InsertItem(index, item);
    }

    protected override void SetItem(int index, T item)
    {
        records[RawIndex(index)] = item.GetRaw();
        base.SetItem(index, item);
    }

    protected override void RemoveItem(int index)
    {
        records.RemoveAt(RawIndex(index));
        base.RemoveItem(index);
    }

    protected override void ClearItems()
    {
        records.Clear();
        base.ClearItems();
    }

    /// <summary>
    /// With records [7, a, b], model 1 is b and gives 2.
    /// </summary>
    int RawIndex(int index) => records.FindIndex(record => ReferenceEquals(record, this[index].GetRaw()));
}
