/*
 * Checks that an event goes on to its other listeners when one of them throws, that it passes over
 * a disabled one, and that a reset of the game empties it.
 */
using Engine;

namespace Brindlecove.Tests.Engine.Core;

public class EventTests : GameTest
{
    static Action<int>? told;

    sealed class Listener(Action<int> hear) : Component
    {
        protected override void Listen() => Hear(ref told, hear);
    }

    [Fact]
    public void Who_fails_at_an_event_keeps_nobody_from_it()
    {
        var heard = new List<string>();
        var listeners = new[] { new Listener(_ => throw new InvalidOperationException("clumsy")), new Listener(number => heard.Add($"b{number}")), new Listener(number => heard.Add($"c{number}")) };
        Show(new Node("Listeners") { Components = { listeners[0], listeners[1], listeners[2] } });
        told!(1);
        listeners[1].Enabled = false;
        told(2);
        // The first listener throws at both calls; b is disabled before the second, so it hears
        // only 1.
        Assert.Equal(["b1", "c1", "c2"], heard);
        Expect("clumsy");
        Game.Reset();
        Assert.Null(told);
    }
}
