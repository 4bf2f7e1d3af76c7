using System.Security.Cryptography;
using Google.Protobuf;

namespace Brindlecove.Server;

/// <summary>The game's data as it was read last. It holds for the same files, read by the same program.</summary>
sealed class ContentCache
{
    readonly string path;
    readonly byte[] key;

    public ContentCache(string path, IEnumerable<byte[]> files)
    {
        this.path = path;
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        foreach (var program in (Type[])[typeof(Com.Sorvik.Proto.StaticDataProto), typeof(Content)])
            hash.AppendData(program.Module.ModuleVersionId.ToByteArray());
        foreach (var file in files) hash.AppendData(MD5.HashData(file));
        key = hash.GetHashAndReset();
    }

    public bool Read(params ReadOnlySpan<IMessage> messages)
    {
        if (!File.Exists(path)) return false;
        var file = File.ReadAllBytes(path);
        if (file.Length < key.Length || !Seal(file.AsSpan(key.Length)).AsSpan().SequenceEqual(file.AsSpan(0, key.Length))) return false;
        using var content = new MemoryStream(file, key.Length, file.Length - key.Length);
        foreach (var message in messages) message.MergeDelimitedFrom(content);
        return true;
    }

    public void Write(params ReadOnlySpan<IMessage> messages)
    {
        using var content = new MemoryStream();
        foreach (var message in messages) message.WriteDelimitedTo(content);
        try { File.WriteAllBytes(path, [.. Seal(content.ToArray()), .. content.ToArray()]); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { } // the next start takes longer
    }

    // Tells a file that is damaged, or was made of other data, from one that holds.
    byte[] Seal(ReadOnlySpan<byte> content) => MD5.HashData([.. key, .. content]);
}
