using Google.Protobuf;

namespace Brindlecove;

/// <summary>What the server answers to one request.</summary>
public sealed class Answer<T>(string tag) where T : class, IMessage
{
    /// <summary>Taken from the table of replies when it is first read.</summary>
    public T? Reply => field ??= UWSNetworkManager.responseDict.Take<T>(tag);
}
