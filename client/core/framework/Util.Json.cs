using Engine;
using System.Text.Json;
using Document = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor;

// JSON objects as dictionaries. Their values are texts, booleans, long, double, List<object?>, or dictionaries again.
public static partial class Util
{
    static readonly JsonSerializerOptions anyNumber = new()
    {
        NumberHandling = System.Text.Json.Serialization.JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    public static string SerializeJSON(Document document) => JsonSerializer.Serialize(document, anyNumber);

    /// <summary>None for the text "null"; a text that is no JSON object throws.</summary>
    public static Document? DeSerializeJSON(string jsonStr)
    {
        using var json = JsonDocument.Parse(jsonStr);
        return Value(json.RootElement) switch
        {
            null => null,
            Document document => document,
            _ => throw new JsonException("This is not a JSON object"),
        };
    }

    /// <summary>The same for texts from outside: none for whatever is no JSON object.</summary>
    public static Document? TryDeSerializeJSON(string? jsonStr)
    {
        try { return jsonStr is { Length: > 0 } ? DeSerializeJSON(jsonStr) : null; }
        catch (Exception error) when (error is JsonException or InvalidOperationException) { return null; }
    }

    /// <summary>Whether the file was written; the encoder may change its text.</summary>
    public static bool SerializeJsonDocToFile(string filePath, Document? jsonDoc, Func<string, string>? encodeMethod = null)
    {
        if (jsonDoc is null) return false;
        try
        {
            var text = SerializeJSON(jsonDoc);
            if (encodeMethod is not null) text = encodeMethod(text);
            if (text.Length == 0) return false;
            Files.Write(filePath, text);
            return true;
        }
        catch (Exception error)
        {
            LogError($"{filePath} could not be written: {error.Message}");
            return false;
        }
    }

    /// <summary>None when there is no file, or nothing in it.</summary>
    public static Document? DeSerializeJsonDocFromFile(string filePath, Func<string, string>? decodeMethod = null)
    {
        if (!File.Exists(filePath)) return null;
        var text = File.ReadAllText(filePath);
        if (text.Length > 0 && decodeMethod is not null) text = decodeMethod(text);
        return text.Length > 0 ? DeSerializeJSON(text) : null;
    }

    public static string? ReadTextFromResource(string resourceName) => Resources.Text(resourceName);

    public static Document? DeSerializeJsonDocFromResource(string resourceName) => TryDeSerializeJSON(ReadTextFromResource(resourceName));

    /// <summary>A file of this name among the persistent ones takes the place of what ships with the game.</summary>
    public static Document? DeSerializeJsonDocFromCacheOrResource(string resourceName)
    {
        var file = Path.Combine(Folders.Persistent, resourceName);
        try
        {
            if (DeSerializeJsonDocFromFile(file) is { } cached) return cached;
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Files.SetAside(file, error);
        }
        return DeSerializeJsonDocFromResource(resourceName);
    }

    static object? Value(JsonElement json) => json.ValueKind switch
    {
        JsonValueKind.Object => Members(json),
        JsonValueKind.Array => json.EnumerateArray().Select(Value).ToList(),
        JsonValueKind.Number => json.TryGetInt64(out var whole) ? (object)whole : json.GetDouble(),
        JsonValueKind.String => json.GetString(),
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        _ => null,
    };

    static Document Members(JsonElement json)
    {
        var document = new Document();
        foreach (var member in json.EnumerateObject()) document[member.Name] = Value(member.Value);
        return document;
    }
}
