/*
 * Checks MessageBroker, which hands a published path to the handlers of that path and of the
 * shorter paths it begins with. Note makes a handler that writes its name into heard, and Publish
 * empties heard, sends the message and returns the names in the order they were called. The order
 * is therefore part of what is checked.
 */
using Talcor;

namespace Brindlecove.Tests.Core.Framework;

public class MessageBrokerTests : GameTest
{
    readonly List<string> heard = [];

    Action<string, Dictionary<string, object?>?> Note(string name) => (_, _) => heard.Add(name);

    string Publish(string path, params (string Key, object Value)[] parameters)
    {
        heard.Clear();
        MessageBroker.Publish(path, parameters.Length == 0 ? null : parameters.ToDictionary(p => p.Key, p => (object?)p.Value));
        return string.Join(' ', heard);
    }

    /// <summary>
    /// The shorter path is told first, although b subscribed before a. Paths are compared as plain
    /// text, so //a/bc reaches b as well. Subscribe also accepts a//b for //a/b, but a published
    /// path needs its two leading slashes.
    /// </summary>
    [Theory]
    [InlineData("//a/b", "a b")]
    [InlineData("//a/b/c", "a b")]
    [InlineData("//a/bc", "a b")]
    [InlineData("//a", "a")]
    [InlineData("/a/b", "")]
    [InlineData("a/b", "")]
    public void A_message_reaches_its_path_and_those_above(string path, string reached)
    {
        MessageBroker.Subscribe("a//b", Note("b"));
        MessageBroker.Subscribe("//a", Note("a"));
        Assert.Equal(reached, Publish(path));
    }

    /// <summary>
    /// A subscription with a query is told once for its path, whatever the parameters, and again at
    /// the end if they match. The value must be the text "5", as the int 5 does not match, and the
    /// bare x need not be there.
    /// </summary>
    [Fact]
    public void A_query_is_told_once_more_when_it_matches()
    {
        MessageBroker.Subscribe("//a/b?k=5&x", Note("b"));
        MessageBroker.Subscribe("//a/b/c", Note("c"));
        Assert.Equal("b c b", Publish("//a/b/c", ("k", "5")));
        Assert.Equal("b c", Publish("//a/b/c", ("k", 5)));
        Assert.Equal("b c", Publish("//a/b/c"));
    }

    [Fact]
    public void Handlers_may_subscribe_and_leave_while_they_are_told()
    {
        // Changes made during a message count from the next one: "other" is still reached after
        // Once has left, and "late" is not heard until the second message.
        MessageBroker.Subscribe("//a", Once);
        MessageBroker.Subscribe("//a", Note("other"));
        Assert.Equal("once other", Publish("//a"));
        Assert.Equal("other late", Publish("//a"));

        void Once(string path, Dictionary<string, object?>? parameters)
        {
            heard.Add("once");
            MessageBroker.UnSubscribe("//a", Once);
            MessageBroker.Subscribe("//a", Note("late"));
        }
    }

    [Fact]
    public void Who_subscribed_twice_leaves_twice()
    {
        var note = Note("a");
        MessageBroker.Subscribe("//a/b", note);
        MessageBroker.Subscribe("//a/b", note);
        // Takes away one of the two entries. Leaving a path that has no handlers does nothing, and
        // a path whose last handler is gone disappears from the broker's text.
        MessageBroker.UnSubscribe("//a/b", note);
        MessageBroker.UnSubscribe("//a/other", note);
        Assert.Equal("a", Publish("//a/b"));
        MessageBroker.UnSubscribe("//a/b", note);
        Assert.Equal("", Publish("//a/b"));
        Assert.DoesNotContain("//a/b", $"{MessageBroker.Instance}");
    }
}
