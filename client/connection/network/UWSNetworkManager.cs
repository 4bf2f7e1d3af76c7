using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The one connection to the game server. Whoever asks waits for the answer in a routine:
/// <code>
/// yield return UWSNetworkManager.Instance.Ask(request, out Answer&lt;LevelUpResponseProto&gt; answer);
/// if (answer.Reply is { Status: ResponseStatus.Success } reply) ...
/// </code>
/// or hands over what to do with it: <c>UWSNetworkManager.Instance.SendRequest(request, code, tag => Handle(network.GetResponse&lt;...&gt;(tag)))</c>.
/// A lost connection brings no answers any more: the player is offered to reconnect, which starts the game over.
/// </summary>
public sealed partial class UWSNetworkManager : Component, IUpdate
{
    static string? newUser;

    volatile ServerSocket? connection;
    volatile bool isReady, isLost;

    // Each start of the game has a manager of its own, but has to wait for what the one before still tells.
    static ServerSocket? left;

    /// <summary>The server's address; one on this machine may still be on its way up.</summary>
    public static Task<Uri> SERVER_URL { get; set; } = Task.FromResult(new Uri("ws://localhost:8080/client/connection"));

    public static UWSNetworkManager Instance { get; private set; } = null!;

    /// <summary>For trying things out: each run of the program is a new player.</summary>
    public bool forceNewUser { get; init; }

    /// <summary>For trying things out: the device of this player.</summary>
    public string forceThisUser { get; init; } = "";

    /// <summary>Tells the server which device this is.</summary>
    public string udid => forceNewUser ? newUser ??= Guid.NewGuid().ToString() : forceThisUser.Length > 0 ? forceThisUser : Device.Id;

    /// <summary>Whether requests reach the server.</summary>
    public bool connectionReady => isReady;

    /// <summary>How long ago the server was last heard.</summary>
    public TimeSpan Silence => connection?.Silence ?? TimeSpan.Zero;

    /// <summary>Begins to connect; <see cref="connectionReady"/> tells when that is done. An earlier connection is given up.</summary>
    public void StartSocketConnection()
    {
        Leave();
        connection = new ServerSocket(SERVER_URL) { Before = left?.Ended ?? Task.CompletedTask, OnOpen = WS_OnOpen, OnMessage = WS_OnMessage, OnClose = WS_OnClose };
        connection.Connect();
    }

    /// <summary>Tells the server that the player leaves, and hangs up.</summary>
    public void Logout()
    {
        if (connection is not { IsOpen: true } || TQWhiteboard.localMup is not { } sender) return;
        // A building that was moved and is still picked is set down where it is.
        TQBuildingManager.instance?.Deselect();
        TQResourceManager.instance?.SendCollectionsAtOnce();
        (TQGoonScreen.instance?.currentScreenComponent as TQBoardBuilderScreen)?.SaveBoard();
        SendRequest(new LogoutRequestProto { Sender = sender }, EventProtocolRequest.CLogoutEvent);
        Leave();
    }

    /// <summary>Waits a moment for the last words to be on their way; for the end of the program.</summary>
    public void Finish() => left?.Finish();

    protected override void OnCreate() => Instance = this;

    protected override void OnDestroy() => Leave();

    // From here on nothing that the connection still brings is heard.
    void Leave()
    {
        if (connection is not { } old) return;
        connection = null;
        isReady = isLost = false;
        old.Close();
        left = old;
    }

    void WS_OnOpen(ServerSocket socket)
    {
        if (socket == connection) isReady = true;
    }

    void WS_OnMessage(ServerSocket socket, ReadOnlySpan<byte> message)
    {
        if (socket == connection) ReceiveResponse(message);
    }

    void WS_OnClose(ServerSocket socket, string reason)
    {
        if (socket != connection) return;
        TQUtil.LogWarning($"[UWSNetworkManager]Closing Connection : {reason}");
        ConnectionStateIncorrect();
    }

    /// <summary>The connection is of no use any more; the next frame tells the player. For every thread.</summary>
    void ConnectionStateIncorrect()
    {
        isReady = false;
        isLost = true;
    }
}
