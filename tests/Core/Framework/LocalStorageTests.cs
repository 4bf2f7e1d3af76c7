/*
 * Checks the key-value store behind LocalStorage and the PlayerProfile settings that are kept in
 * it. Values are set through Store, and GameState.Reset then makes the next access read them from
 * the file again, which stands for a restart of the program. Other tests spoil or block that file,
 * or move its folder, and check which values survive.
 */
using Engine;

namespace Brindlecove.Tests.Core.Framework;

public class LocalStorageTests : GameTest
{
    static LocalStorage Store => LocalStorage.Instance;
    static string StoreFile => JSONLocalStorage.FILE_PATH;

    /// <summary>
    /// A value is converted by the getter, not by the setter: 5 is read as 5f or "5", and 2.5 as
    /// the int 2. The list holds an empty text, quotes and a letter outside ASCII to show that none
    /// of them breaks the format.
    /// </summary>
    [Fact]
    public void Values_outlive_the_program_and_change_their_kind_when_asked()
    {
        Store.SetInt("five", 5);
        Store.SetFloat("half", 2.5f);
        Store.SetFloat("endless", float.PositiveInfinity);
        Store.SetStringArray("list", ["a", "", "ž \"b\""]);
        Store.SetInt("gone", 1);
        Store.DeleteKey("gone");
        GameState.Reset();
        Assert.Equal((5, 5f, "5"), (Store.GetInt("five"), Store.GetFloat("five"), Store.GetString("five")));
        Assert.Equal((2, 2.5f, float.PositiveInfinity), (Store.GetInt("half"), Store.GetFloat("half"), Store.GetFloat("endless")));
        Assert.Equal(["a", "", "ž \"b\""], Store.GetStringArray("list")!);
        Assert.Equal((false, 0, null, ""), (Store.HasKey("gone"), Store.GetInt("gone"), Store.GetString("gone"), Store.GetStringOrDefault("gone")));
    }

    [Fact]
    public void The_file_is_turned_text()
    {
        Store.DeleteAll();
        Assert.Equal("LN", File.ReadAllText(StoreFile));
        // ROT47 moves the characters from ! to ~ by 47 of 94 places, H to w for example, and
        // leaves others such as the blank and ž as they are. Turning twice gives the first text
        // back, so one method serves for reading and writing.
        Assert.Equal("w6==@[ (@C=5P ž", ROTSecuredLocalStorage.ROT47("Hello, World! ž"));
        Assert.EndsWith("/da8ec1d6-cfa1-9b3d-34c3-2407da101db0", StoreFile.Replace('\\', '/'));
    }

    /// <summary>
    /// The first text is cut off, the second is valid JSON but no object. Both make the store begin
    /// empty, and the old content is kept under a name ending in .broken before new values are
    /// written.
    /// </summary>
    [Theory]
    [InlineData("{ \"five\": 5")]
    [InlineData("[5]")]
    public void A_broken_file_is_kept(string json)
    {
        var content = ROTSecuredLocalStorage.ROT47(json);
        File.WriteAllText(StoreFile, content);
        GameState.Reset();
        Store.SetInt("six", 6);
        GameState.Reset();
        Assert.Equal((0, 6), (Store.GetInt("five"), Store.GetInt("six")));
        Assert.Equal(content, File.ReadAllText(Assert.Single(Directory.GetFiles(Folders.Persistent, "*.broken"))));
    }

    [Fact]
    public void A_disk_that_refuses_loses_no_value_while_the_game_runs()
    {
        // A folder that is not empty now stands at the file's path, so writing there fails.
        Directory.CreateDirectory(StoreFile + "/full");
        Store.SetInt("five", 5);
        Expect("could not be saved");
        Assert.Equal(5, Store.GetInt("five"));
        Directory.Delete(StoreFile, recursive: true);
        // Each save writes the whole store, so this one also brings "five" to the disk, which the
        // failed save had left in memory only.
        Store.SetInt("six", 6);
        GameState.Reset();
        Assert.Equal((5, 6), (Store.GetInt("five"), Store.GetInt("six")));
    }

    [Fact]
    public void The_file_stays_where_it_first_was_as_long_as_that_is_there()
    {
        Store.SetInt("five", 5);
        var first = StoreFile;
        var moved = Path.Combine(Folders.Persistent, "moved");
        Preferences.Set("STORAGE_PATH", moved);
        // The folder in the preference counts only if it exists. Here it does not yet, so the path
        // stays; once it is created and set again, the path follows.
        Assert.Equal(first, StoreFile);
        Directory.CreateDirectory(moved);
        Preferences.Set("STORAGE_PATH", moved);
        Assert.StartsWith(moved, StoreFile);
    }

    [Fact]
    public void The_profile_starts_with_everything_on()
    {
        Assert.True(PlayerProfile.IsSoundOn && PlayerProfile.IsFirstTime && PlayerProfile.IsNotificationSettingsEnabled);
        Assert.False(PlayerProfile.IsBatterySaverModeOn || PlayerProfile.IsGameHubConnected || PlayerProfile.HasPermissionRequested("camera"));
        PlayerProfile.IsSoundOn = PlayerProfile.IsNotificationSettingsEnabled = false;
        PlayerProfile.SetPermissionRequested("camera");
        GameState.Reset();
        Assert.False(PlayerProfile.IsSoundOn || PlayerProfile.IsNotificationSettingsEnabled);
        Assert.True(PlayerProfile.HasPermissionRequested("camera"));
        // Stored the other way round: 1 means off. A missing key reads as 0, and that is how the
        // sound is on for a new player.
        Assert.Equal(1, Store.GetInt("IsSoundOn"));
    }

    [Fact]
    public void An_import_takes_numbers_as_numbers_and_leaves_the_login_behind()
    {
        Store.DeserializeData(new() { ["five"] = "5", ["half"] = 2.5, ["name"] = "Zed", ["PlayerFacebookTokenKey"] = "secret" });
        // The text "5" has become the number 5, while "Zed" stays a text and the login token is
        // dropped.
        Assert.Equal("""{"five":5,"half":2.5,"name":"Zed"}""", Store.GetSerializedDataJSON());
        // The import alone does not bring the stored hash up to date; validation passes only after
        // SaveWithHash.
        Assert.False(Store.ValidateStorage());
        Store.SaveWithHash();
        Assert.True(Store.ValidateStorage());
    }
}
