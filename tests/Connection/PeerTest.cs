using Brindlecove.App;
using Com.Sorvik.Proto;
using StartupStatus = Com.Sorvik.Proto.StartupResponseProto.Types.StartupStatus;

namespace Brindlecove.Tests.Connection;

/// <summary>The game with a scripted server, which knows the player and their town with one building.</summary>
public abstract class PeerTest : GameTest
{
    protected const string InTown = "Town Hall", Trouble = "Connection Problems";

    private protected readonly Peer peer = new();

    protected readonly StartupResponseProto reply = new()
    {
        ServerTimeMillis = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds(),
        StartupStatus = StartupStatus.UserInDb,
        Sender = new() { UserUuid = "mayor", Name = "Bramble", Cash = 500 },
        StartupConstants = new() { MinNameLength = 3, MaxNameLength = 15 },
        TutorialConstants = new() { CashInit = 70, OilInit = 80, GemsInit = 90 },
        StaticDataStuffProto = new()
        {
            AllTownHalls = { new TownHallProto { StructInfo = new() { StructId = 1, Name = InTown, Width = 4, Height = 4, ImgName = "townhall1.png" } } },
        },
    };

    protected readonly LoadPlayerCityResponseProto city = new()
    {
        Status = ResponseStatus.Success,
        OwnerNormStructs = { new FullUserStructureProto { UserStructUuid = "hall", StructId = 1, IsComplete = true, Coordinates = new() { X = 9, Y = 9 } } },
    };

    protected PeerTest()
    {
        Robot.HasServer = true;
        // The first start of a run compiles half the game, and the machine may be busy with other things.
        Robot.Patience = 40;
        BeWell();
    }

    public override void Dispose()
    {
        Robot.HasServer = false;
        Robot.Patience = 10;
        base.Dispose();
        peer.Dispose();
    }

    /// <summary>The server does what it should.</summary>
    protected void BeWell()
    {
        peer.On<StartupRequestProto>((request, _) => request.Send(request.Frame(reply), request.Frame(10, city)));
        peer.On<LoadPlayerCityRequestProto>(_ => city);
    }

    protected void StartGame() => GameStart.Begin(Task.FromResult(peer.Address));

    protected void StartInTown()
    {
        StartGame();
        Robot.Wait(InTown);
        Robot.WaitUntilGone("LoadingScreen");
    }
}
