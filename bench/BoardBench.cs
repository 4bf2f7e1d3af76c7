/*
 * Times how long a new board takes to lay and what a frame costs while gems keep breaking. Run
 * puts one puzzle manager under the game's root, times InitPvPBoard three times, then has Play
 * step the game and draw it frame by frame. Whenever the board can take a move, SetOff plants
 * special gems and swaps two rockets, so that the cascade goes on. The figures of the first 3000
 * frames are dropped; those of the next 3600 are printed.
 */
using System.Diagnostics;
using Engine;
using SkiaSharp;

namespace Brindlecove.Bench;

/// <summary>A board of nine by nine that never rests: rockets, grenades and molotovs set off one another, and all that breaks falls in again.</summary>
static class BoardBench
{
    static readonly GemType[] specials = [GemType.ROCKET, GemType.ROCKET, GemType.GRENADE, GemType.MOLOTOV];

    public static void Run(string[] _)
    {
        Game.Reset();
        Chance.Seed(5);
        Screen.Resize(1136, 640);
        Game.Root.Children.Add(new Panel { Children = { PZPuzzleManager.Make() } }.Node);
        var board = PZPuzzleManager.instance!;
        foreach (var time in (string[])["first", "second", "third"])
        {
            var start = Stopwatch.GetTimestamp();
            board.InitPvPBoard([]);
            Figures.Print($"a new board, {time}", [Stopwatch.GetElapsedTime(start).TotalMilliseconds]);
        }
        var broken = 0;
        // Set before both runs of Play, so the total also counts gems broken in the 3000 frames
        // whose times are dropped.
        board.OnMove = (gems, _, _) => broken += gems.Sum();
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        Play(board, surface, 3000);
        var (steps, paints, bytes) = Play(board, surface, 3600);
        Figures.Print("a cascade, step", steps, $"{bytes,8} bytes a frame, {steps.Count(step => step > 1)} of {steps.Length} over 1 ms");
        Figures.Print("a cascade, paint", paints, $"{broken,8} gems broken in all");
    }

    static (double[] Steps, double[] Paints, long Bytes) Play(PZPuzzleManager board, SKSurface surface, int frames)
    {
        var (steps, paints, bytes) = (new double[frames], new double[frames], 0L);
        for (var i = 0; i < frames; i++)
        {
            if (board.CanMoveGems) SetOff(board);
            var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            Game.Step(1 / 60f);
            steps[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            bytes += GC.GetAllocatedBytesForCurrentThread() - before;
            start = Stopwatch.GetTimestamp();
            Picture.Draw(surface);
            paints[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return (steps, paints, bytes / frames);
    }

    /// <summary>Every sixth gem becomes a special one, and two of them are swapped.</summary>
    static void SetOff(PZPuzzleManager board)
    {
        // The index runs row by row: 12 is column 3 of row 1. Of 81 gems this changes 14, from
        // index 0 to 78, and each of those cells must hold a gem.
        for (var i = 0; i < board.Puzzle.Gems.Length; i += 6) board.board[i % 9, i / 9]!.gemType = specials[Chance.Range(0, specials.Length)];
        board.board[4, 4]!.gemType = board.board[5, 4]!.gemType = GemType.ROCKET;
        board.Puzzle.Swap(board.Puzzle.Cells[4, 4]!, board.Puzzle.Cells[5, 4]!);
    }
}
