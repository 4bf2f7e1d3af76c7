using System.Globalization;
using Document = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor.Core;

/// <summary>
/// Typed access to a JSON object, which it shares with its other owners. A key that is missing gives 0, false, nothing or an empty list;
/// a value of another kind throws.
/// </summary>
public class BaseModel(Document? doc)
{
    Document? record = doc;

    public string? Id => GetString("id");

    public object? this[string key]
    {
        get => record![key];
        set => record![key] = value;
    }

    public Document? GetRaw() => record;

    public void UpdateDoc(Document? updatedDoc) => record = updatedDoc;

    public int GetInt(string key) => int.Parse(NumberText(key), CultureInfo.InvariantCulture);
    public long GetLong(string key) => long.Parse(NumberText(key), CultureInfo.InvariantCulture);
    public uint GetUInt(string key) => uint.Parse(NumberText(key), CultureInfo.InvariantCulture);
    public float GetFloat(string key) => float.Parse(NumberText(key), CultureInfo.InvariantCulture);
    public double GetDouble(string key) => double.Parse(NumberText(key), CultureInfo.InvariantCulture);
    public bool GetBool(string key) => Find(key, out var value) && (bool)value!;

    /// <summary>None when the value is no text.</summary>
    public string? GetString(string key) => Get<string>(key);

    /// <summary>Any value as text.</summary>
    public string GetAsString(string key) => Find(key, out var value) ? Convert.ToString(value, CultureInfo.InvariantCulture) ?? "" : "";

    public List<string> GetStringList(string key) => Get<List<object?>>(key)?.OfType<string>().ToList() ?? [];

    /// <summary>None when the value is of another kind.</summary>
    public T? Get<T>(string key) => Find(key, out var value) && value is T found ? found : default;

    public T GetEnum<T>(string key) where T : struct, Enum => Enum.Parse<T>(GetString(key)!);

    public T GetModel<T>(string key, Func<Document?, T> converter) => converter(Get<Document>(key));

    /// <summary>One model for each object of an array; none when there is no array.</summary>
    public List<T>? GetModelListFromArray<T>(string key, Func<Document, T> converter) =>
        Get<List<object?>>(key)?.OfType<Document>().Select(converter).ToList();

    public void Set(string key, object? value)
    {
        if (record is not null) record[key] = value;
    }

    string NumberText(string key) => Find(key, out _) ? GetAsString(key) : "0";

    bool Find(string key, out object? value)
    {
        value = null;
        return record is not null && record.TryGetValue(key, out value);
    }
}
