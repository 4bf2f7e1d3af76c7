using Brindlecove.Server;

namespace Brindlecove.Tests.Server;

public class ContentTests
{
    [Theory]
    [InlineData("allMonsters.json", "\"maxLevel\": 15", "\"maxLevel\": \"much\"", "allMonsters.json, record 1 (monsterId 1), field maxLevel")]
    [InlineData("allTownHalls.json", "\"buildCost\": 600", "\"buildCosts\": 600", "allTownHalls.json, record 2 (structInfo", "field structInfo, field buildCosts")]
    [InlineData("startupConstants.json", "\"HEAL\"", "\"HEEL\"", "startupConstants.json, field clanHelpConstants")]
    [InlineData("slip.json", "]", "", "slip.json")]
    public void A_mistake_is_named_by_file_record_and_field(string file, string right, string wrong, params string[] expected)
    {
        var folder = Directory.CreateTempSubdirectory("brindlecove-content-");
        try
        {
            foreach (var source in Directory.EnumerateFiles(ServerOptions.ShippedContent)) File.Copy(source, Path.Combine(folder.FullName, Path.GetFileName(source)));
            var path = Path.Combine(folder.FullName, file);
            var text = File.ReadAllText(path);
            var place = text.IndexOf(right, StringComparison.Ordinal);
            File.WriteAllText(path, text[..place] + wrong + text[(place + right.Length)..]);
            var error = Assert.Throws<InvalidDataException>(() => Content.Load(folder.FullName));
            Assert.All(expected, part => Assert.Contains(part, error.Message));
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
