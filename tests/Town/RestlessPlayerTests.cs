using System.Numerics;
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

/// <summary>Somebody taps and drags whatever there is, in any order, while time goes by. Nothing may fail, and nothing may be lost.</summary>
public class RestlessPlayerTests : TownGame
{
    // All but that with which the game gives up what the storages cannot hold: refused, it would go only after the next start.
    static readonly EventProtocolRequest[] requests =
    [
        EventProtocolRequest.CPurchaseNormStructureEvent, EventProtocolRequest.CMoveOrRotateNormStructureEvent, EventProtocolRequest.CUpgradeNormStructureEvent,
        EventProtocolRequest.CNormStructWaitCompleteEvent, EventProtocolRequest.CFinishNormStructWaittimeWithDiamondsEvent,
        EventProtocolRequest.CRetrieveCurrencyFromNormStructureEvent, EventProtocolRequest.CBeginObstacleRemovalEvent,
        EventProtocolRequest.CObstacleRemovalCompleteEvent, EventProtocolRequest.CExchangeGemsForResourcesEvent,
    ];

    const string Decline = "GenericPopup/greymenuoption";

    Random chance = new();
    HashSet<Node> known = [];

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void Whatever_a_player_does_is_found_again(int seed, bool isRefusedAtTimes)
    {
        chance = new Random(seed);
        for (var visit = 0; visit < 3; visit++)
        {
            for (var i = 0; i < 200; i++)
            {
                if (isRefusedAtTimes && chance.Next(10) == 0) Server.Faults.Refuse(requests[chance.Next(requests.Length)]);
                Act();
            }
            Settle();
            TakeBonus();
            var left = All();
            Restart();
            Rest();
            Assert.Equal(left, All());
        }
    }

    // What the calendar gives at the next start was not there before.
    void TakeBonus()
    {
        var me = TQWhiteboard.localUser!.UserUuid;
        Server.Do(turn => turn.PlayerOf(me).Get<LoginDays>().LastTime = turn.Now).Wait();
    }

    void Act()
    {
        Stay();
        var place = Somewhere();
        switch (chance.Next(20))
        {
            case < 14: Robot.Tap(place); break;
            case < 17: Robot.Drag(place, Somewhere()); break;
            case 17: Robot.Press(Key.Escape); break;
            case 18: Robot.Wheel(place, chance.Next(-3, 4)); break;
            default: Pass(TimeSpan.FromSeconds(chance.Next(2) == 0 ? 20 : 4000)); break;
        }
        Robot.Run(chance.NextSingle());
        Thread.Sleep(1); // the server gets a turn
    }

    static void Stay()
    {
        if (!Robot.Sees("Quit Game?")) return;
        Robot.Press(Key.Escape);
        Robot.Run(0.5f);
    }

    /// <summary>Mostly a button or a building, and rather one that has just come up: so one tap leads to the next, and deeds come of it.</summary>
    Vector2 Somewhere()
    {
        var places = Things();
        var news = places.Where(thing => !known.Contains(thing.Key)).ToList();
        known = [.. places.Keys];
        // A whole view that comes back is nothing new.
        if (news.Count is > 0 and < 16 && chance.Next(4) > 0) return news[chance.Next(news.Count)].Value;
        return places.Count > 0 && chance.Next(4) > 0 ? places.Values.ElementAt(chance.Next(places.Count)) : new(chance.Next(Screen.Width), chance.Next(Screen.Height));
    }

    /// <summary>Whatever can be tapped now, and where in the picture.</summary>
    static Dictionary<Node, Vector2> Things()
    {
        var takers = new List<IClick>();
        Game.Root.GetAllBelow(takers, alsoInactive: false);
        var places = new Dictionary<Node, Vector2>();
        foreach (var node in takers.Select(taker => ((Component)taker).Node).Distinct())
        {
            if (node.Get<Widget>() is not { } widget) continue;
            var place = Ui.ToPixels(widget.ToScreen(widget.Area.Center));
            if (Ui.Touched(place)?.Node.IsBelow(node) == true) places.Add(node, place);
        }
        foreach (var building in Town.buildings.Values.Concat(Town.obstacles))
        {
            var place = TQGridManager.instance!.cityCamera!.ToScreen(building.trans.WorldPosition);
            if (Ui.Touched(place) is null && place is { X: > 0, Y: > 0 } && place.X < Screen.Width && place.Y < Screen.Height) places.Add(building.Node, place);
        }
        foreach (var (node, place) in places) places[node] = place with { Y = Screen.Height - place.Y };
        return places;
    }

    /// <summary>Lets all that was begun come to its end. Whoever is in a fight leaves the game and comes back.</summary>
    void Settle()
    {
        Robot.Wait(() => !TQWhiteboard.isLoadingTask, "the fight");
        if (TQWhiteboard.currSceneType == SceneType.PUZZLE) Restart();
        Pass(TimeSpan.FromDays(2));
        Rest();
        // What was to fill a gap, and was not spent after all, may be more than the storages hold.
        TQResourceManager.instance!.CheckMaxResourceCapacities();
        Robot.Run(1);
        AwaitAnswers();
    }

    /// <summary>Closes everything, and waits until the builders are done and the server has answered.</summary>
    void Rest()
    {
        // A claw machine that turns lets nobody go before it has shown what it caught, and some questions want an answer.
        for (var i = 0; i < 8 || i < 60 && (TQPopupManager.instance.topLayer > 0 || Town.hoveringToBuild is not null); i++)
        {
            Robot.Press(Key.Escape);
            Robot.Run(0.5f);
            Stay();
            if (Robot.Sees(Decline)) Robot.Tap(Decline);
        }
        Robot.Wait(() => Town.hoveringToBuild is null && Town.buildings.Count > 0 && Town.buildings.Values.All(building => building.upgrade.isComplete), "the builders");
        Town.FullDeselect();
        Robot.Run(6);
        AwaitAnswers();
    }

    static string All() => $"{Cash} cash, {Oil} oil, {Gems} gems\n" + string.Join('\n', Town.buildings.OrderBy(pair => pair.Key, StringComparer.Ordinal)
        .Select(pair => $"{pair.Value.Node.Name} {pair.Value.combinedProto!.structId} at {pair.Value.currPos.x},{pair.Value.currPos.z}"));
}
