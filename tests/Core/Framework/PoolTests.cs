/*
 * Checks TQPoolManager, which keeps returned copies of a prefab and gives them out again instead
 * of building new ones. A prefab here is a factory that makes a fresh node, and Card records where
 * its node was when it became enabled. Copies go out with Get and come back with Pool, and the
 * tests follow their order, place, motions and end.
 */
using Brindlecove.App;
using Engine;
using System.Numerics;

namespace Brindlecove.Tests.Core.Framework;

public class PoolTests : GameTest
{
    sealed class Card : Component
    {
        /// <summary>
        /// The world position at the moment of enabling, and null while disabled, so it tells both
        /// whether a copy is shown and whether it was placed in time.
        /// </summary>
        public Vector3? ShownAt;
        protected override void OnEnable() => ShownAt = Node.WorldPosition;
        protected override void OnDisable() => ShownAt = null;
    }

    readonly TQPrefab prefab = new(() => new Node("Card") { Components = { new Card() } });
    readonly Node list;
    readonly TQPoolManager pool;

    public PoolTests()
    {
        list = Show(new Node("List") { Layer = 9, Position = new(10, 0, 0) });
        pool = TQPoolManager.instance;
    }

    [Fact]
    public void Copies_come_back_in_the_order_they_were_returned()
    {
        var (a, b) = (pool.Get<Card>(prefab, list), pool.Get<Card>(prefab, list));
        a.Pool();
        b.Pool();
        // Returning a copy a second time changes nothing. If a were stored twice, the third Get
        // would hand it out while it is still in use.
        a.Pool();
        Assert.Null(a.ShownAt);
        Robot.Frames(1);
        Assert.Same(a, pool.Get<Card>(prefab, list));
        Assert.Same(b, pool.Get<Card>(prefab, null));
        Assert.NotSame(a, pool.Get<Card>(prefab, list));
        Assert.Equal((9, list), (a.Node.Layer, a.Node.Parent));
    }

    [Fact]
    public void A_copy_is_in_its_place_before_it_is_shown()
    {
        pool.Warm(prefab);
        // The first round can use the warmed copy and the second has to build one, so both ways
        // are checked. The position is in world space: the list's own x of 10 is not added.
        for (var i = 0; i < 2; i++) Assert.Equal(new(1, 2, 3), pool.Get(prefab, new(1, 2, 3), list).Node.Get<Card>()!.ShownAt);
    }

    [Fact]
    public void A_copy_leaves_its_old_motions_behind_but_not_its_own()
    {
        // The rotation belongs to the prefab, while the move and the scale are started on the copy
        // later, one of them on a child. Only the later ones may end when the copy is returned.
        var spinning = new TQPrefab(() => new Node { Components = { new TweenRotation { To = new(0, 0, 90), Duration = 9, Enabled = true } }, Children = { new Node("Inner") } });
        var node = pool.Get(spinning, list).Node;
        node.MoveTo(new Vector2(100, 0), 1);
        node.Find("Inner")!.ScaleTo(9, 1);
        Robot.Frames(2);
        pool.Pool(node);
        Assert.Same(node, pool.Get(spinning, list).Node);
        // Read after the copy is out again, so any old motion that still ran would show in the
        // next two frames.
        var (place, scale, angle) = (node.Place, node.Find("Inner")!.Scale, node.Angles.Z);
        Robot.Frames(2);
        Assert.Equal((place, scale), (node.Place, node.Find("Inner")!.Scale));
        Assert.True(node.Angles.Z > angle);
    }

    /// <summary>
    /// Covers both orders, destroyed while in the pool and returned after being destroyed. A copy
    /// with a ShownAt must be a live one.
    /// </summary>
    [Fact]
    public void A_copy_that_was_destroyed_is_not_given_out()
    {
        var (dead, late) = (pool.Get<Card>(prefab, list), pool.Get<Card>(prefab, list));
        dead.Pool();
        dead.Node.Destroy();
        late.Node.Destroy();
        late.Pool();
        Assert.NotNull(pool.Get<Card>(prefab, list).ShownAt);
    }

    [Fact]
    public void A_reload_empties_the_first_blacklisted_pool_only()
    {
        var other = new TQPrefab(() => new Node { Components = { new Card() } });
        // Order matters in this list: a reload destroys the pooled copies of its first prefab and
        // keeps those of the second.
        pool.blacklistedPrefabs = [prefab, other];
        var (first, second) = (pool.Get<Card>(prefab, list), pool.Get<Card>(other, list));
        first.Pool();
        second.Pool();
        GameState.Reload();
        Assert.True(first.IsDestroyed);
        Assert.Same(second, pool.Get<Card>(other, list));
    }
}
