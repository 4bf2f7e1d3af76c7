using Engine;
using System.Globalization;
using System.Text.Json;
using Talcor;

namespace Brindlecove;

/// <summary>The values as one JSON object in a file, which is written whole after every change.</summary>
public class JSONLocalStorage : LocalStorage
{
    const string FolderKey = "STORAGE_PATH";

    Dictionary<string, object?> data = [];

    public JSONLocalStorage() => Initialize();

    /// <summary>In the folder that was the persistent one at the first start, as long as it is there.</summary>
    public static string FILE_PATH
    {
        get
        {
            var folder = Preferences.GetString(FolderKey);
            if (!Directory.Exists(folder)) Preferences.Set(FolderKey, folder = Folders.Persistent);
            return Path.Combine(folder, "da8ec1d6-cfa1-9b3d-34c3-2407da101db0");
        }
    }

    public override int GetInt(string key) => Convert.ToInt32(Get(key), CultureInfo.InvariantCulture);
    public override float GetFloat(string key) => Convert.ToSingle(Get(key), CultureInfo.InvariantCulture);
    public override string? GetString(string key) => Get(key) is { } value ? Convert.ToString(value, CultureInfo.InvariantCulture) : null;

    public override void SetInt(string key, int value) => Set(key, value);
    public override void SetFloat(string key, float value) => Set(key, value);
    public override void SetString(string key, string value) => Set(key, value);

    public object? Get(string key) => data.GetValueOrDefault(key);
    public override bool HasKey(string key) => data.ContainsKey(key);

    public override void DeleteKey(string key)
    {
        if (data.Remove(key)) Save();
    }

    public override void DeleteAll()
    {
        data.Clear();
        Save();
    }

    public override Dictionary<string, object?> GetSerializedData() => new(data);

    /// <summary>Reads the file. One that cannot be understood is put aside, so that nothing overwrites what might still be saved from it.</summary>
    public void Initialize()
    {
        data = [];
        var file = FILE_PATH;
        try { data = Util.DeSerializeJsonDocFromFile(file, Decode) ?? []; }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Files.SetAside(file, error);
        }
    }

    public override void Save()
    {
        try { Files.Write(FILE_PATH, Encode(Util.SerializeJSON(data))); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error("The device's settings could not be saved; they hold until the game ends", error);
        }
    }

    /// <summary>The text as it stands in the file.</summary>
    protected virtual string Encode(string json) => json;

    protected virtual string Decode(string text) => text;

    void Set(string key, object value)
    {
        data[key] = value;
        Save();
    }
}
