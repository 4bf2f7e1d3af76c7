using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Clouds roll over the screen while a battle takes the place of the town, or the town that of the battle, and away again when it stands.</summary>
public sealed class CloudCurtain : Widget
{
    /// <summary>So long until all is hidden.</summary>
    public const float Closes = 0.25f;

    const float Opens = 0.85f, OpenSeconds = 0.5f, Away = 1400;

    static readonly Color sky = Color.Hex(0xb9b5e2);

    static readonly (float X, float Y, float Size)[] places =
    [
        (-620, 230, 2.2f), (-180, 300, 2), (260, 250, 2.3f), (680, 300, 2.1f), (-400, 60, 2.4f), (80, 80, 2.2f), (520, 50, 2.4f),
        (-640, -130, 2.3f), (-160, -120, 2.4f), (320, -140, 2.2f), (700, -120, 2.3f), (-420, -300, 2.3f), (40, -310, 2.4f), (500, -300, 2.3f),
    ];

    readonly ColorBox veil = new(sky) { Inset = 0, Touchable = false };
    readonly Widget clouds = new();

    public CloudCurtain()
    {
        (Name, Inset, Active) = ("CloudCurtain", 0, false);
        // The nearer, the brighter.
        foreach (var (_, y, size) in places) clouds.Children.Add(new Sprite("mapcloud") { Scale = size, Touchable = false, Color = Color.Mix(sky, Color.White, Math.Clamp((360 - y) / 660, 0, 1)) });
        Children.Add(veil);
        Children.Add(clouds);
    }

    /// <summary>Hears of every battle, also while it is not seen.</summary>
    public static Node Make()
    {
        var curtain = new CloudCurtain();
        return new Node("Clouds") { Components = { new Watch { curtain = curtain } }, Children = { curtain } };
    }

    static double opensAt;

    /// <summary>Seconds until something of what lies behind it can be seen.</summary>
    public static float OpensIn => (float)Math.Max(0, opensAt - Time.Now);

    public static bool IsClosed => OpensIn > 0;

    protected override void OnDisable()
    {
        base.OnDisable();
        opensAt = 0;
    }

    void Roll()
    {
        if (Active) return;
        // Nobody taps on what is on its way out.
        (Active, Solid, veil.Alpha, opensAt) = (true, true, 0, Time.Now + Opens + OpenSeconds * 0.4f);
        clouds.Scale = Math.Max(1, Ui.Screen.Height / 640);
        veil.Node.FadeTo(1, Closes - 0.05f);
        for (var i = 0; i < places.Length; i++)
        {
            var (cloud, place) = (clouds.Node.Children[i], new Vector2(places[i].X, places[i].Y));
            cloud.Place = Beyond(place);
            cloud.MoveTo(place, Closes + 0.05f).With(Ease.OutCubic);
        }
        After(Opens, Open);
    }

    void Open()
    {
        veil.Node.FadeTo(0, OpenSeconds * 0.7f);
        for (var i = 0; i < places.Length; i++) clouds.Node.Children[i].MoveTo(Beyond(new(places[i].X, places[i].Y)), OpenSeconds).With(Ease.InQuad);
        After(OpenSeconds * 0.4f, () => Solid = false);
        After(OpenSeconds, () => Active = false);
    }

    static Vector2 Beyond(Vector2 place) => place + new Vector2(place.X < 0 ? -Away : Away, 0);

    sealed class Watch : Component
    {
        public required CloudCurtain curtain;

        bool isInBattle;

        protected override void Listen()
        {
            Hear(ref TQActionManager.Scene.OnPuzzle, GoToBattle);
            Hear(ref TQActionManager.Scene.OnCity, GoHome);
        }

        void GoToBattle() => Go(toBattle: true);

        void GoHome() => Go(toBattle: false);

        // At the game's start the loading screen fades away, and what stands behind it is there already.
        void Go(bool toBattle)
        {
            if (toBattle != isInBattle && TQSceneManager.instance is { loadingState: false, isUncovering: false }) curtain.Roll();
            isInBattle = toBattle;
        }
    }
}
