/*
 * Turns the compiled protocol messages into plain text lines that can be compared with a stored
 * list. Files() finds the descriptors by reflection, and Lines() passes each one to the overloads
 * for enums and messages, where the one for messages calls itself for nested types. Files are
 * sorted by name while members and fields keep their declared order, so two runs over the same
 * messages give the same lines.
 */
using Com.Sorvik.Proto;
using Google.Protobuf.Reflection;

namespace Brindlecove.Tests.Protocol;

/// <summary>The compiled messages as lines of text: each file with its imports, then every member and every field in the order declared.</summary>
static class WireTable
{
    /// <summary>
    /// Reflection promises no useful order of types, hence the ordinal sort, which does not depend
    /// on the culture of the machine.
    /// </summary>
    public static IEnumerable<FileDescriptor> Files() => typeof(EventProto).Assembly.GetTypes()
        .Where(type => type.Name.EndsWith("Reflection") && type.Namespace == typeof(EventProto).Namespace)
        .Select(type => (FileDescriptor)type.GetProperty("Descriptor")!.GetValue(null)!)
        .OrderBy(file => file.Name, StringComparer.Ordinal);

    public static IEnumerable<string> Lines() => Files().SelectMany(Lines);

    /// <summary>
    /// Imports lose their ".proto" ending by length, and TrimEnd removes the space that stays
    /// behind the colon when a file imports nothing.
    /// </summary>
    static IEnumerable<string> Lines(FileDescriptor file) =>
    [
        $"{file.Name}: {string.Join(' ', file.Dependencies.Select(import => import.Name[..^".proto".Length]))}".TrimEnd(),
        .. file.EnumTypes.SelectMany(Lines),
        .. file.MessageTypes.SelectMany(Lines),
    ];

    static IEnumerable<string> Lines(EnumDescriptor type) => type.Values.Select(value => $"{Name(type)}.{value.Name} = {value.Number}");

    static IEnumerable<string> Lines(MessageDescriptor type) =>
    [
        .. type.Fields.InDeclarationOrder().Select(Line),
        .. type.EnumTypes.SelectMany(Lines),
        .. type.NestedTypes.SelectMany(Lines),
    ];

    static string Line(FieldDescriptor field) =>
        $"{Name(field.ContainingType)}.{field.Name} = {field.FieldNumber} {(field.IsRepeated ? "repeated " : "")}{Type(field)}{(field.GetOptions() is { Deprecated: true } ? " deprecated" : "")}";

    static string Type(FieldDescriptor field) => field.FieldType switch
    {
        FieldType.Message => Name(field.MessageType),
        FieldType.Enum => Name(field.EnumType),
        var scalar => scalar.ToString().ToLowerInvariant(),
    };

    /// <summary>
    /// Cuts the package and the dot behind it: in package "a.b", "a.b.Outer.Inner" becomes
    /// "Outer.Inner". This counts on the file having a package.
    /// </summary>
    static string Name(IDescriptor type) => type.FullName[(type.File.Package.Length + 1)..];
}
