/*
 * Sends GET and POST requests and pings as routines, and keeps a flag for whether the network
 * answers. Nothing is sent until the routine is run, and the result comes through the callback.
 * Both request kinds end in Send, which waits across frames for the task of Ask, and Ask turns the
 * usual failures into a WebAnswer with status 0. The reachability check is a Job that pings in a
 * loop and sets IsInternetReachable, which holds back GET but not POST.
 */
using Brindlecove;
using Engine;
using System.Net.Http.Headers;
using System.Net.NetworkInformation;
using System.Text;

namespace Talcor;

// Requests to the web, as routines that the caller runs: yield return Wait.For(Util.ExecuteGetCommand(url, Show));
public static partial class Util
{
    const float PingStep = 0.1f, PingLimit = 5, PauseOnline = 20, PauseOffline = 5;

    static readonly HttpClient web = new();
    static Job? reachabilityCheck;

    /// <summary>What the reachability check pings: an address that always answers.</summary>
    public static string ReachabilityAddress { get; set; } = "1.1.1.1";

    /// <summary>The last result of the reachability check; true as long as none runs.</summary>
    public static bool IsInternetReachable { get; set; } = true;

    public static IEnumerator<Wait> ExecuteGetCommand(string url, Action<WebAnswer?> callback)
    {
        // When offline the callback gets null at once, unlike the WebAnswer with status 0 that
        // stands for a request tried and failed.
        if (IsInternetReachable) yield return Wait.For(Send(new HttpRequestMessage(HttpMethod.Get, url), callback));
        else callback(null);
    }

    public static IEnumerator<Wait> ExecutePostCommand(string url, string data, Action<WebAnswer> callback) => Send(Post(url, data), callback);

    public static IEnumerator<Wait> ExecutePostCommandWithBasicAuth(string url, string username, string password, string data, Action<WebAnswer> callback)
    {
        var request = Post(url, data);
        // Set on this request and not on the shared client, whose default headers would go out
        // with other requests too.
        request.Headers.Authorization = new AuthenticationHeaderValue("Basic", Convert.ToBase64String(Encoding.ASCII.GetBytes($"{username}:{password}")));
        return Send(request, callback);
    }

    /// <summary>Tells after how many seconds the address answered, in steps of a tenth; at least the limit when it did not.</summary>
    public static IEnumerator<Wait> ExecutePingCommand(string address, float timeOut, Action<float> callback)
    {
        using var ping = new Ping();
        var answer = ping.SendPingAsync(address, TimeSpan.FromSeconds(timeOut));
        var elapsed = 0f;
        // A ping that fails or faults doesn't match the pattern, so the loop runs to the limit
        // instead of throwing. An answer seen after three waits reports about 0.3.
        while (elapsed < timeOut && answer is not { IsCompletedSuccessfully: true, Result.Status: IPStatus.Success })
        {
            yield return Wait.RealSeconds(PingStep);
            elapsed += PingStep;
        }
        callback(elapsed);
    }

    /// <summary>Keeps <see cref="IsInternetReachable"/> up to date from now on.</summary>
    public static void StartInternetReachabilityCheck()
    {
        if (reachabilityCheck is { IsRunning: true, IsPaused: false }) return;
        // A paused check is ended before it is replaced, so that it can't resume beside the new
        // one and set the same flag.
        reachabilityCheck?.Kill();
        reachabilityCheck = new Job(TestInternetConnection());
    }

    static IEnumerator<Wait> TestInternetConnection()
    {
        while (true)
        {
            // Without a timely answer elapsed reaches PingLimit, hence the strict comparison. With
            // a pause of 20 seconds after a success and 5 for the failing ping, a lost connection
            // can go unnoticed for about 25 seconds.
            yield return Wait.For(ExecutePingCommand(ReachabilityAddress, PingLimit, elapsed => IsInternetReachable = elapsed < PingLimit));
            yield return Wait.RealSeconds(IsInternetReachable ? PauseOnline : PauseOffline);
        }
    }

    static HttpRequestMessage Post(string url, string data) =>
        new(HttpMethod.Post, url) { Content = new StringContent(data, Encoding.UTF8, new MediaTypeHeaderValue("application/json")) };

    static IEnumerator<Wait> Send(HttpRequestMessage request, Action<WebAnswer> callback)
    {
        var answer = Ask(request);
        // Reading Result earlier would block the thread until the task ends.
        yield return Wait.Until(() => answer.IsCompleted);
        callback(answer.Result);
    }

    static async Task<WebAnswer> Ask(HttpRequestMessage request)
    {
        try
        {
            using var _ = request;
            using var answer = await web.SendAsync(request);
            return new WebAnswer((int)answer.StatusCode, await answer.Content.ReadAsByteArrayAsync());
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException or InvalidOperationException)
        {
            // An answer with an error status such as 404 doesn't throw and is returned above with
            // no Error. A timeout of HttpClient does land here, as an OperationCanceledException.
            return new WebAnswer(0, [], error.Message);
        }
    }
}
