using System.Numerics;
using System.Runtime.InteropServices;

namespace Brindlecove;

/// <summary>
/// Keeps the signs over the roofs readable. From far away they are larger than what they belong to; where two would cover one another, both shrink until they touch.
/// </summary>
sealed class SignCrowd
{
    const float Least = 0.6f, Haste = 10, Width = 92, Height = 96, Every = 0.2f;

    struct Sign
    {
        public TQBuilding Building;
        public Vector2 Place;
        public float Room;
    }

    readonly List<Sign> signs = [];
    float due, shownScale;

    /// <summary>To be called in every frame.</summary>
    public void Arrange(Dictionary<string, TQBuilding>.ValueCollection buildings, TQTownCamera view, float seconds)
    {
        due -= seconds;
        if (due <= 0 || shownScale != view.SignScale) Measure(buildings, view);
        foreach (var sign in signs) sign.Building.SignRoom += (sign.Room - sign.Building.SignRoom) * Math.Min(1, Haste * seconds);
    }

    void Measure(Dictionary<string, TQBuilding>.ValueCollection buildings, TQTownCamera view)
    {
        (due, shownScale) = (Every, view.SignScale);
        signs.Clear();
        foreach (var building in buildings)
            if (building.ShowsSign) signs.Add(new() { Building = building, Place = view.cam.ToScreen(building.signs.WorldPosition), Room = 1 });
        var size = new Vector2(Width, Height) * (shownScale * view.cam.PixelsPerUnit / view.cam.ArtScale);
        var all = CollectionsMarshal.AsSpan(signs);
        for (var i = 0; i < all.Length; i++)
            for (var j = 0; j < i; j++)
            {
                var way = Vector2.Abs(all[i].Place - all[j].Place) / size;
                var room = Math.Max(Least, Math.Max(way.X, way.Y));
                (all[i].Room, all[j].Room) = (Math.Min(all[i].Room, room), Math.Min(all[j].Room, room));
            }
    }
}
