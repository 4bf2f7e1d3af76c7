/*
 * Sends the web requests of Util to an HttpListener on this machine and checks the WebAnswer that
 * their callback receives. JobManager.Instance runs the requests while the test plays the server
 * or waits through Robot for the answer. The three cases are an answer with an error status, a
 * port where nobody listens, and no network, where the callback gets null in place of a WebAnswer.
 */
using Brindlecove.App;
using Engine;
using System.Net;
using System.Text;
using Talcor;

namespace Brindlecove.Tests.Core.Framework;

public class WebTests : GameTest
{
    readonly JobManager runner;

    public WebTests() => runner = JobManager.Instance;

    [Fact]
    public async Task A_request_tells_what_came_back()
    {
        using var server = Listen(out var url);
        WebAnswer? answer = null;
        runner.Run(Util.ExecutePostCommandWithBasicAuth(url, "me", "key", "{}", response => answer = response));
        var request = await server.GetContextAsync();
        Assert.Equal(("POST", "application/json"), (request.Request.HttpMethod, request.Request.ContentType));
        // Base64 of "me:key", the user and the password joined by a colon.
        Assert.Equal("Basic bWU6a2V5", request.Request.Headers["Authorization"]);
        Assert.Equal("{}", new StreamReader(request.Request.InputStream).ReadToEnd());
        request.Response.StatusCode = 404;
        // The accented letters take two bytes in UTF-8, so another decoding would spoil the text.
        // The body has to arrive although 404 is no success.
        request.Response.Close(Encoding.UTF8.GetBytes("žádné"), willBlock: true);
        Robot.Wait(() => answer is not null, "the answer");
        Assert.Equal((404, false, "žádné"), (answer!.Status, answer.IsSuccess, answer.Text));
    }

    [Fact]
    public void Without_an_answer_there_is_an_error()
    {
        string url;
        // Listening and closing at once leaves an address that nobody answers.
        using (Listen(out url)) { }
        WebAnswer? answer = null;
        runner.Run(Util.ExecuteGetCommand(url, response => answer = response));
        Robot.Wait(() => answer is not null, "the answer");
        Assert.False(answer!.IsSuccess);
        Assert.NotNull(answer.Error);
    }

    [Fact]
    public void Offline_nothing_is_asked()
    {
        var answers = new List<WebAnswer?>();
        Util.IsInternetReachable = false;
        runner.Run(Util.ExecuteGetCommand("http://localhost", answers.Add));
        // The flag is static and is set back before the assertion, so a wrong answer does not
        // leave later tests offline.
        Util.IsInternetReachable = true;
        Assert.Equal([null], answers);
    }

    // Takes the first free port. A listener that found its port taken is of no more use.
    static HttpListener Listen(out string url)
    {
        for (var port = 20_000; ; port++)
        {
            var server = new HttpListener();
            server.Prefixes.Add(url = $"http://localhost:{port}/");
            try
            {
                server.Start();
                return server;
            }
            catch (HttpListenerException) { }
        }
    }
}
