using System.Text.Json;
using System.Text.Json.Serialization;
using Engine;

namespace Brindlecove;

/// <summary>How a creature is put together: a tree of kit parts, its colours and its size.</summary>
sealed class CreatureRecipe
{
    static readonly JsonSerializerOptions options = new() { PropertyNameCaseInsensitive = true };

    public string Id { get; init; } = "";
    public float Scale { get; init; } = 1;

    /// <summary>How far it hovers over the ground.</summary>
    public float Float { get; init; }
    public Dictionary<string, string> Palette { get; init; } = [];
    public required RecipePart Body { get; init; }

    public static bool Exists(string id) => id.Length > 0 && !id.Contains('/') && Resources.PathOf($"creatures/recipes/{id}.json") is not null;

    public static CreatureRecipe Read(string id) => JsonSerializer.Deserialize<CreatureRecipe>(Resources.Text($"creatures/recipes/{id}.json")!, options)!;
}

sealed class RecipePart
{
    public string At { get; init; } = "body";
    public required string Part { get; init; }
    public float Scale { get; init; } = 1;

    [JsonPropertyName("rot")]
    public float Turn { get; init; }
    public bool Flip { get; init; }
    public float Dx { get; init; }
    public float Dy { get; init; }
    public Dictionary<string, string> Colors { get; init; } = [];

    /// <summary>Its own place in the order of painting, near and far.</summary>
    public int? Z { get; init; }
    public int? ZFar { get; init; }
    public string? View { get; init; }
    public List<RecipePart> Parts { get; init; } = [];

    /// <summary>The point it hangs by; a number at the end lets two parts share one.</summary>
    [JsonIgnore]
    public string Point => At.TrimEnd('0', '1', '2', '3', '4', '5', '6', '7', '8', '9');

    [JsonIgnore]
    public bool IsPattern => Part.StartsWith("patterns/", StringComparison.Ordinal);
}
