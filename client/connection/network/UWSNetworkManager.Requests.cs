using Com.Sorvik.Proto;
using Engine;
using Google.Protobuf;

namespace Brindlecove;

// Asking the server, and waiting for what it says.
public sealed partial class UWSNetworkManager
{
    /// <summary>What to do when the reply to a request arrives, by the request's tag.</summary>
    readonly Dictionary<string, Action<string>> actionDict = [];
    readonly Lock actions = new();

    /// <summary>The replies that nobody has taken yet. It outlives reloads of the game.</summary>
    public static ReplyTable responseDict { get; } = new();

    /// <summary>Sends a request and returns its tag. The handler is called with the tag once the reply is there.</summary>
    public string SendRequest(IMessage request, EventProtocolRequest requestType, Action<string>? callback = null) =>
        SendEvent(FullEvent.createFullEvent(request, requestType), callback);

    public string SendEvent(FullEvent fullEvent, Action<string>? callback = null)
    {
        TQUtil.Log($"[UWSNetworkManager] Sending Event ({(EventProtocolRequest)fullEvent.requestType},{fullEvent.eventUuid}) ------> ");
        if (connection is { IsOpen: true } open)
        {
            // Before the request is on its way, so that no reply can be faster.
            if (callback is not null) lock (actions) actionDict.Add(fullEvent.eventUuid, callback);
            open.Send(fullEvent.ToFrame());
        }
        else ConnectionStateIncorrect();
        return fullEvent.eventUuid;
    }

    /// <summary>Asks in a routine, which goes on once the reply is there.</summary>
    /// <param name="answer">The reply, to be read from then on; none when the server says nothing of this kind.</param>
    public Wait Ask<T>(IMessage request, out Answer<T> answer) where T : class, IMessage
    {
        var tag = SendRequest(request, (EventProtocolRequest)MessageCodes.CodeOf(request));
        answer = new Answer<T>(tag);
        return Answer(tag);
    }

    /// <summary>For whoever holds something until then that the player needs to go on: a lost connection ends the waiting as well, without a reply.</summary>
    public Wait AskOrLose<T>(IMessage request, out Answer<T> answer) where T : class, IMessage
    {
        var tag = SendRequest(request, (EventProtocolRequest)MessageCodes.CodeOf(request));
        answer = new Answer<T>(tag);
        return Wait.Until(() => responseDict.Has(tag) || !isReady);
    }

    /// <summary>For a routine: until the reply is there.</summary>
    public Wait Answer(string tag) => Wait.Until(() => responseDict.Has(tag));

    /// <summary>Takes the reply of this kind; none when there is none, or when the server answered something else.</summary>
    public T? GetResponse<T>(string tag) where T : class, IMessage => responseDict.Take<T>(tag);
}
