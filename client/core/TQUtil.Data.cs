using System.IO.Compression;
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Brindlecove;

// Digests and objects as bytes. Bytes that are no such object throw.
public static partial class TQUtil
{
    static readonly JsonSerializerOptions wholeObjects = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    /// <summary>The MD5 digest as text; empty for no bytes.</summary>
    public static string MdFiveSum(byte[]? bytes) => bytes is { Length: > 0 } ? Convert.ToHexStringLower(MD5.HashData(bytes)) : "";

    /// <summary>Packs an object with all that its public fields and properties hold: numbers, texts, lists, arrays of arrays, objects.</summary>
    public static byte[] ZipObject<T>(T value)
    {
        using var bytes = new MemoryStream();
        using (var zip = new GZipStream(bytes, CompressionLevel.Optimal)) JsonSerializer.Serialize(zip, value, wholeObjects);
        return bytes.ToArray();
    }

    /// <param name="most">Bytes that would unpack to more than this are none.</param>
    public static T? UnZipObject<T>(byte[] bytes, int most = int.MaxValue)
    {
        using var zip = new GZipStream(new MemoryStream(bytes), CompressionMode.Decompress);
        using var whole = new MemoryStream();
        var part = new byte[1 << 16];
        for (int read; (read = zip.Read(part)) > 0; whole.Write(part, 0, read))
            if (whole.Length + read > most) throw new InvalidDataException("Far too much");
        return JsonSerializer.Deserialize<T>(whole.GetBuffer().AsSpan(0, (int)whole.Length), wholeObjects);
    }

    public static byte[] ToByteArray<T>(T value) => JsonSerializer.SerializeToUtf8Bytes(value, wholeObjects);

    public static T? ByteArrayToObject<T>(byte[] bytes) => JsonSerializer.Deserialize<T>(bytes, wholeObjects);
}
