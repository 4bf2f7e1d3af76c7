/*
 * Adds a Crowd to an otherwise empty town; when it starts, it makes 24 walkers, three of each of
 * the eight kinds.
 */
using Brindlecove;
using Engine;

namespace Brindlecove.App;

/// <summary>An empty town in which Zindles stroll.</summary>
static class StrollPage
{
    static readonly string[] zindles = ["pipper", "kerploosh", "shrubbo", "vampompous", "glimchick", "gravelbun", "scorchador", "plip"];

    [Page("Stroll")]
    public static Node Make()
    {
        var town = TownScene.Make();
        town.Children.Add(new Node("Crowd") { Components = { new Crowd() } });
        return town;
    }

    sealed class Crowd : Component
    {
        protected override void OnStart()
        {
            for (var i = 0; i < 24; i++)
            {
                var walker = TownScene.MakeWalker();
                Node.Children.Add(walker);
                // The kind is named before Init is called, and the walker is by then already a
                // child of the crowd.
                walker.Get<TQUnit>()!.spriteBaseName = zindles[i % zindles.Length];
                walker.Get<TQCityUnit>()!.Init();
            }
        }
    }
}
