using Com.Sorvik.Proto;
using Engine;
using Google.Protobuf;

namespace Brindlecove;

/// <summary>The static data as the server last sent them, kept on the disk: it sends them again only when they have changed.</summary>
sealed class StaticDataCache
{
    public const string STATIC_DATA_FILE_NAME = "chfsk";

    readonly string file = Path.Combine(Folders.Persistent, STATIC_DATA_FILE_NAME);
    readonly byte[]? bytes;

    StaticDataCache()
    {
        try { bytes = File.Exists(file) ? File.ReadAllBytes(file) : Resources.Bytes($"TextAssets/{STATIC_DATA_FILE_NAME}"); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Error("The static data cannot be read", error); }
        Hash = TQUtil.MdFiveSum(bytes);
    }

    /// <summary>By this the server knows which data are here; empty without any.</summary>
    public string Hash { get; }

    public static Task<StaticDataCache> Read() => Background.Run(() => new StaticDataCache());

    /// <summary>Keeps the data that a reply brings; to one without any it adds those that are here.</summary>
    public Task Complete(StartupResponseProto reply) => Background.Run(() =>
    {
        if (reply.StaticDataStuffProto is { } sent && sent.CalculateSize() > 0) Keep(sent);
        else reply.StaticDataStuffProto = Restore();
        return true;
    });

    void Keep(StaticDataProto data)
    {
        try { Files.Write(file, data.ToByteArray()); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The game can do without; the next start takes longer.
            Log.Error("The static data could not be kept", error);
        }
    }

    StaticDataProto Restore()
    {
        try
        {
            return SafeParser.Parse<StaticDataProto>(bytes ?? throw new InvalidDataException("The server sent no static data, and there are none here"));
        }
        catch (UnreadableMessageException)
        {
            // Without the broken file the next start asks for all of it.
            File.Delete(file);
            throw;
        }
    }
}
