/*
 * Checks how the server bears broken, oversized and impersonating requests, floods, provoked
 * faults, a kill and a full disk. A message that breaks the protocol or a size limit costs the
 * sender its connection, while a readable request that is not allowed gets a status. Most tests
 * use the server of the base class. The two about lost servers start one as a separate process
 * through Run, because it has to be killed or limited from outside, and then start another on the
 * same folder to compare it with what was last confirmed.
 */
using System.Diagnostics;
using System.Net;
using System.Net.WebSockets;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Google.Protobuf;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Tests.Server;

public class RobustnessTests : ServerTest
{
    /// <summary>
    /// Each string is a whole frame in hexadecimal: four bytes of length, highest first, then the
    /// envelope. In the third, for instance, the length says 5 but only 2 bytes follow.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("00 00 00")]
    [InlineData("00 00 00 05 08 01")] // shorter than it says
    [InlineData("02 00 00 00 08 01")] // the bytes of the length turned round
    [InlineData("00 00 00 02 FF FF")] // no envelope
    [InlineData("00 00 00 03 08 E7 07")] // code 999
    [InlineData("00 00 00 05 08 11 22 01 FF")] // no message of that code
    public async Task Nonsense_ends_only_its_own_connection(string message)
    {
        var (game, other) = (await Play(), await Play());
        await game.Send(Convert.FromHexString(message.Replace(" ", "")));
        Assert.Equal(WebSocketCloseStatus.InvalidPayloadData, await game.End());
        // An ordinary refusal is enough here: it shows that the other player's connection is still
        // being answered.
        Assert.Equal(ResponseStatus.FailNotComplete, (await LevelUp(other, other.Sender)).Status);
    }

    [Fact]
    public async Task Requests_have_a_longest_length()
    {
        var game = await Play();
        // 2 << 20 is 2,097,152 bytes, all zero; the size alone must end the connection.
        await game.Send(new byte[2 << 20]);
        Assert.Equal(WebSocketCloseStatus.MessageTooBig, await game.End());
    }

    [Fact]
    public async Task Lists_have_a_longest_length()
    {
        var game = await Play();
        // Empty strings keep the message down to a few thousand bytes, so it is the number of
        // entries that is refused and not the length.
        await game.Send(CNormStructWaitCompleteEvent, new NormStructWaitCompleteRequestProto { Sender = game.Sender, UserStructUuid = { Enumerable.Repeat("", 2000) } });
        Assert.Equal(WebSocketCloseStatus.InvalidPayloadData, await game.End());
    }

    [Fact]
    public async Task Nobody_asks_in_the_name_of_somebody_else()
    {
        var (game, other, stranger) = (await Play(), await Play(), await Connect());
        // Three ways to ask wrongly: in another player's name, with no sender at all, and on a
        // connection that has not started a player.
        Assert.Equal(ResponseStatus.FailNotAuthorized, (await LevelUp(game, other.Sender)).Status);
        Assert.Equal(ResponseStatus.FailNotAuthorized, (await LevelUp(game, null)).Status);
        Assert.Equal(ResponseStatus.FailNotAuthorized, (await LevelUp(stranger, other.Sender)).Status);
    }

    [Fact]
    public async Task Web_pages_cannot_play()
    {
        using var page = new ClientWebSocket();
        // Browsers add this header to a web socket opened by a page. The refusal comes during the
        // handshake, so it is connecting that throws.
        page.Options.SetRequestHeader("Origin", "https://example.com");
        await Assert.ThrowsAsync<WebSocketException>(() => page.ConnectAsync(Server.Address, default));
    }

    [Fact]
    public async Task Requests_that_nobody_answers_are_refused()
    {
        var game = await Play();
        var quest = await game.Ask<QuestAcceptResponseProto>(CQuestAcceptEvent, new QuestAcceptRequestProto { Sender = game.Sender });
        Assert.NotEqual(QuestAcceptResponseProto.Types.QuestAcceptStatus.Success, quest.Status);
        // The default value is ruled out as well, so the refusal has to be a status that was
        // really set.
        Assert.NotEqual(default, quest.Status);
    }

