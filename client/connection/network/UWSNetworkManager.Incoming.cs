using System.Buffers.Binary;
using Com.Sorvik.Proto;
using Engine;
using Google.Protobuf;

namespace Brindlecove;

// What the server sends. It is read on the connection's thread; everything that touches the game happens on the main thread, once a frame.
public sealed partial class UWSNetworkManager
{
    readonly Lock received = new();
    readonly PushQueue pushes = new();
    List<string> receivedActionList = [], handledActionList = [];
    volatile string? startupTag;

    /// <summary>
    /// Asks for the player's whole state. Whatever the server sends after its answer is newer, and waits until <see cref="StartupTaken"/>
    /// says that the answer is in force: neither may overwrite the other.
    /// </summary>
    public string SendStartupRequest(StartupRequestProto request)
    {
        var fullEvent = FullEvent.createFullEvent(request, EventProtocolRequest.CStartupEvent);
        startupTag = fullEvent.eventUuid;
        return SendEvent(fullEvent);
    }

    public void StartupTaken() => pushes.Release();

    /// <summary>Drops what has arrived and was not handled yet: the game starts over and asks for everything anew.</summary>
    public void ForgetReceived()
    {
        lock (received) receivedActionList.Clear();
        pushes.Clear();
        isLost = false;
    }

    /// <summary>A word from the people who run the game.</summary>
    public void ShowAdminMessage(SendAdminMessageResponseProto news) => After(0.1f, () => TQPopupManager.CreatePopup("NOTIFICATION", news.Message,
        ["OK"], ["greenmenuoption"], [() => TQActionManager.Popup.CloseAllPopups?.Invoke()]));

    void IUpdate.Update()
    {
        // Taken out first: a push that follows from a reply must not overtake it.
        List<(string Tag, IMessage Message)> pushed;
        lock (received) pushed = pushes.Take();
        RunReplyHandlers();
        foreach (var (tag, message) in pushed) Guard(() => PushedMessages.Deliver(tag, message));
        // Asked in every frame, so that nothing that closes popups leaves the player without a way on.
        if (isLost && ZIVLoader.instance is not { is_Reloading: true }) TQSceneManager.ReconnectPopup();
    }

    void RunReplyHandlers()
    {
        lock (received)
        {
            if (receivedActionList.Count == 0) return;
            (receivedActionList, handledActionList) = (handledActionList, receivedActionList);
        }
        foreach (var tag in handledActionList)
        {
            Action<string>? action;
            lock (actions) actionDict.Remove(tag, out action);
            if (action is not null) Guard(() => action(tag));
        }
        handledActionList.Clear();
    }

    /// <summary>
    /// Takes one message of the socket apart: a row of envelopes, each behind its length, the lowest byte first. What it says belongs together,
    /// such as an answer and the wallet after it, so no frame begins with only a part of it.
    /// </summary>
    void ReceiveResponse(ReadOnlySpan<byte> message)
    {
        var (said, isBroken) = (new List<(string Tag, IMessage? Message)>(), false);
        while (message.Length >= FullEvent.HEADER_SIZE && !isBroken)
        {
            var length = BinaryPrimitives.ReadInt32LittleEndian(message);
            message = message[FullEvent.HEADER_SIZE..];
            if (length > 0 && length <= message.Length && ReadEnvelope(message[..length]) is { } envelope)
            {
                said.Add((envelope.EventUuid, GetClassForEventResponse(envelope.EventType, envelope.EventBytes)));
                message = message[length..];
            }
            else isBroken = true;
        }
        lock (received)
            foreach (var (tag, one) in said) Receive(tag, one);
        // What is missing may be the answer that somebody waits for.
        if (isBroken) ConnectionStateIncorrect();
    }

    void Receive(string tag, IMessage? message)
    {
        if (message is UpdateClientUserResponseProto) RemoveAllUpdatesForTag(tag);
        if (PushedMessages.AnswersNothing(message))
        {
            pushes.Add(tag, message!);
            return;
        }
        if (tag == startupTag)
        {
            startupTag = null;
            pushes.Hold();
        }
        responseDict.File(tag, message);
        if (HasAction(tag)) receivedActionList.Add(tag);
        else if (message is not null) pushes.Add(tag, message);
    }

    /// <summary>The message of this code; none for a code without one, and for bytes that are no such message.</summary>
    static IMessage? GetClassForEventResponse(int code, ByteString bytes)
    {
        try { return MessageCodes.ParseReply(code, bytes); }
        catch (UnreadableMessageException error)
        {
            Log.Warn($"A message of code {code} from the server cannot be read: {error.Message}");
            return null;
        }
    }

    static EventProto? ReadEnvelope(ReadOnlySpan<byte> bytes)
    {
        try { return SafeParser.Parse<EventProto>(bytes); }
        catch (UnreadableMessageException) { return null; }
    }

    bool HasAction(string tag)
    {
        lock (actions) return actionDict.ContainsKey(tag);
    }

    // One handler that fails must not keep the others from their messages.
    static void Guard(Action handle)
    {
        try { handle(); }
        catch (Exception error) { Log.Error("Handling a message of the server failed", error); }
    }
}
