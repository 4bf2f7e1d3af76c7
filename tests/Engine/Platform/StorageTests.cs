/*
 * Checks what outlasts a run of the program: the claim on the data folder, settings, files and the
 * installation's id, and also how resources and web pages are asked for. Restart plays the part of
 * a new start by moving to the folder already in use, so whatever is read after it has to come
 * from disk. Several tests put a directory where a file belongs to make writing fail.
 */
using Engine;

namespace Brindlecove.Tests.Engine.Platform;

public class StorageTests : GameTest
{
    static string SettingsFile => Path.Combine(Folders.Persistent, "preferences.json");

    // The same folder again, as after a start of the program.
    static void Restart() => Folders.MoveTo(Folders.Persistent);

    [Fact]
    public void A_second_run_is_kept_out_of_the_folder_until_the_first_has_ended()
    {
        // The inner claim gives null while the outer one is held. Disposing the outer one frees
        // the folder for the claim below.
        using (Folders.Claim()) Assert.Null(Folders.Claim());
        using var next = Folders.Claim();
        Assert.NotNull(next);
    }

    [Fact]
    public void Settings_outlive_the_program()
    {
        // Save is not called, so the values have to reach the disk through Restart alone.
        Preferences.Set("music", 0);
        Preferences.Set("volume", 0.3f);
        Preferences.Set("whole", 2f);
        Preferences.Set("name", "Žofie \"Zed\" 🎲\n");
        Preferences.Set("gone", 1);
        Preferences.Delete("gone");
        Restart();
        Assert.Equal(0, Preferences.GetInt("music", 1));
        Assert.Equal(0.3f, Preferences.GetFloat("volume"));
        // A float without a fraction must still be read as a float.
        Assert.Equal(2f, Preferences.GetFloat("whole"));
        Assert.Equal("Žofie \"Zed\" 🎲\n", Preferences.GetString("name"));
        Assert.False(Preferences.Has("gone"));
        // A text read as a number gives the fallback, not an error.
        Assert.Equal(7, Preferences.GetInt("name", 7));
    }

    [Theory]
    [InlineData("{ \"music\": 1, \"na")]
    [InlineData("[1, 2]")]
    [InlineData("{ \"music\": null }")]
    [InlineData("")]
    public void A_broken_settings_file_is_kept_and_the_game_starts_anew(string content)
    {
        // The four contents are JSON cut short, an array instead of an object, a null value and an
        // empty file.
        File.WriteAllText(SettingsFile, content);
        Restart();
        Assert.Equal(1, Preferences.GetInt("music", 1));
        Preferences.Set("music", 0);
        Restart();
        Assert.Equal(0, Preferences.GetInt("music", 1));
        // Exactly one copy may exist, so the second Restart, which finds a good file, must not set
        // another aside.
        Assert.Equal(content, File.ReadAllText(Assert.Single(Directory.GetFiles(Folders.Persistent, "*.broken"))));
    }

    [Fact]
    public void What_cannot_be_written_leaves_the_old_file_whole()
    {
        var path = Path.Combine(Folders.Persistent, "town");
        Files.Write(path, "old");
        // The open reader allows deleting but not writing, so on Windows the file can be replaced
        // but not overwritten in place.
        using (new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete))
            Files.Write(path, "new");
        Assert.Equal("new", File.ReadAllText(path));
        // A folder where the file should be stands in for a disk that refuses.
        Directory.CreateDirectory(path + "2/full");
        Assert.ThrowsAny<Exception>(() => Files.Write(path + "2", "x"));
        Assert.Empty(Directory.GetFiles(Folders.Persistent, "*.new"));
    }

    [Fact]
    public void A_settings_file_that_cannot_be_saved_is_saved_later()
    {
        // The directory is not empty, so a file cannot simply take its place.
        Directory.CreateDirectory(SettingsFile + "/full");
        Preferences.Set("music", 0);
        Preferences.Save();
        Expect("could not be saved");
        Directory.Delete(SettingsFile, recursive: true);
        // Nothing is set again after the failure: the value must have stayed in memory, still
        // waiting to be written.
        Restart();
        Assert.Equal(0, Preferences.GetInt("music", 1));
    }

    [Fact]
    public void Each_installation_has_its_own_lasting_id()
    {
        var id = Device.Id;
        // The id must not go with the settings; only a different folder brings a new one.
        Preferences.DeleteAll();
        Restart();
        Assert.Equal(id, Device.Id);
        Folders.MoveTo(Path.Combine(Folders.Persistent, "another"));
        Assert.NotEqual(id, Device.Id);
    }

    [Fact]
    public void Resources_are_asked_for_by_path_without_their_ending()
    {
        Assert.Contains("\"pictures\"", Resources.Text("index"));
        // A missing resource and a path that climbs out of the folder both give null instead of
        // throwing.
        Assert.Null(Resources.Text("none/such"));
        Assert.Null(Resources.Bytes("../README.md"));
    }

    [Theory]
    [InlineData("https://example.org/page", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("", false)]
    public void Only_pages_are_opened(string address, bool opens) => Assert.Equal(opens, Device.Open(address));
}