    [Fact]
    public async Task A_flood_is_answered_in_order_while_others_play()
    {
        var (flood, other) = (await Play(), await Play());
        var tags = new List<string>();
        // All 2000 requests go out before a single answer is read, so the answers pile up while
        // the other player asks.
        for (var i = 0; i < 2000; i++) tags.Add(await flood.Send(CLevelUpEvent, new LevelUpRequestProto { Sender = flood.Sender, NextLevel = 2 }));
        Assert.Equal(ResponseStatus.FailNotComplete, (await LevelUp(other, other.Sender)).Status);
        // Every tag must have its answer; one that is missing makes Take run out of patience.
        foreach (var tag in tags) await flood.Take<LevelUpResponseProto>(tag);
        for (var i = 0; i < 100; i++) await flood.Start(); // what it has taken is not held against it
    }

    [Fact]
    public async Task Bundles_are_files_of_their_folder_and_no_others()
    {
        Directory.CreateDirectory(Path.Combine(Options.BundleFolder!, "itemicons"));
        File.WriteAllText(Path.Combine(Options.BundleFolder!, "itemicons", "nap.svg"), "a nap");
        // This file does exist but lies directly in the bundle folder, so finding it by any of the
        // paths below would be a mistake.
        File.WriteAllText(Path.Combine(Options.BundleFolder!, "secret"), "");
        using var http = new HttpClient { BaseAddress = Server.BundleAddress };
        Assert.Equal("a nap", await http.GetStringAsync("itemicons/nap.svg"));
        // The paths cover a missing file, a folder, a file outside the subfolders and several ways
        // up. An encoded slash hides the dots from the client, which would otherwise resolve them
        // before sending.
        foreach (var path in (string[])["itemicons/none.svg", "itemicons", "secret", "itemicons/..%2Fsecret", "itemicons%2F..%2Fsecret", "%2E%2E/server.db", "./server.db", "/client/connection"])
            Assert.Equal(HttpStatusCode.NotFound, (await http.GetAsync(path)).StatusCode);
    }

    [Fact]
    public async Task Trouble_comes_on_demand()
    {
        var game = await Play();
        // The fault holds for one request: the first is refused and the next succeeds.
        Server.Faults.Refuse(CUpdateUserStrengthEvent, ResponseStatus.FailExpired);
        Assert.Equal(ResponseStatus.FailExpired, (await Strength(game)).Status);
        Assert.Equal(ResponseStatus.Success, (await Strength(game)).Status);

        Server.Faults.Drop(CUpdateUserStrengthEvent);
        // Sent without waiting, because no answer will come; the request after it is answered
        // again.
        var lost = await game.Send(CUpdateUserStrengthEvent, new UpdateUserStrengthRequestProto { Sender = game.Sender });
        Assert.Equal(ResponseStatus.Success, (await Strength(game)).Status);

        await Server.Push(new SendAdminMessageResponseProto { Message = "Hello" });
        Assert.Equal("Hello", (await game.Take<SendAdminMessageResponseProto>()).Message);

        Server.Faults.Disconnect(CMoveOrRotateNormStructureEvent);
        var hall = game.Town.OwnerNormStructs[0].UserStructUuid;
        // Send is used and not Ask, since the connection is cut instead of an answer.
        await game.Send(CMoveOrRotateNormStructureEvent, new MoveOrRotateNormStructureRequestProto { Sender = game.Sender, UserStructUuid = hall, CurStructCoordinates = new() { X = 10, Y = 9 } });
        await game.End();
        var again = await Play(game.Device);
        // The move was carried out although its answer was lost, so the player finds the hall at
        // 10.
        Assert.Equal(10, again.Town.OwnerNormStructs[0].Coordinates.X);
        Server.Disconnect();
        await again.End();
        Assert.NotNull((await Play(game.Device)).User.Name);
    }

