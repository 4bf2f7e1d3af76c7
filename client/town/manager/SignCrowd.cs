using System.Numerics;

namespace Brindlecove;

/// <summary>
/// Keeps the signs over the roofs readable. From far away they are larger than what they belong to; where two would cover one another, both shrink until they touch.
/// </summary>
sealed class SignCrowd
{
    const float Least = 0.6f, Haste = 10, Width = 92, Height = 96;

    readonly List<(TQBuilding Building, Vector2 Place)> signs = [];

    /// <summary>To be called in every frame.</summary>
    public void Arrange(Dictionary<string, TQBuilding>.ValueCollection buildings, TQTownCamera view, float seconds)
    {
        signs.Clear();
        foreach (var building in buildings)
            if (building.ShowsSign) signs.Add((building, view.cam.ToScreen(building.signs.WorldPosition)));
        var size = new Vector2(Width, Height) * (view.SignScale * view.cam.PixelsPerUnit / view.cam.ArtScale);
        foreach (var (building, place) in signs)
        {
            var room = 1f;
            foreach (var (other, beside) in signs)
                if (other != building) room = Math.Min(room, RoomBetween(place, beside, size));
            building.SignRoom += (Math.Max(room, Least) - building.SignRoom) * Math.Min(1, Haste * seconds);
        }
    }

    static float RoomBetween(Vector2 place, Vector2 other, Vector2 size)
    {
        var way = Vector2.Abs(place - other) / size;
        return Math.Max(way.X, way.Y);
    }
}
