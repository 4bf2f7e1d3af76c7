using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

/// <summary>
/// A test of the running game without a window. It has its own empty game and its own folder for files; an error the game reports
/// fails it. The engine is one for the whole process, so these tests run one after the other.
/// </summary>
[Collection("engine")]
public abstract class GameTest : IDisposable
{
    readonly List<string> errors = [];
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("brindlecove-test-");

    protected GameTest()
    {
        Folders.MoveTo(folder.FullName);
        Game.Reset();
        GameState.Reset();
        Platform.Reset();
        TutorialKit.HasLessons = false;
        // What fails once fails again.
        Chance.Seed(1);
        Screen.Resize(1136, 640);
        // Whoever runs only some is waiting for them.
        if (Environment.GetEnvironmentVariable("FEW_TESTS") is null) Robot.BusyMachine = 20;
        Log.Failed += Note;
    }

    public virtual void Dispose()
    {
        Game.Reset();
        Log.Failed -= Note;
        Preferences.Save();
        DeleteFolder();
        Assert.True(errors.Count == 0, string.Join("\n", errors));
    }

    // A file that was on its way here may still come while the others are deleted.
    void DeleteFolder()
    {
        for (var tries = 1; ; tries++)
            try
            {
                folder.Delete(recursive: true);
                return;
            }
            catch (IOException) when (tries < 10) { Thread.Sleep(20); }
    }

    /// <summary>Puts one page on the screen.</summary>
    protected static Node Show(Node page)
    {
        Game.Root.Children.Add(page);
        Robot.Frames(2);
        return page;
    }

    /// <summary>Takes back an error that the test brought about; fails when there was none with these words.</summary>
    protected void Expect(string words) =>
        Assert.True(errors.RemoveAll(error => error.Contains(words)) > 0, $"nothing failed with \"{words}\"");

    void Note(string text, Exception? cause)
    {
        lock (errors) errors.Add($"{text}: {cause}");
    }
}
