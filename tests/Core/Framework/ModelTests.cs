/*
 * Checks the models that wrap parsed JSON: the typed getters of BaseModel, the shared
 * configurations of BaseConfig, and the lists that show records as models. A configuration finds
 * its document by ResourceName, with a file in Folders.Persistent going before the one shipped
 * with the game. The lists write their changes through to the raw records, so the tests compare
 * both sides.
 */
using Engine;
using Talcor;
using Talcor.Core;

namespace Brindlecove.Tests.Core.Framework;

public class ModelTests : GameTest
{
    enum Kind { HEAL }

    /// <summary>
    /// A missing key gives the kind's zero value, but null from GetString and
    /// GetModelListFromArray, and an exception from GetEnum. GetString takes only texts, while
    /// GetAsString turns the number 3 into "3". The list getters skip entries of another kind, so
    /// "c" yields two texts and two models.
    /// </summary>
    [Fact]
    public void Values_are_read_by_their_kind()
    {
        // The big number is 2^53 + 1, which a double cannot hold; it would come back one lower if
        // the parser went through double.
        var model = new BaseModel(Util.DeSerializeJSON("""
            { "a": 3, "half": 2.5, "b": "x", "c": ["p", 4, "q", { "n": 1 }, { "n": 2 }], "d": true, "kind": "HEAL", "big": 9007199254740993 }
            """));
        Assert.Equal((3, 3f, 2.5, 9_007_199_254_740_993), (model.GetInt("a"), model.GetFloat("a"), model.GetDouble("half"), model.GetLong("big")));
        Assert.Equal((0, 0f, false, "", null), (model.GetInt("z"), model.GetFloat("z"), model.GetBool("z"), model.GetAsString("z"), model.GetString("z")));
        Assert.Equal(("3", null, true, Kind.HEAL), (model.GetAsString("a"), model.GetString("a"), model.GetBool("d"), model.GetEnum<Kind>("kind")));
        Assert.Equal(["p", "q"], model.GetStringList("c"));
        Assert.Empty(model.GetStringList("b"));
        Assert.Equal([1, 2], model.GetModelListFromArray("c", item => new BaseModel(item).GetInt("n"))!);
        Assert.Null(model.GetModelListFromArray("z", item => item));
        Assert.ThrowsAny<Exception>(() => model.GetInt("half"));
        Assert.ThrowsAny<Exception>(() => model.GetEnum<Kind>("z"));
    }

    sealed class Reminder(Dictionary<string, object?> doc) : BaseModel(doc);

    sealed class Reminders : BaseConfig<Reminders, Reminder>
    {
        /// <summary>
        /// Counts the loads through PreLoad. It is static, so tests compare it with an earlier
        /// reading, and interlocked because Instance is asked for on several threads.
        /// </summary>
        public static int Loads;

        public override string ResourceName => "reminders";
        public override string RootKey => "list";
        protected override Reminder ItemConverter(Dictionary<string, object?> doc) => new(doc);
        protected override void PreLoad() => Interlocked.Increment(ref Loads);
    }

    static string File => Path.Combine(Folders.Persistent, "reminders");

    [Fact]
    public void A_configuration_is_loaded_once_and_kept_in_step_with_its_document()
    {
        Util.SerializeJsonDocToFile(File, Util.DeSerializeJSON("""{ "list": [ 7, { "id": "a" }, { "id": "b" } ] }"""));
        Reminders.Instance.Clear();
        // Read after Clear, since asking for Instance on the line above can itself cause a load.
        var loads = Reminders.Loads;
        var found = new Reminders[20];
        Parallel.For(0, found.Length, i => found[i] = Reminders.Instance);
        Assert.Equal(loads + 1, Reminders.Loads);
        var config = Assert.Single(found.Distinct());
        Assert.Contains(config, BaseConfigManager.Configurations);

        config.Add(new() { ["id"] = "c" });
        config.Remove(config.Items![0]);
        Assert.Equal(["b", "c"], config.Items!.Select(item => item.Id));
        // Builds the items anew from the document, which shows that Add and Remove changed the
        // document too and not just the list.
        config.LoadItems();
        Assert.Equal(["b", "c"], config.Items!.Select(item => item.Id));
    }

    [Fact]
    public void A_broken_file_gives_way_to_what_ships_with_the_game()
    {
        Files.Write(File, "{ \"list\": [");
        var config = new Reminders();
        config.Load();
        // No "reminders" document ships with the game, so nothing is left to load, whereas "index"
        // below has a shipped one to fall back on.
        Assert.Null(config.Items);
        Assert.Single(Directory.GetFiles(Folders.Persistent, "reminders.*.broken"));
        Files.Write(Path.Combine(Folders.Persistent, "index"), "no JSON");
        Assert.True(Util.DeSerializeJsonDocFromCacheOrResource("index")!.ContainsKey("pictures"));
    }

    [Fact]
    public void Lists_of_models_follow_their_records()
    {
        var records = (List<object?>)Util.DeSerializeJSON("""{ "list": [ 7, { "id": "a" }, { "id": "b" } ] }""")!["list"]!;
        // Positions count models only and pass over the 7. The records go from 7 a b to 7 a c b,
        // then 7 c b, then 7 c d.
        var list = new BaseList<Reminder>(records, doc => new(doc));
        list.Insert(1, new(new() { ["id"] = "c" }));
        list.RemoveAt(0);
        list[1] = new(new() { ["id"] = "d" });
        Assert.Equal("c d", string.Join(' ', list.Select(item => item.Id)));
        Assert.Equal([7L, list[0].GetRaw(), list[1].GetRaw()], records);

        var sorted = new BaseCollectionSorted<Reminder>(records, doc => new(doc), (x, y) => string.CompareOrdinal(y.Id, x.Id));
        sorted.UpdateRaw(null);
        // Removing inside the loop must not throw. The order is descending, so d comes before c,
        // and a null passed to UpdateRaw has left the records in place.
        foreach (var item in sorted) if (item.Id == "d") sorted.Remove(item);
        Assert.Equal(["c"], sorted.Select(item => item.Id));
    }
}
