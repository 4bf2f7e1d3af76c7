using Engine;

namespace Brindlecove;

/// <summary>What may be written as a tag in a text.</summary>
public static class TQStringTagsManager
{
    static readonly Dictionary<string, string> tagsDictionary = new()
    {
        ["{productName}"] = Application.Name,
        ["{support}"] = GameConfig.SupportEmail,
    };

    /// <summary>The text for a tag; empty for one that does not exist.</summary>
    public static string getValue(string tag) => tagsDictionary.GetValueOrDefault(tag, "");
}
