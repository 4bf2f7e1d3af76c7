/*
 * Shows the cards that sell resources, the hud over a town, and the labels that rise when
 * something is collected, with small hand-made data in place of the game's own. Cards and Hud
 * write what they need into the statics TQWhiteboard, TQDataManager and TQResourceManager before
 * they build their nodes. The wallet is a component of the page, and OnceSeen gives it its amounts
 * when the page starts.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>What shows the wallet, with a wallet that holds something.</summary>
public static class WalletPages
{
    [Page("Funds")]
    public static Node Cards()
    {
        TQWhiteboard.constants = new() { GemsPerResource = 0.002f };
        TQDataManager.instance.LoadStaticData(new StaticDataProto
        {
            AllStorages = { Storage(1, ResourceType.Cash, "vault1.png"), Storage(2, ResourceType.Oil, "oilsilo1.png") },
        });
        // The limits are set by hand to show two cases: with the amounts given below, cash has
        // room for 1,750 more, while oil is at its limit of 12,900.
        var wallet = new TQResourceManager();
        (TQResourceManager.maxes[ResourceType.Cash], TQResourceManager.maxes[ResourceType.Oil]) = (50_000, 12_900);
        return new Page("Funds")
        {
            Wallet = [ResourceType.Cash, ResourceType.Oil, ResourceType.Gems],
            Components = { wallet, new OnceSeen(() => wallet.Init(17, 340, 48_250, 12_900, 364, 7)) },
            Children =
            {
                new Sprite("itemsquare")
                {
                    Left = 16, Right = 16, Top = 96, Bottom = 16,
                    Children =
                    {
                        new ScrollList(Movement.Horizontal)
                        {
                            Left = 24, Right = 24, Top = 40, Bottom = 24, Gap = 16,
                            Children =
                            {
                                new TQResourceCard("Fill Vaults", ResourceType.Cash) { fill = true }, new TQResourceCard("Some Cash", ResourceType.Cash) { percent = 0.01f },
                                new TQResourceCard("Fill Silos", ResourceType.Oil) { fill = true }, new TQResourceCard("Some Oil", ResourceType.Oil) { percent = 0.1f },
                            },
                        },
                    },
                },
            },
        }.Node;
    }

    /// <summary>What lies over the town, as in the mock-up of it.</summary>
    [Page("Hud")]
    public static Node Hud()
    {
        // Made here and placed in the page further down, where the action of OnceSeen fills it.
        var wallet = new TQResourceManager();
        TQWhiteboard.localUser = new() { Name = "Mayor Bramble", LastFreeBoosterPackTime = TQUtil.timeNowMillis };
        // Just enough data for the hud: the two levels around the player's 163 experience, which
        // lies between their 100 and 200, and three tasks with their places on the map.
        TQDataManager.instance.LoadStaticData(new StaticDataProto
        {
            Slip = { new StaticUserLevelInfoProto { Level = 17, RequiredExperience = 100 }, new StaticUserLevelInfoProto { Level = 18, RequiredExperience = 200 } },
            AllTasks = { new FullTaskProto { TaskId = 1 }, new FullTaskProto { TaskId = 2 }, new FullTaskProto { TaskId = 3 } },
            AllTaskMapElements = { new TaskMapElementProto { MapElementId = 1, TaskId = 1 }, new TaskMapElementProto { MapElementId = 2, TaskId = 2 }, new TaskMapElementProto { MapElementId = 3, TaskId = 3 } },
        });
        TQWhiteboard.localUser.Level = 17;
        return new Node("Page")
        {
            Components = { wallet, new OnceSeen(() => wallet.Init(17, 163, 48_250, 12_900, 364, 7)) },
            Children = { TownScene.Make(), TownHud.Make() },
        };
    }

    /// <summary>Numbers that rise in the town again and again.</summary>
    [Page("Collecting")]
    public static Node Collecting()
    {
        var town = TownScene.Make();
        return new Node("Page") { Children = { town }, Components = { new OnceSeen(Rise, every: 2) } };

        // Takes a label from the pool in each round, so text, colour and position are set afresh,
        // whatever it showed before.
        void Rise()
        {
            var label = TQPoolManager.instance.Get<TQResourceCollectLabel>(TQResourceCollectLabel.Template, town);
            label.label.Text = "1,250";
            label.setFontOil();
            label.setStartPosition(new(12, 0, 12));
            // Switched off and on after the label is filled, so that it becomes active anew even
            // if the pool gave it out active.
            label.Node.Active = false;
            label.Node.Active = true;
        }
    }

    /// <summary>
    /// The id has to differ between storages, as it is what tells them apart in the static data.
    /// </summary>
    static ResourceStorageProto Storage(int id, ResourceType resource, string picture) => new()
    {
        StructInfo = new() { StructId = id, Level = 1, ImgName = picture }, ResourceType = resource, Capacity = 100,
    };

    /// <summary>
    /// Runs the action when the page starts rather than when it is built.
    /// </summary>
    sealed class OnceSeen(Action action, float every = 0) : Component
    {
        protected override void OnStart()
        {
            action();
            // OnStart books itself again, so with every = 2 the action runs each two seconds; with
            // the default of 0 it runs once.
            if (every > 0) After(every, OnStart);
        }
    }
}
