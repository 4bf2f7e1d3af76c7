/*
 * Each LateUpdate puts the node's world position at the front of places, and Paint draws a copy of
 * Art at the older ones.
 */
using System.Numerics;

namespace Engine;

/// <summary>What a flying thing leaves behind: copies of a picture along its way that shrink and fade.</summary>
public sealed class Trail : Visual, ILateUpdate
{
    readonly Vector3[] places;
    int count;

    public Trail(int length = 16)
    {
        places = new Vector3[length];
        Snaps = false;
    }

    public Art? Art { get; set; }

    public void Clear() => count = 0;

    void ILateUpdate.LateUpdate()
    {
        var now = Node.WorldPosition;
        // Once the trail is full and both its ends are at the present place, nothing is shifted or
        // repainted.
        if (count == places.Length && places[0] == now && places[^1] == now) return;
        Array.Copy(places, 0, places, 1, places.Length - 1);
        places[0] = now;
        count = Math.Min(count + 1, places.Length);
        Changed();
    }

    protected override float Reach => 2000;

    protected override void Paint(Painter painter, Color tint)
    {
        if (Art is not { } art || count == 0) return;
        var outer = painter.Matrix;
        // Runs from oldest to newest, so that newer copies lie on top; index 0, the present place,
        // gets none.
        for (var i = count - 1; i > 0; i--)
        {
            // With 16 places, the copy at index 4 has 0.75 of the size and 0.525 of the tint's
            // opacity.
            var left = 1 - (float)i / places.Length;
            painter.Matrix = Matrix3x2.CreateScale(left) * outer;
            painter.Matrix.Translation = outer.Translation + Away(places[0], places[i]);
            painter.Draw(art, Box.Around(Vector2.Zero, art.Size), tint.WithAlpha(tint.A * left * 0.7f));
        }
        painter.Matrix = outer;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Without this, copies would still appear at places from before the node was disabled.
        Clear();
    }
}
