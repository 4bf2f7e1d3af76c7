using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>A city of the map, and the country to its right. Where no road leads yet, it lies in the mist.</summary>
public sealed class MapCity : Widget
{
    /// <summary>Its picture's pixels.</summary>
    public const float Side = 1024;

    const float ClearingSeconds = 1.4f, Thickness = 0.55f;

    static readonly Color haze = Color.Hex(0xbfc0ea);

    static readonly (float X, float Y, float Size)[] banks = [(-470, -470, 1.1f), (-250, -500, 1.3f), (-20, -470, 1), (220, -505, 1.25f), (450, -470, 1.1f), (-360, -60, 1.2f), (330, 120, 1.3f), (-120, 330, 1.1f)];

    readonly Widget mist = new() { Active = false };
    readonly Sprite picture;

    public MapCity(int id)
    {
        Size = new(Side, Side);
        picture = Land(id);
        Children.Add(picture);
        // Mirrored, it goes on without a seam.
        for (var i = 1; i < 3; i++) Children.Add(new Sprite(picture.SpriteName) { Size = picture.Size, Place = new(i * (Side - 1), 0), Mirrored = i == 1 });
        foreach (var piece in MapLife.Of(id, Side)) Children.Add(piece);
        mist.Children.Add(new ColorBox(haze.WithAlpha(Thickness)) { Size = new(3 * Side, Side + 1), Place = new(Side, 0) });
        foreach (var (x, y, size) in banks) mist.Children.Add(Cloud(x, y, size));
        foreach (var (x, y, size) in banks) mist.Children.Add(Cloud(x + Side, y, size));
        Children.Add(mist);
    }

    /// <summary>The middle of its sign, from the upper left corner.</summary>
    public Vector2 Sign => picture.Art is { } art ? art.Sign : default;

    public bool IsOpen => !mist.Active;

    /// <summary>What a colour looks like there.</summary>
    public Color Seen(Color color) => IsOpen ? color : Color.Mix(color, haze, Thickness);

    /// <summary>Whether the road leads there. It clears up before the player's eyes.</summary>
    public void Open(bool isOpen, bool isNews)
    {
        if (IsOpen == isOpen) return;
        mist.Node.StopTweens();
        (mist.Active, mist.Alpha) = (true, 1);
        if (!isOpen) return;
        if (!isNews)
        {
            mist.Active = false;
            return;
        }
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.gachaReveal);
        foreach (var cloud in mist.Node.Children.Skip(1)) cloud.MoveTo(cloud.Place + new Vector2(cloud.Place.X < 0 ? -500 : 500, 0), ClearingSeconds).With(Ease.InQuad);
        mist.Node.FadeTo(0, ClearingSeconds).Then(() => mist.Active = false);
    }

    static Sprite Land(int id) => new($"taskmap{id}") { Size = new(Side, Side + 2) };

    static Node Cloud(float x, float y, float size) => new("Cloud")
    {
        Place = new(x, y),
        Children = { new Sprite("mapcloud") { Scale = size, Components = { new TweenPosition { From = new(-18, 0, 0), To = new(18, 0, 0), Duration = 5 + size * 2, Curve = Ease.InOutSine, Repeat = Repeat.PingPong, Enabled = true } } } },
    };
}
