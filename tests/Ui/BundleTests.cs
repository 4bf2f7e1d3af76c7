/*
 * Tests how AssetBundles fetches zipped pictures, checks them against a manifest and keeps them,
 * and how TQSpriteUtil puts pictures into sprites. An in-memory Server stands in for the web:
 * Publish places a zip and its manifest there, and LoadPicture is then asked for a picture by
 * bundle and name. Failures are expected to come back as null and not as exceptions. Where a test
 * must rule out what an instance remembers, it creates a second AssetBundles with the same address
 * and client.
 */
using System.IO.Compression;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Engine;
using SkiaSharp;

namespace Brindlecove.Tests;

public class BundleTests : GameTest
{
    readonly AssetBundles bundles = new() { BaseAddress = new("http://bundles.test/Android/") };
    readonly Server server = new();

    public BundleTests() => bundles.Web = new HttpClient(server);

    sealed class Server : HttpMessageHandler
    {
        public readonly Dictionary<string, byte[]> Files = [];
        /// <summary>
        /// Locked when written to, since requests may arrive on several threads; the tests read it
        /// after their loads have been awaited.
        /// </summary>
        public readonly List<string> Asked = [];

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            var path = request.RequestUri!.AbsolutePath;
            lock (Asked) Asked.Add(path);
            return Task.FromResult(Files.TryGetValue(path, out var file)
                ? new HttpResponseMessage { Content = new ByteArrayContent(file) }
                : new HttpResponseMessage(HttpStatusCode.NotFound));
        }
    }

    static byte[] Zip(string name, int width = 64, int height = 32)
    {
        using var picture = new SKBitmap(width, height);
        using var stream = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block must end before the
        // bytes are taken; leaveOpen keeps the stream usable afterwards.
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        using (var entry = zip.CreateEntry(name).Open())
            picture.Encode(entry, SKEncodedImageFormat.Png, 100);
        return stream.ToArray();
    }

    /// <summary>
    /// Replaces the whole manifest, so only the bundle published last is listed. Without a given
    /// sha the true digest of the zip is entered.
    /// </summary>
    void Publish(string bundle, byte[] zip, string? sha = null)
    {
        server.Files[$"/Android/{bundle}.zip"] = zip;
        var entry = new { size = zip.Length, sha256 = sha ?? Convert.ToHexStringLower(SHA256.HashData(zip)) };
        server.Files["/Android/manifest.json"] = JsonSerializer.SerializeToUtf8Bytes(new Dictionary<string, object> { [bundle] = entry });
    }

    [Fact]
    public async Task A_bundle_is_fetched_once_and_kept()
    {
        Publish("carnival", Zip("mask.png"));
        Assert.Equal(new(64, 32), (await bundles.LoadPicture("carnival", "mask"))!.Size);
        // A picture missing from a good bundle gives null, yet the bundle still counts as loaded.
        Assert.Null(await bundles.LoadPicture("carnival", "hat"));
        Assert.True(bundles.IsLoaded("carnival"));
        var next = new AssetBundles { BaseAddress = bundles.BaseAddress, Web = bundles.Web };
        Assert.NotNull(await next.LoadPicture("carnival", "mask"));
        // Three pictures were asked for through two instances, but the zip was requested once: the
        // second instance found it in the cache on disk.
        Assert.Single(server.Asked, "/Android/carnival.zip");
    }

    [Fact]
    public async Task What_is_not_what_it_should_be_is_not_used()
    {
        Publish("carnival", Zip("mask.png"), sha: new string('0', 64));
        Assert.Null(await bundles.LoadPicture("carnival", "mask"));
        // A zip whose digest does not match must not stay in the cache, where a later start could
        // pick it up. The folder may not exist at all, which is just as good.
        Assert.Empty(Directory.Exists(Path.Combine(Folders.Cache, "bundles")) ? Directory.GetFiles(Path.Combine(Folders.Cache, "bundles")) : []);
        // Once the server has mended it, it comes.
        Publish("carnival", Zip("mask.png"));
        Assert.NotNull(await new AssetBundles { BaseAddress = bundles.BaseAddress, Web = bundles.Web }.LoadPicture("carnival", "mask"));
    }

    /// <summary>
    /// The rows try a path in the bundle name, a path in the digest and an empty bundle name. An
    /// empty digest in the first column's company means that the true one is published.
    /// </summary>
    [Theory]
    [InlineData("../../escape", "..")]
    [InlineData("carnival", "../../../escape")]
    [InlineData("", "")]
    public async Task No_name_becomes_a_path(string bundle, string sha)
    {
        Publish(bundle, Zip("mask.png"), sha.Length > 0 ? sha : null);
        Assert.Null(await bundles.LoadPicture(bundle, "mask"));
        // Searches from the parent of the cache folder downwards, so a file written a level above
        // the cache would be found too.
        Assert.DoesNotContain(Directory.GetFiles(Path.GetDirectoryName(Folders.Cache)!, "*", SearchOption.AllDirectories), file => file.Contains("escape"));
    }

    [Theory]
    [InlineData("no zip")]
    [InlineData("")]
    public async Task A_broken_bundle_leaves_the_game_without_a_picture(string content)
    {
        // The digest fits the broken content, so the check against the manifest passes and it is
        // the unpacking that has to cope. After that the manifest itself is made unreadable.
        Publish("carnival", Encoding.UTF8.GetBytes(content));
        Assert.Null(await bundles.LoadPicture("carnival", "mask"));
        server.Files["/Android/manifest.json"] = "no json"u8.ToArray();
        Assert.Null(await new AssetBundles { BaseAddress = bundles.BaseAddress, Web = bundles.Web }.LoadPicture("carnival", "mask"));
    }

    [Fact]
    public void A_picture_that_ships_with_the_game_is_there_at_once()
    {
        GameState.Reset();
        _ = UiRoot.Instance;
        var (known, missing) = (new Sprite(), new Sprite("soup"));
        var answers = 0;
        TQSpriteUtil.instance!.SetSprite("plip", "plipCard", known, after: () => answers++);
        TQSpriteUtil.instance.SetSprite("itemicons", "no such thing", missing, after: () => answers++);
        // Both callbacks have come before SetSprite's caller goes on, even for the missing
        // picture, whose sprite loses its old art and turns invisible.
        Assert.Equal((2, 1, 0, null), (answers, known.Alpha, missing.Alpha, missing.Art));
        Assert.NotNull(known.Art);
    }

    /// <summary>
    /// The border is taken off the room once per direction: 150 - 10 leaves 140 for a width of 200,
    /// a factor of 0.7, so the height becomes 70. In the second row everything fits and the size
    /// stays; in the third the height decides, with a factor of 0.5.
    /// </summary>
    [Theory]
    [InlineData(200, 100, 150, 300, 10, 140, 70)]
    [InlineData(200, 100, 300, 300, 10, 200, 100)]
    [InlineData(100, 200, 150, 100, 0, 50, 100)]
    public void Pictures_shrink_into_their_room_and_never_grow(float width, float height, float roomWidth, float roomHeight, int border, float newWidth, float newHeight)
    {
        var widget = new Widget { Size = new(width, height) };
        TQSpriteUtil.FitIn(widget, roomWidth, roomHeight, border);
        Assert.Equal(new(newWidth, newHeight), widget.Size);
    }
}
