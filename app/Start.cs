using Brindlecove.Server;
using Engine;

namespace Brindlecove.App;

/// <summary>Puts up the first page: the game's own, or one alone. Without a server to play on, the game brings its own.</summary>
static class Start
{
    static readonly ServerClock Clock = new();
    static Task<GameServer>? ownServer;

    /// <summary>Shows the page, and starts the server that the game needs beside it.</summary>
    public static void Begin(Options options)
    {
        if (options.Page is not { } page)
        {
            TutorialKit.HasLessons = options.HasStory;
            GameStart.Begin(options.Server is { } server ? Task.FromResult(new Uri(server, "/client/connection")) : StartServer(options.HasStory));
            return;
        }
        // Gestures, the back key and popups work on every page.
        _ = UiRoot.Instance;
        Game.Root.Children.Add(Pages.Make(page));
    }

    /// <summary>Makes ready what letters and creatures are drawn with. The game's first picture has neither, and is there sooner without this.</summary>
    public static void Prepare()
    {
        Task.Run(static () => TextLayout.WidthOf("a", TextStyle.Default));
        Task.Run(static () => Art.Has("pipper"));
    }

    /// <summary>Moves the clocks of the game and of the server that it brought, for the robot.</summary>
    public static void Pass(TimeSpan time)
    {
        Clock.Move(time);
        // Neighbours need not wait for their next turn.
        if (ownServer is { IsCompletedSuccessfully: true } server) _ = server.Result.Beat();
        TQDate.delta += (long)time.TotalSeconds;
    }

    /// <summary>Ends the game, and then the server that it brought.</summary>
    public static void End()
    {
        Game.Quit();
        KeptTime.Save(Clock.Moved);
        Preferences.Save();
        if (ownServer is { } starting && starting.ContinueWith(_ => starting.IsCompletedSuccessfully).Result) starting.Result.DisposeAsync().AsTask().Wait();
    }

    static async Task<Uri> StartServer(bool hasStory)
    {
        Device.PlaysLocally = true;
        for (var tries = 1; ; tries++)
        {
            ownServer = GameServer.Start(new() { DataFolder = Path.Combine(Folders.Persistent, "server"), Clock = Clock, HasTutorial = hasStory });
            try { return (await ownServer).Address; }
            catch (Exception error)
            {
                Log.Warn($"The server cannot start: {error.Message}");
                // Most often the disk is full, and whoever only sees the game loading would wait for ever.
                if (tries == 3) Game.Post(() => Window.Tell($"Your town cannot be opened yet:\n{error.Message}\nThe game goes on by itself as soon as it can."));
                await Task.Delay(TimeSpan.FromSeconds(1));
            }
        }
    }
}
