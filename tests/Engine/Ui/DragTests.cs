/*
 * Checks dragging with a scripted finger: whether an item may be taken up, what it hears about the
 * place it lands on, and how far an object follows. Tile and Slot record the calls they get, for
 * the test to compare after the swipes.
 */
using System.Numerics;
using Engine;

namespace Brindlecove.Tests;

public class DragTests : UiFixture
{
    sealed class Tile(bool isFree) : DragDropItem
    {
        public string Log = "";

        /// <summary>
        /// Null refuses the drag, so OnRelease is not called and the log of a locked tile stays
        /// empty.
        /// </summary>
        protected override Node? TakeUp() => isFree ? Node : null;

        protected override void OnRelease(Node dragged, Node? surface) => Log += surface?.Name ?? "nothing";
    }

    sealed class Slot : Component, IDrop
    {
        public Node? Held;

        public void OnDrop(Node dragged) => Held = dragged;
    }

    [Fact]
    public void A_dragged_thing_learns_what_it_was_dropped_on()
    {
        Tile free = new(true), locked = new(false);
        var slot = new Slot();
        Show(
            new Widget { Name = "Slot", Place = new(200, 0), Size = new(100, 100), Components = { slot } },
            new Widget { Size = new(50, 50), Components = { free } },
            new Widget { Place = new(0, 100), Size = new(50, 50), Components = { locked } });

        Swipe(new(0, 0), new(210, 10));
        Swipe(new(0, 100), new(210, 10));

        Assert.Equal(("Slot", ""), (free.Log, locked.Log));
        Assert.Equal(free.Node, slot.Held);
        // Taken at its middle, the tile ends with its middle under the finger.
        Assert.Equal(new Vector2(210, 10), free.Node.Place);
    }

    [Fact]
    public void A_dragged_object_keeps_the_finger_where_it_took_it()
    {
        Widget handle;
        Show(new Widget
        {
            Scale = 2,
            Children = { (handle = new Widget { Size = new(50, 50), Components = { new DragObject { Follows = new(1, 0) } } }) },
        });

        Swipe(new(20, 20), new(120, 90));

        // The finger goes 100 across and 70 up. The parent's scale of 2 halves the 100 to 50, and
        // Follows drops the upward part.
        Assert.Equal(new Vector2(50, 0), handle.Place);
    }
}
