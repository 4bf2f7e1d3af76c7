/*
 * Checks the shipped game data for broken references and unfair prices, and checks that loading
 * reports mistakes precisely. The first three tests read the loaded content only; the last one
 * spoils a copy of the files and loads that. No server is started. Most failures here mean that a
 * data file needs correcting, not the code.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using PackageType = Com.Sorvik.Proto.InAppPurchasePackageProto.Types.InAppPurchasePackageType;

namespace Brindlecove.Tests.Server;

public class ContentTests
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so content is loaded anew each time, and
    /// shipped data that do not load fail all cases here.
    /// </summary>
    readonly Content content = Content.Load(ServerOptions.ShippedContent);

    [Fact]
    public void Everything_that_is_named_exists()
    {
        // Upgrade links must agree in both directions: if level 1 names 2 as successor, 2 must
        // name 1 as predecessor. Zero or less means no link, and a missing building yields null,
        // which fails the comparison.
        foreach (var level in content.Buildings)
        {
            if (level.Info.SuccessorStructId > 0) Assert.Equal(level.Id, content.Building(level.Info.SuccessorStructId)?.Info.PredecessorStructId);
            if (level.Info.PredecessorStructId > 0) Assert.Equal(level.Id, content.Building(level.Info.PredecessorStructId)?.Info.SuccessorStructId);
        }
        var tasks = content.Data.AllTasks.Select(task => task.TaskId).ToHashSet();
        Assert.All(content.Data.Prereqs, prereq => Assert.True(Exists(prereq.GameType, prereq.GameEntityId) && Exists(prereq.PrereqGameType, prereq.PrereqGameEntityId), $"{prereq}"));
        // Together with the next check this makes tasks and stages match: no task without a stage,
        // no stage for an unknown task.
        Assert.All(tasks, task => Assert.Contains(content.Own.TaskStages, stage => stage.TaskId == task));
        Assert.All(content.Own.TaskStages, stage => Assert.Contains(stage.TaskId, tasks));
        Assert.All(content.Own.TaskStages.SelectMany(stage => stage.Stage.StageMonsters), enemy => Assert.Contains(enemy.MonsterId, content.Monsters));
        Assert.All(content.Own.NewPlayer.Items, item => Assert.Contains(item.ItemId, content.Items));
        Assert.All(content.Own.NewPlayer.Monsters, monster => Assert.Contains(monster.MonsterId, content.Monsters));
        // The chances of one machine are shares of a whole and must add up to 1; the tolerance
        // allows for rounding in the data.
        foreach (var machine in content.Own.BoosterPrizes.GroupBy(prize => prize.BoosterPackId)) Assert.Equal(1, machine.Sum(prize => prize.ChanceToAppear), 0.001);

        // Kinds not listed count as missing, so a prerequisite of a new kind fails the test until
        // it gets a case here.
        bool Exists(GameType type, int id) => type switch
        {
            GameType.Structure => content.Building(id) is not null,
            GameType.Research => content.Research.ContainsKey(id),
            GameType.Task => tasks.Contains(id),
            GameType.BattleItem => content.Data.BattleItem.Any(item => item.BattleItemId == id),
            GameType.BoardObstacle => content.Data.PvpBoardObstacleProtos.Any(obstacle => obstacle.PvpBoardId == id),
            _ => false,
        };
    }

    /// <summary>Both stand side by side in the same window.</summary>
    [Fact]
    public void No_item_costs_more_gems_than_what_it_brings()
    {
        foreach (var price in content.Data.StructureItemPrices)
        {
            var item = content.Items[price.ItemId];
            // The gem price of getting the same directly. Speed-ups are given in minutes, so an
            // amount of 10 is priced as 601 seconds. Items with no direct counterpart get the
            // largest integer and pass at any price.
            var atOnce = item.ItemType switch
            {
                ItemType.SpeedUp => GemPrices.ForSeconds(content.Constants, item.Amount * 60 + 1),
                ItemType.ItemCash => GemPrices.ForResource(content.Constants, ResourceType.Cash, item.Amount),
                ItemType.ItemOil => GemPrices.ForResource(content.Constants, ResourceType.Oil, item.Amount),
                ItemType.ItemGachaCredit => GemPrices.ForResource(content.Constants, ResourceType.GachaCredits, item.Amount),
                _ => int.MaxValue,
            };
            Assert.True(price.GemPrice <= atOnce, $"{item.Name} costs {price.GemPrice} gems, {atOnce} bring as much at once");
        }
    }

    /// <summary>Its badge promises more, so the gems alone must not be fewer.</summary>
    [Fact]
    public void No_weekly_offer_is_worse_than_plain_gems()
    {
        // Pairs the price of each product with its gems by product id; products that are not gem
        // packs drop out.
        var plain = content.Own.IapJson.Products.Join(content.Constants.InAppPurchasePackages.Where(pack => pack.IapPackageType == PackageType.Gems),
            product => product.ProductId, pack => pack.IapPackageId, (product, pack) => (product.Price, pack.CurrencyAmount)).ToList();
        // Sorting is stable, so this holds only if gems per price never fall from one pack to the
        // next; equal ratios may stand in any order.
        Assert.Equal(plain, plain.OrderBy(pack => (double)pack.CurrencyAmount / pack.Price)); // who saves for a larger one gets more
        // An offer is measured against each gem pack that costs no more than itself. Rewards other
        // than gems count as 0, and an offer cheaper than all packs has nothing to be compared
        // with.
        foreach (var offer in content.Own.SalesPackages.Where(offer => offer.SalesProductId.StartsWith("sale")))
            Assert.All(plain.Where(pack => pack.Price <= offer.Price), pack => Assert.True(offer.Sip.Sum(item => item.Reward.Typ == RewardProto.Types.RewardType.Gems ? item.Reward.Amt : 0) >= pack.CurrencyAmount, offer.Name));
    }

    /// <summary>
    /// Each case gives a file, the text to spoil, its replacement and the parts the message must
    /// contain: a wrong type, an unknown field, an unknown enum name and a lost bracket, which is
    /// reported by file alone.
    /// </summary>
    [Theory]
    [InlineData("allMonsters.json", "\"maxLevel\": 15", "\"maxLevel\": \"much\"", "allMonsters.json, record 1 (monsterId 1), field maxLevel")]
    [InlineData("allTownHalls.json", "\"buildCost\": 600", "\"buildCosts\": 600", "allTownHalls.json, record 2 (structInfo", "field structInfo, field buildCosts")]
    [InlineData("startupConstants.json", "\"HEAL\"", "\"HEEL\"", "startupConstants.json, field clanHelpConstants")]
    [InlineData("slip.json", "]", "", "slip.json")]
    public void A_mistake_is_named_by_file_record_and_field(string file, string right, string wrong, params string[] expected)
    {
        // A folder of its own keeps the shipped files untouched and the cases apart.
        var folder = Directory.CreateTempSubdirectory("brindlecove-content-");
        try
        {
            foreach (var source in Directory.EnumerateFiles(ServerOptions.ShippedContent)) File.Copy(source, Path.Combine(folder.FullName, Path.GetFileName(source)));
            var path = Path.Combine(folder.FullName, file);
            var text = File.ReadAllText(path);
            // Just the first occurrence is replaced. If the data no longer contain the text, the
            // index is -1 and the slicing below throws, so the case has to be adapted along with
            // the data.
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
