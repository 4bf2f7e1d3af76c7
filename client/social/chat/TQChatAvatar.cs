/*
 * Draws a monster's portrait as a circle on a frame chosen by its element. Init with an id looks
 * up the MonsterProto and hands it to the other Init, which sets the frame and asks TQSpriteUtil
 * for the portrait; FitInBg then fits that inside the border. With IsMine set, it loads the local
 * user's monster when enabled, and again on AvatarMonsterUpdated.
 */
using Com.Sorvik.Proto;
using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>The face that stands for a player: a Zindle's portrait in a frame of its element.</summary>
public sealed class TQChatAvatar : Sprite
{
    /// <summary>How much of it is frame.</summary>
    const float Border = 0.14f;

    readonly RoundPicture thumbnail = new() { Alpha = 0 };

    public TQChatAvatar(float side = 56)
    {
        Size = new(side, side);
        Children.Add(thumbnail);
    }

    /// <summary>It follows whatever face the player chooses.</summary>
    public bool IsMine { get; init; }

    public void Init(int monsterId)
    {
        // An unknown id leaves frame and portrait as they were.
        if (TQDataManager.instance.Get<MonsterProto>(monsterId) is { } kind) Init(kind);
    }

    public void Init(MonsterProto kind)
    {
        // Fire has no case of its own: it shares the default with any element not listed.
        SpriteName = kind.MonsterElement switch
        {
            Element.Earth => "earthavatar",
            Element.Water => "wateravatar",
            Element.Light => "lightavatar",
            Element.Dark => "nightavatar",
            Element.Rock => "rockavatar",
            _ => "fireavatar",
        };
        var (bundle, picture) = GoonCardArt.PortraitOf(kind);
        TQSpriteUtil.instance?.SetSprite(bundle, picture, thumbnail, after: FitInBg);
    }

    protected override void Listen()
    {
        if (IsMine) Hear(ref TQActionManager.UI.AvatarMonsterUpdated, Init);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (IsMine && TQWhiteboard.localUser is { } user) Init(user.AvatarMonsterId);
    }

    /// <summary>
    /// The border grows with the avatar. A width of 56 gives 56 * 0.14 = 7.84, cut down to 7.
    /// </summary>
    void FitInBg() => TQSpriteUtil.FitIn(thumbnail, this, (int)(Width * Border));

    /// <summary>A portrait is square; what is outside the circle is cut off.</summary>
    sealed class RoundPicture : Sprite
    {
        readonly SKRoundRect circle = new();

        protected override void Paint(Painter painter, in Engine.Box box, Color tint)
        {
            // The longer side is the diameter: a box of 40 by 50 gets a circle of 50, which
            // reaches 5 beyond the left and right edges.
            var side = Math.Max(box.Width, box.Height);
            circle.SetOval(SKRect.Create(box.Center.X - side / 2, box.Center.Y - side / 2, side, side));
            // Save and Restore enclose the clip, which would otherwise cut what is drawn on the
            // canvas afterwards.
            painter.Canvas.Save();
            painter.Canvas.ClipRoundRect(circle, SKClipOperation.Intersect, true);
            base.Paint(painter, box, tint);
            painter.Canvas.Restore();
        }
    }
}