    [Fact]
    public async Task Answered_requests_outlive_a_killed_server()
    {
        var folder = Directory.CreateTempSubdirectory("brindlecove-killed-");
        try
        {
            var (server, address) = await Run(folder.FullName);
            await using var game = await RawGame.Play(address);
            var hall = game.Town.OwnerNormStructs.First(building => building.StructId == 500);
            var upgrade = new UpgradeNormStructureRequestProto { Sender = game.Sender, UserStructUuid = hall.UserStructUuid };
            Assert.Equal(ResponseStatus.Success, (await game.Ask<UpgradeNormStructureResponseProto>(CUpgradeNormStructureEvent, upgrade)).Status);
            // A kill gives the server no chance to save on the way out, so whatever it confirmed
            // must already be on disk.
            server.Kill();
            // The old process has to be gone before the next one starts, because a folder accepts
            // only one server.
            await server.WaitForExitAsync();

            (server, address) = await Run(folder.FullName);
            await using var again = await RawGame.Play(address, game.Device);
            // A new player has 1000 cash, so 400 left means that 600 was paid, and building 500
            // has become 501 under the same id. Payment and upgrade must both have survived.
            Assert.Equal((400, 501), (again.User.Cash, again.Town.OwnerNormStructs.First(building => building.UserStructUuid == hall.UserStructUuid).StructId));
            server.Kill();
            await server.WaitForExitAsync();
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    [Fact]
    public async Task A_full_disk_never_makes_a_promise()
    {
        // Only a shell can set such a limit.
        if (OperatingSystem.IsWindows()) return;
        var folder = Directory.CreateTempSubdirectory("brindlecove-full-");
        try
        {
            // The file of what is new since the last tidying may not grow beyond 1000 KB.
            var (server, address) = await Run(folder.FullName, "trap '' XFSZ; ulimit -f 1000; export DOTNET_EnableWriteXorExecute=0");
            await using var game = await RawGame.Play(address);
            var (hall, place) = (game.Town.OwnerNormStructs[0].UserStructUuid, 0f);
            // The shell ignores the signal for too large a file, so a write beyond the limit fails
            // instead of ending the process. The server must then drop the connection; if all 5000
            // moves succeed, the test fails.
            await Assert.ThrowsAsync<WebSocketException>(async () =>
            {
                // 19 - x switches between 9 and 10, so every move changes the place.
                for (var (x, moves) = (9f, 0); moves < 5000; x = 19 - x, moves++)
                {
                    var move = new MoveOrRotateNormStructureRequestProto { Sender = game.Sender, UserStructUuid = hall, CurStructCoordinates = new() { X = x, Y = 9 } };
                    Assert.Equal(ResponseStatus.Success, (await game.Ask<MoveOrRotateNormStructureResponseProto>(CMoveOrRotateNormStructureEvent, move)).Status);
                    // Reached only after success was confirmed, so this is the last place that the
                    // server promised.
                    place = x;
                }
            });
            server.Kill();
            await server.WaitForExitAsync();

            (server, address) = await Run(folder.FullName);
            await using var again = await RawGame.Play(address, game.Device);
            // The failed move must not show up after the restart, and the last confirmed one must
            // not be missing.
            Assert.Equal(place, again.Town.OwnerNormStructs[0].Coordinates.X);
            server.Kill();
            await server.WaitForExitAsync();
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    [Fact]
    public async Task A_folder_serves_one_server()
    {
        // The server of the base class already runs on this folder, so a second one has to fail at
        // its start.
        var error = await Assert.ThrowsAsync<IOException>(() => GameServer.Start(new() { DataFolder = Options.DataFolder }));
        Assert.Contains("Another server uses", error.Message);
    }

    /// <param name="limits">What a shell sets before the server takes its place.</param>
    static async Task<(Process, Uri)> Run(string folder, string? limits = null)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Server.dll");
        // With limits a shell sets them first, and exec then puts the server in the shell's own
        // process. The limits stay in force, and Kill reaches the server itself.
        var start = limits is null ? new ProcessStartInfo("dotnet", [program, "--data", folder])
            : new ProcessStartInfo("bash", ["-c", $"{limits}; exec dotnet '{program}' --data '{folder}'"]);
        start.RedirectStandardOutput = true;
        var server = Process.Start(start)!;
        // The first line the server prints is its address, so reading it also waits until the
        // server is up. The line is null if the process ends without printing one.
        return (server, new(await server.StandardOutput.ReadLineAsync() ?? throw new IOException("The server did not start")));
    }

    /// <summary>
    /// Serves as a sign of life: a new player is refused with FailNotComplete, which still proves
    /// that the request was handled.
    /// </summary>
    static Task<LevelUpResponseProto> LevelUp(RawGame game, MinimumUserProto? sender) =>
        game.Ask<LevelUpResponseProto>(CLevelUpEvent, new LevelUpRequestProto { Sender = sender, NextLevel = 2 });

    /// <summary>
    /// A request that normally succeeds, so any other status comes from the fault that was set.
    /// </summary>
    static Task<UpdateUserStrengthResponseProto> Strength(RawGame game) =>
        game.Ask<UpdateUserStrengthResponseProto>(CUpdateUserStrengthEvent, new UpdateUserStrengthRequestProto { Sender = game.Sender });
}
