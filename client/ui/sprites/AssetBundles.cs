/*
 * Gets a picture by way of its whole bundle, which is held in memory as zipped bytes. LoadPicture
 * awaits Bundle, which shares one task per name; behind it FetchBundle asks for the manifest, then
 * tries the disk cache, then the server. Even a cached bundle needs the manifest first, since only
 * that gives the checksum it is filed under. Expected failures of network, disk or format end as
 * null instead of an exception, and a null bundle or manifest is not remembered, so a later call
 * tries again.
 */
using System.Collections.Concurrent;
using System.IO.Compression;
using System.Numerics;
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.RegularExpressions;
using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>
/// Pictures that came out after the game: zipped bundles of PNGs from the server. Its manifest names each bundle's size and SHA-256, and
/// only what agrees with it is used. Nothing that comes from outside becomes a path: a bundle lies in the cache under its own checksum.
/// </summary>
public sealed partial class AssetBundles
{
    public sealed record Entry(long Size, string Sha256);

    /// <summary>
    /// The first three are bytes: 1 MiB, 64 MiB and 16 MiB unpacked. The last is pixels, and holds
    /// for width and height alike.
    /// </summary>
    const int LargestManifest = 1 << 20, LargestBundle = 64 << 20, LargestPicture = 16 << 20, WidestPicture = 4096;

    static readonly HttpClient web = new() { Timeout = TimeSpan.FromSeconds(60) };
    static readonly JsonSerializerOptions names = new(JsonSerializerDefaults.Web);

    /// <summary>
    /// Keeps the bytes of each loaded bundle in memory until Clear, not only the fact that it came.
    /// </summary>
    readonly ConcurrentDictionary<string, Task<byte[]?>> bundles = new();
    readonly Lock gate = new();
    Task<Dictionary<string, Entry>?>? manifest;

    /// <summary>Where downloads come from; without it there are none.</summary>
    public Uri? BaseAddress { get; set; }

    public HttpClient Web { get; set; } = web;

    static string Cache => Path.Combine(Folders.Cache, "bundles");

    /// <summary>
    /// The task also ends normally when the bundle could not be had; IsLoaded tells the difference.
    /// </summary>
    public Task Load(string bundle) => Bundle(bundle);

    /// <summary>
    /// Completion is tested before Result is read, so this does not block on a running download.
    /// </summary>
    public bool IsLoaded(string bundle) => bundles.TryGetValue(bundle, out var loading) && loading is { IsCompletedSuccessfully: true, Result: not null };

