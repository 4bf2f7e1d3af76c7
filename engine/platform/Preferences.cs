/*
 * Keeps a dictionary in memory that is read from a JSON file when first needed and written back as
 * a whole. Getters and setters go through Get and Change, which hold one lock; Change also
 * restarts a timer that calls Save. Save turns the values into text under that lock but writes the
 * file outside it, so a slow disk does not hold up the game.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Engine;

/// <summary>
/// Small values by key that outlive the program: whole numbers, numbers and texts. A change is written to the disk by itself a moment
/// later; <see cref="Save"/> does it now.
/// </summary>
public static class Preferences
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.5);
    /// <summary>
    /// Save takes writing first and gate inside it; the other order elsewhere could deadlock.
    /// Holding writing throughout keeps an older text from landing over a newer one.
    /// </summary>
    static readonly Lock gate = new(), writing = new();
    static readonly Timer later = new(_ => Save());
    static Dictionary<string, object>? values;
    static bool changed;

    /// <summary>
    /// Worked out at each use, since Folders.MoveTo can change the folder.
    /// </summary>
    static string File => Path.Combine(Folders.Persistent, "preferences.json");

    /// <summary>The value, or the other one when there is none of this kind.</summary>
    public static int GetInt(string key, int otherwise = 0) => Get(key) is int value ? value : otherwise;

    /// <summary>
    /// A float of 2 is written as 2 and read back as an int, so whole numbers count here too.
    /// </summary>
    public static float GetFloat(string key, float otherwise = 0) => Get(key) switch { float value => value, int whole => whole, _ => otherwise };

    public static string GetString(string key, string otherwise = "") => Get(key) as string ?? otherwise;

    public static bool Has(string key) => Get(key) is not null;

    public static void Set(string key, int value) => Change(all => all[key] = value);

    public static void Set(string key, float value)
    {
        // JSON has no number for NaN or infinity, so one of them would make the later Save throw.
        if (!float.IsFinite(value)) throw new ArgumentOutOfRangeException(nameof(value), value, "only a finite number can be kept");
        Change(all => all[key] = value);
    }

    public static void Set(string key, string value) => Change(all => all[key] = value);

    public static void Delete(string key) => Change(all => all.Remove(key));

    public static void DeleteAll() => Change(all => all.Clear());

    /// <summary>Writes what has changed. A disk that refuses is reported, and asked again with the next change.</summary>
    public static void Save()
    {
        lock (writing)
        {
            string text;
            lock (gate)
            {
                if (!changed) return;
                // Cleared together with taking the text: a change made during the disk write sets
                // it again and is not lost.
                changed = false;
                text = Write(values!);
            }
            try { Files.Write(File, text); }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                lock (gate) changed = true;
                Log.Error("The settings could not be saved", error);
            }
        }
    }

    /// <summary>Forgets what is in memory and reads the file when it is next asked.</summary>
    internal static void Reload()
    {
        // Unsaved changes are dropped, so MoveTo calls Save first.
        lock (gate) (values, changed) = (null, false);
    }

    static object? Get(string key)
    {
        lock (gate) return (values ??= Read()).GetValueOrDefault(key);
    }

    static void Change(Action<Dictionary<string, object>> change)
    {
        lock (gate)
        {
            change(values ??= Read());
            changed = true;
        }
        // Changes at 0 and 0.3 seconds give one write, at about 0.8.
        later.Change(Patience, Timeout.InfiniteTimeSpan);
    }

    static Dictionary<string, object> Read()
    {
        var path = File;
        if (!System.IO.File.Exists(path)) return [];
        try
        {
            var found = new Dictionary<string, object>();
            using var file = JsonDocument.Parse(System.IO.File.ReadAllText(path));
            foreach (var entry in file.RootElement.EnumerateObject()) found[entry.Name] = FromJson(entry.Value);
            return found;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or FormatException or IOException or UnauthorizedAccessException)
        {
            // One entry of another kind, such as true or a list, also leads here and sets the
            // whole file aside.
            Files.SetAside(path, error);
            return [];
        }
    }

    static object FromJson(JsonElement value)
    {
        if (value.ValueKind == JsonValueKind.String) return value.GetString()!;
        // 3000000000 does not fit an int and so becomes a float.
        if (value.TryGetInt32(out var whole)) return whole;
        return value.GetSingle();
    }

    static string Write(Dictionary<string, object> values)
    {
        var json = new JsonObject();
        foreach (var (key, value) in values)
            json[key] = value switch { int whole => whole, float number => number, _ => (string)value };
        return json.ToJsonString(new JsonSerializerOptions { WriteIndented = true });
    }
}
