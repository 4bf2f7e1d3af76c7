using System.Globalization;
using Talcor;

namespace Brindlecove;

/// <summary>Small values of this device by key: whole numbers, numbers and texts. Every change is on the disk before its call returns.</summary>
public abstract class LocalStorage
{
    public const int DEFAULT_INT = 0;
    public const float DEFAULT_FLOAT = 0;
    public const string DEFAULT_STRING = "";
    public const char SEPARATOR = ',';

    static LocalStorage? instance;

    static LocalStorage() => GameState.Resetting += () => instance = null;

    public static LocalStorage Instance => instance ??= new ROTSecuredLocalStorage();

    // 0 or none for a missing key; a text that is no number throws.
    public abstract int GetInt(string key);
    public abstract float GetFloat(string key);
    public abstract string? GetString(string key);

    public abstract void SetInt(string key, int value);
    public abstract void SetFloat(string key, float value);
    public abstract void SetString(string key, string value);

    public abstract bool HasKey(string key);
    public abstract void DeleteKey(string key);
    public abstract void DeleteAll();
    public abstract void Save();

    /// <summary>Whether the guarded values are those that were last saved with <see cref="SaveWithHash"/>.</summary>
    public virtual bool ValidateStorage() => true;
    public virtual void SaveWithHash() => Save();

    /// <summary>A copy of everything.</summary>
    public abstract Dictionary<string, object?> GetSerializedData();

    public bool GetBool(string key) => GetInt(key) == 1;
    public void SetBool(string key, bool value) => SetInt(key, value ? 1 : 0);

    /// <summary>None when there is no text.</summary>
    public string[]? GetStringArray(string key) => GetString(key) is { Length: > 0 } text ? text.Split(SEPARATOR) : null;
    public void SetStringArray(string key, string[] values) => SetString(key, string.Join(SEPARATOR, values));

    public int GetIntOrDefault(string key) => HasKey(key) ? GetInt(key) : DEFAULT_INT;
    public float GetFloatOrDefault(string key) => HasKey(key) ? GetFloat(key) : DEFAULT_FLOAT;
    public string GetStringOrDefault(string key) => GetString(key) ?? DEFAULT_STRING;
    public bool GetBoolOrDefault(string key) => HasKey(key) && GetBool(key);

    public void Increment(string key) => SetInt(key, GetIntOrDefault(key) + 1);
    public void Decrement(string key) => SetInt(key, GetIntOrDefault(key) - 1);

    public string GetSerializedDataJSON() => Util.SerializeJSON(GetSerializedData());

    /// <summary>Takes over the values of a document, as numbers where their text is one; some keys stay behind.</summary>
    public bool DeserializeData(Dictionary<string, object?> jsonObj)
    {
        foreach (var (key, value) in jsonObj)
        {
            if (LocalStorageKeys.MigrationKeysToIgnore.Contains(key)) continue;
            var text = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
            if (int.TryParse(text, CultureInfo.InvariantCulture, out var whole)) SetInt(key, whole);
            else if (float.TryParse(text, CultureInfo.InvariantCulture, out var number)) SetFloat(key, number);
            else SetString(key, text);
        }
        return true;
    }
}
