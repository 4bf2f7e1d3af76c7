/*
 * Times how long popups of different sizes take to appear, three times each, and then what a frame
 * costs while a long list scrolls. Open times the opening together with one stepped and painted
 * frame, and closes everything again outside the measurement. The last list is opened without it
 * and stays open, because Scroll needs its rows.
 */
using System.Diagnostics;
using System.Numerics;
using Brindlecove.App;
using Engine;
using SkiaSharp;

namespace Brindlecove.Bench;

/// <summary>What the interface must do within a frame: scroll ten thousand rows, and open a popup.</summary>
static class InterfaceBench
{
    public static void Run(string[] options)
    {
        Game.Reset();
        Screen.Resize(1136, 640);
        Game.Root.Children.Add(Pages.Make("KitShop"));
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        _ = UiRoot.Instance;
        Frame();
        Thread.Sleep(500);
        Robot.Frames(5);
        foreach (var time in (string[])["first", "second", "third"])
        {
            Open($"a message, {time}", () => TQPopupManager.CreatePopup("Title", "Text"));
            Open($"a large popup, {time}", () => TQPopupManager.Open(KitPages.Upgrade().Get<TQPopup>()!));
            Open($"a page of cards, {time}", () => TQPopupManager.Open(KitPages.Shop().Get<TQPopup>()!));
            Open($"ten thousand rows, {time}", () => LongList.Make().Open());
        }

        LongList.Make().Open();
        Robot.Frames(30);
        var rows = new List<ScrollView>();
        // The last active scroll view found is taken for that of the list just opened.
        Game.Root.GetAllBelow(rows, alsoInactive: false);
        Figures.Time("scrolling, slowly", () => Scroll(rows[^1], 8), 600);
        // With the 120 warming calls that Figures.Time makes first, 720 moves of 96 cover 69,120
        // units; the slow run before covers 5760.
        Figures.Time("scrolling, a new row each frame", () => Scroll(rows[^1], 96), 600);

        void Frame()
        {
            Game.Step(1 / 60f);
            Picture.Draw(surface);
        }

        // One measurement has one value, so the median and the worst printed are the same.
        void Open(string what, Action open)
        {
            var start = Stopwatch.GetTimestamp();
            open();
            Frame();
            Figures.Print(what, [Stopwatch.GetElapsedTime(start).TotalMilliseconds]);
            Robot.Frames(30);
            TQActionManager.Popup.CloseAllPopups!();
            Robot.Frames(30);
        }

        void Scroll(ScrollView view, float way)
        {
            view.MoveBy(new Vector2(0, way));
            Frame();
        }
    }
}
