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
        using var file = File.OpenRead(path);
        Span<byte> found = stackalloc byte[key.Length];
        if (file.ReadAtLeast(found, found.Length, throwOnEndOfStream: false) < found.Length || !found.SequenceEqual(key)) return false;
        foreach (var message in messages) message.MergeDelimitedFrom(file);
        return true;
    }

    // Whole or not at all, whenever the program ends.
    public void Write(params ReadOnlySpan<IMessage> messages)
    {
        var unfinished = path + ".new";
        using (var file = File.Create(unfinished))
        {
            file.Write(key);
            foreach (var message in messages) message.WriteDelimitedTo(file);
        }
        File.Move(unfinished, path, overwrite: true);
    }
}
