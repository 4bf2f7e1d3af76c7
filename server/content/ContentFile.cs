/*
 * Reads one JSON file of the game data into the message field it is named after. Of pairs a
 * message with its fields, and Content.Load calls Read on the pairs in parallel, each filling only
 * its own field of the shared target. When parsing fails, the two Find methods narrow the place
 * down by parsing ever smaller pieces with IsSound.
 */
using System.Collections;
using System.Text;
using System.Text.Json;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Brindlecove.Server;

/// <summary>One file of the content folder. It fills the field of its name.</summary>
sealed record ContentFile(IMessage Target, FieldDescriptor Field)
{
    /// <summary>
    /// The default settings refuse unknown fields, so a misspelt name counts as a mistake.
    /// </summary>
    static readonly JsonParser Parser = new(JsonParser.Settings.Default);

    /// <summary>The files behind a message. Nobody looks at the sender and the starter pack.</summary>
    public static IEnumerable<ContentFile> Of(IMessage target) =>
        from field in target.Descriptor.Fields.InDeclarationOrder()
        where field.Name is not ("sender" or "starterPack")
        select new ContentFile(target, field);

    public void Read(Dictionary<string, byte[]> texts)
    {
        // An empty table still needs its file, holding an empty array.
        if (!texts.TryGetValue(Field.JsonName, out var bytes)) throw new InvalidDataException($"{Field.JsonName}.json is missing");
        var text = Encoding.UTF8.GetString(bytes);
        try
        {
            // The file holds only the field's value, so it is wrapped in an object with that one
            // field and parsed into a message of its own.
            var read = Field.Accessor.GetValue(Parser.Parse($$"""{"{{Field.JsonName}}":{{text}}}""", Target.Descriptor));
            // A repeated field can't be set through its accessor, so its records are added to the
            // list already there.
            if (!Field.IsRepeated) Field.Accessor.SetValue(Target, read);
            else foreach (var record in (IList)read) ((IList)Field.Accessor.GetValue(Target)).Add(record);
        }
        catch (Exception error) when (error is InvalidProtocolBufferException or InvalidJsonException)
        {
            throw new InvalidDataException($"{Field.JsonName}.json{Find(text)}: {error.Message}", error);
        }
    }

    // The parser does not say where it stopped, so the records, then their fields, are tried one by one.
    string Find(string text)
    {
        try
        {
            using var json = JsonDocument.Parse(text);
            if (!Field.IsRepeated) return Find(Field.MessageType, json.RootElement);
            var records = json.RootElement.EnumerateArray().ToList();
            var wrong = records.FindIndex(record => !IsSound(Field.MessageType, record.GetRawText()));
            // Every record reads well alone, so only the parser's own message is left to tell.
            if (wrong < 0) return "";
            // The first property serves as the record's name: a fault at index 4 reads ", record 5
            // (itemId 12)" if itemId comes first.
            var first = records[wrong].EnumerateObject().First();
            return $", record {wrong + 1} ({first.Name} {first.Value})" + Find(Field.MessageType, records[wrong]);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return "";
        }
    }

    /// <summary>
    /// Names the first property that fails by itself and goes down into single messages; in a list
    /// it stops at the list's name.
    /// </summary>
    static string Find(MessageDescriptor type, JsonElement record)
    {
        foreach (var property in record.EnumerateObject())
        {
            if (IsSound(type, $$"""{"{{property.Name}}":{{property.Value.GetRawText()}}}""")) continue;
            // The parser takes either spelling of a field's name, so both are looked up.
            var field = type.Fields.InDeclarationOrder().FirstOrDefault(field => field.JsonName == property.Name || field.Name == property.Name);
            var within = field is { FieldType: FieldType.Message, IsRepeated: false } && property.Value.ValueKind == JsonValueKind.Object;
            return $", field {property.Name}" + (within ? Find(field!.MessageType, property.Value) : "");
        }
        return "";
    }

    static bool IsSound(MessageDescriptor type, string text)
    {
        try
        {
            Parser.Parse(text, type);
            return true;
        }
        catch (Exception error) when (error is InvalidProtocolBufferException or InvalidJsonException)
        {
            return false;
        }
    }
}
