/*
 * Measures the game server under a thousand WebSocket clients on the same machine and compares it
 * with an echo server that gets the same bytes. Each player joins with a startup request and takes
 * its town from the reply, from which two move requests are made; Repeat gives these to a second
 * player connected to the echo. Measure then lets all players of one kind play at once, at full
 * speed and with a pause, and prints the delay of each answer and the rate. The players must have
 * joined before the beats are timed, so that the server has somebody to look after.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.WebSockets;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Google.Protobuf;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;

namespace Brindlecove.Bench;

/// <summary>A thousand players who move their town halls about, beside a bare WebSocket that only sends the same bytes back.</summary>
static class ServerBench
{
    const int Players = 1000;
    static readonly TimeSpan Length = TimeSpan.FromSeconds(4);

    /// <summary>
    /// The table of benches takes synchronous methods, so this blocks until all is done. GetResult
    /// throws the first error itself, not wrapped in an AggregateException.
    /// </summary>
    public static void Run(string[] arguments) => Run().GetAwaiter().GetResult();

    static async Task Run()
    {
        // Both servers are disposed at the end of the try block, before finally deletes the folder
        // in which the game server keeps its data.
        var folder = Directory.CreateTempSubdirectory("brindlecove-bench-");
        try
        {
            var start = Stopwatch.GetTimestamp();
            await using var server = await GameServer.Start(new() { DataFolder = folder.FullName });
            Console.WriteLine($"started in {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
            await using var echo = await StartEcho();
            var players = await Task.WhenAll(Enumerable.Range(0, Players).Select(_ => Player.Join(server.Address)));
            await Beats(server);
            // Kestrel reports an http address, while ClientWebSocket wants ws. Host and port stay
            // the same.
            var echoAddress = new UriBuilder(echo.Urls.First()) { Scheme = "ws" }.Uri;
            var echoes = await Task.WhenAll(players.Select(player => player.Repeat(echoAddress)));
            foreach (var pause in (TimeSpan[])[TimeSpan.Zero, TimeSpan.FromSeconds(1)])
            {
                var pace = pause == TimeSpan.Zero ? "at full speed" : "once a second";
                await Measure($"server, {pace}", players, pause);
                await Measure($"echo, {pace}", echoes, pause);
            }
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>The neighbours look in on some of the players at a time. Everybody else's requests wait meanwhile.</summary>
    static async Task Beats(GameServer server)
    {
        var taken = new double[60];
        for (var i = 0; i < taken.Length; i++)
        {
            var start = Stopwatch.GetTimestamp();
            await server.Beat();
            taken[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Figures.Print("a beat of the neighbours", taken);
    }

    static async Task Measure(string what, Player[] players, TimeSpan pause)
    {
        // The rate counts the whole run, the staggered start included: 4000 answers in 5 seconds
        // make 800 a second.
        var start = Stopwatch.GetTimestamp();
        // Task.Run puts each player's loop on the thread pool, so that no player waits for this
        // thread to start the ones before.
        var delays = (await Task.WhenAll(players.Select(player => Task.Run(() => player.Play(Length, pause))))).SelectMany(delays => delays).ToArray();
        Figures.Print(what, delays, $"{delays.Length / Stopwatch.GetElapsedTime(start).TotalSeconds,8:0} a second");
    }

    static async Task<WebApplication> StartEcho()
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        // Port 0 lets the system choose a free one, which Urls names once StartAsync is done.
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, 0));
        var echo = builder.Build();
        echo.UseWebSockets();
        echo.Run(async context =>
        {
            using var socket = await context.WebSockets.AcceptWebSocketAsync();
            var bytes = new byte[1024];
            // Each part received goes back as a whole message, so this mirrors only requests of up
            // to 1024 bytes. A close message is not binary and ends the loop.
            while (await socket.ReceiveAsync(bytes.AsMemory(), default) is { MessageType: WebSocketMessageType.Binary } part)
                await socket.SendAsync(bytes.AsMemory(0, part.Count), WebSocketMessageType.Binary, true, default);
        });
        await echo.StartAsync();
        return echo;
    }

    /// <summary>Moves a town hall to one cell, then back.</summary>
    sealed class Player(WebSocket socket, byte[] there, byte[] back)
    {
        /// <summary>
        /// Reused for each answer, which Play can do because it waits for one before it sends the
        /// next. The content is not read, only its arrival counts.
        /// </summary>
        readonly byte[] buffer = new byte[1024];

        /// <summary>Starts a new player.</summary>
        public static async Task<Player> Join(Uri address)
        {
            var socket = new ClientWebSocket();
            await socket.ConnectAsync(address, default);
            await socket.SendAsync(Frame(EventProtocolRequest.CStartupEvent, new StartupRequestProto { Udid = $"{Guid.NewGuid()}" }), WebSocketMessageType.Binary, true, default);
            // The reply may come in several parts, which are put one behind the other until
            // EndOfMessage. All of it has to fit into this 1 MiB.
            var reply = new byte[1 << 20];
            var length = 0;
            for (var isWhole = false; !isWhole;)
            {
                var part = await socket.ReceiveAsync(reply.AsMemory(length), default);
                (length, isWhole) = (length + part.Count, part.EndOfMessage);
            }
            // The message holds two envelopes, each behind a length of four bytes, and the town is
            // in the second. It begins after 4 + first + 4 bytes: with first = 100 and 400 bytes
            // in all, it starts at 108 and has 292. Lengths are little-endian here, but big-endian
            // in requests.
            var first = BinaryPrimitives.ReadInt32LittleEndian(reply);
            var town = LoadPlayerCityResponseProto.Parser.ParseFrom(EventProto.Parser.ParseFrom(reply, first + 8, length - first - 8).EventBytes);
            // Both requests are made once, here, so that the timed loop does nothing but send
            // finished bytes.
            return new(socket, Move(town.OwnerNormStructs[0], 10), Move(town.OwnerNormStructs[0], 9));
        }

        /// <summary>Says the same to somebody else.</summary>
        public async Task<Player> Repeat(Uri address)
        {
            var other = new ClientWebSocket();
            await other.ConnectAsync(address, default);
            return new(other, there, back);
        }

        /// <summary>How long each answer took, in milliseconds.</summary>
        public async Task<List<double>> Play(TimeSpan length, TimeSpan pause)
        {
            // Spreads the players over one pause, or they would all send at the same moment each
            // second. A pause of zero means no wait.
            await Task.Delay(pause * Random.Shared.NextDouble());
            var (delays, start) = (new List<double>(), Stopwatch.GetTimestamp());
            while (Stopwatch.GetElapsedTime(start) < length)
            {
                var sent = Stopwatch.GetTimestamp();
                // The count of answers so far picks the request: 0 moves there, 1 back, 2 there
                // again. Thus each request differs from the one before and asks for a real move.
                await socket.SendAsync(delays.Count % 2 == 0 ? there : back, WebSocketMessageType.Binary, true, default);
                // One receive is taken for the whole answer. This relies on one answer to each
                // request, in one part that fits the buffer; a remainder would pass for the next
                // answer.
                await socket.ReceiveAsync(buffer.AsMemory(), default);
                delays.Add(Stopwatch.GetElapsedTime(sent).TotalMilliseconds);
                if (pause > TimeSpan.Zero) await Task.Delay(pause);
            }
            return delays;
        }

        static byte[] Move(FullUserStructureProto building, float x) => Frame(EventProtocolRequest.CMoveOrRotateNormStructureEvent, new MoveOrRotateNormStructureRequestProto
        {
            Sender = new() { UserUuid = building.UserUuid },
            UserStructUuid = building.UserStructUuid,
            CurStructCoordinates = new() { X = x, Y = building.Coordinates.Y },
        });

        static byte[] Frame(EventProtocolRequest code, IMessage request)
        {
            var envelope = new EventProto { EventType = (int)code, EventUuid = $"{Guid.NewGuid()}", EventBytes = request.ToByteString() };
            // The length in front does not count its own four bytes: an envelope of 60 bytes makes
            // a frame of 64 that begins with 60.
            var frame = new byte[envelope.CalculateSize() + 4];
            BinaryPrimitives.WriteInt32BigEndian(frame, frame.Length - 4);
            envelope.WriteTo(frame.AsSpan(4));
            return frame;
        }
    }
}
