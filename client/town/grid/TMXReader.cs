using System.IO.Compression;
using System.Xml.Linq;
using Engine;

namespace Brindlecove;

/// <summary>Reads the map of a place away from home.</summary>
public sealed class TMXReader(string fileName)
{
    readonly XDocument xmlDoc = XDocument.Parse(
        Resources.Text(TQUtil.StripExtensions(fileName)) ?? throw new FileNotFoundException($"There is no map {fileName}"));

    /// <summary>A number for each cell, the last one first; its lowest bit says whether one can walk there. None when the map does not tell.</summary>
    public Stream? GetWalkableData()
    {
        var layer = xmlDoc.Descendants("layer").FirstOrDefault(layer => (string?)layer.Attribute("name") == "Walkable");
        return layer is null ? null : new ZLibStream(new MemoryStream(Convert.FromBase64String(layer.Value)), CompressionMode.Decompress);
    }
}