    /// <summary>A picture of a bundle; none when the bundle or the picture is not there, or not what it should be.</summary>
    public async Task<Art?> LoadPicture(string bundle, string name)
    {
        if (await Bundle(bundle) is not { } bytes) return null;
        try
        {
            using var zip = new ZipArchive(new MemoryStream(bytes), ZipArchiveMode.Read);
            // The unpacked length that the zip states is checked before anything is unpacked, so
            // an oversized entry costs no memory.
            return zip.GetEntry(name + ".png") is { Length: > 0 and <= LargestPicture } entry ? Read(name, entry) : null;
        }
        catch (Exception error) when (error is InvalidDataException or IOException)
        {
            Log.Warn($"The picture {name} of {bundle} cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Forgets and deletes all that was downloaded.</summary>
    public void Clear()
    {
        bundles.Clear();
        if (Directory.Exists(Cache)) Directory.Delete(Cache, recursive: true);
    }

    // A list that could not be had is asked for again with the next bundle.
    Task<Dictionary<string, Entry>?> Manifest()
    {
        // Bundles wanted at the same time from several threads share one request for the manifest.
        lock (gate)
        {
            if (manifest is { IsCompleted: true, Result: null }) manifest = null;
            return manifest ??= Task.Run(FetchManifest);
        }
    }

    async Task<Dictionary<string, Entry>?> FetchManifest() =>
        await Fetch("manifest.json", LargestManifest) is { } bytes && Parse(bytes) is { } known ? known : null;

    async Task<byte[]?> Bundle(string bundle)
    {
        // Callers of the same name await the same stored task. After a failure the entry is
        // removed only if it still holds that very task, so a newer attempt by another caller
        // stays.
        var loading = bundles.GetOrAdd(bundle, name => Task.Run(() => FetchBundle(name)));
        var bytes = await loading;
        // What did not come may come the next time.
        if (bytes is null) bundles.TryRemove(new(bundle, loading));
        return bytes;
    }

    async Task<byte[]?> FetchBundle(string bundle)
    {
        // The name is checked first, so a malformed one causes no request and does not reach the
        // address built below.
        if (!BundleName().IsMatch(bundle) || await Manifest() is not { } all || !all.TryGetValue(bundle, out var entry)) return null;
        if (entry.Size is <= 0 or > LargestBundle || !Checksum().IsMatch(entry.Sha256)) return null;
        var file = Path.Combine(Cache, entry.Sha256 + ".zip");
        // A cached file is hashed again each time it is read; a damaged one counts as missing, and
        // the fresh download goes to the same path.
        if (FromCache(file) is { } kept && IsRight(kept, entry)) return kept;
        // The cast cannot overflow, because the size was limited to LargestBundle above.
        if (await Fetch($"{bundle}.zip", (int)entry.Size) is not { } fresh) return null;
        if (!IsRight(fresh, entry))
        {
            Log.Warn($"The bundle {bundle} is not what the manifest says; it is not used");
            return null;
        }
        // Failing to write only logs a warning; the bundle is used from memory all the same.
        Keep(file, fresh);
        return fresh;
    }

    /// <summary>
    /// The path is resolved against BaseAddress, whose last slash matters: without it the last
    /// segment would be replaced instead of extended.
    /// </summary>
    async Task<byte[]?> Fetch(string path, int most)
    {
        if (BaseAddress is not { } address) return null;
        try
        {
            // Returns once the headers are in, so that the body is read below under the limit and
            // not buffered whole beforehand.
            using var answer = await Web.GetAsync(new Uri(address, path), HttpCompletionOption.ResponseHeadersRead);
            if (!answer.IsSuccessStatusCode) return null;
            using var content = await answer.Content.ReadAsStreamAsync();
            // The one spare byte reveals an answer that is too long without reading the rest: with
            // most at 1000, 1000 bytes pass and a 1001st makes it null.
            var bytes = new byte[most + 1];
            var length = await content.ReadAtLeastAsync(bytes, bytes.Length, throwOnEndOfStream: false);
            return length <= most ? bytes[..length] : null;
        }
        catch (Exception error) when (error is HttpRequestException or IOException or OperationCanceledException)
        {
            Log.Info($"{path} could not be downloaded: {error.Message}");
            return null;
        }
    }

    static Dictionary<string, Entry>? Parse(byte[] manifest)
    {
        try { return JsonSerializer.Deserialize<Dictionary<string, Entry>>(manifest, names); }
        catch (JsonException error)
        {
            Log.Warn($"The list of bundles cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>
    /// The cheap length test spares hashing what cannot match. The hex is lowercase, as Checksum
    /// demands of the manifest.
    /// </summary>
    static bool IsRight(byte[] bytes, Entry entry) => bytes.Length == entry.Size && Convert.ToHexStringLower(SHA256.HashData(bytes)) == entry.Sha256;

    static byte[]? FromCache(string file)
    {
        try { return File.Exists(file) ? File.ReadAllBytes(file) : null; }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return null; }
    }

    static void Keep(string file, byte[] bytes)
    {
        try { Files.Write(file, bytes); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Warn($"A bundle could not be kept: {error.Message}"); }
    }

    static Art? Read(string name, ZipArchiveEntry entry)
    {
        using var stream = entry.Open();
        var bytes = new byte[entry.Length];
        // Throws an EndOfStreamException if the entry unpacks to less than it states; LoadPicture
        // catches that as an IOException.
        stream.ReadExactly(bytes);
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        // The codec knows format and dimensions from the header, so a picture that is too large is
        // turned away before its pixels are decoded.
        if (codec is not { EncodedFormat: SKEncodedImageFormat.Png, Info: { Width: > 0 and <= WidestPicture, Height: > 0 and <= WidestPicture } }) return null;
        var image = SKImage.FromEncodedData(data);
        if (image is null) return null;
        var size = new Vector2(image.Width, image.Height);
        return new Art { Name = name, Size = size, Anchor = size / 2, Picture = Art.Record(size, canvas => canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear))) };
    }

    [GeneratedRegex("^[a-z0-9_-]{1,64}$")]
    private static partial Regex BundleName();

    [GeneratedRegex("^[0-9a-f]{64}$")]
    private static partial Regex Checksum();
}
