/*
 * Measures how long windows take from the call that opens them to their first painted picture,
 * three times over, on two sample pages, and at the end what an incoming chat message costs. The
 * local Open does the timing and closes the window afterwards; CloseAll and Frames run the game
 * between measurements, outside the clock.
 */
using System.Diagnostics;
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using SkiaSharp;

namespace Brindlecove.Bench;

/// <summary>The screens of the town: how long it takes to open each of them and to paint its first picture.</summary>
static class ScreensBench
{
    public static void Run(string[] options)
    {
        Game.Reset();
        Screen.Resize(1136, 640);
        Game.Root.Children.Add(Pages.Make("Actions"));
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        // Opened and closed before any timing, so that the first shop does not also pay for what
        // popups need once.
        TQPopupManager.CreatePopup("The interface", "is there before.");
        CloseAll();
        foreach (var time in (string[])["first", "second", "third"])
        {
            Open($"the shop, {time}", () => new ShopPage().Open());
            foreach (var id in (int[])[401, 502])
            {
                // The task button pressed below acts on the selected building, so the selection
                // and its 60 frames come before the clock starts.
                TQBuildingManager.instance!.SetSelectedBuilding(SampleTown.Find(id));
                Frames(60);
                Open($"the upgrade of {SampleTown.Find(id).Node.Name}, {time}", () => TQTaskBar.instance!.taskButtons[0].OnClick());
            }
        }
        // A town of somebody in a squad, who has a thousand posts to read.
        Game.Reset();
        Game.Root.Children.Add(Pages.Make("Chat"));
        Frames(60);
        CloseAll();
        foreach (var time in (string[])["first", "second", "third"])
            foreach (var (name, open) in JourneyBench.Windows) Open($"{name}, {time}", open);
        // Called directly, since the local Open would close the window again and it has to stay
        // while the messages arrive.
        JourneyBench.Windows[0].Open();
        Frames(60);
        Figures.Time("somebody says something", () =>
        {
            // The step after the message is timed with it, to catch work that is put off until the
            // next frame; painting is not included.
            TQChatManager.instance!.ReceiveGroupChatMessage(new() { Scope = ChatScope.Global, Sender = new() { UserUuid = "mo", Name = "Maple Mo", AvatarMonsterId = 10 }, Message = new() { Content = "Who took my left sock?" } });
            Game.Step(1 / 60f);
        }, 100);

        void Open(string what, Action open)
        {
            var start = Stopwatch.GetTimestamp();
            open();
            Game.Step(1 / 60f);
            var made = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            // Painted without asking whether anything has changed, so that each figure contains
            // exactly one picture.
            Picture.Draw(surface);
            Figures.Print(what, [Stopwatch.GetElapsedTime(start).TotalMilliseconds], $"{made:0.0} ms of it before it is painted");
            CloseAll();
        }

        void CloseAll()
        {
            Frames(30);
            TQActionManager.Popup.CloseAllPopups!();
            Frames(30);
        }

        void Frames(int count)
        {
            for (var i = 0; i < count; i++)
            {
                Game.Step(1 / 60f);
                if (Engine.Frame.TakeChanged()) Picture.Draw(surface);
            }
        }
    }
}
