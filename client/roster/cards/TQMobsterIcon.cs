/*
 * Shows a monster's kind on a background chosen by its element. The Init overloads reduce what
 * they are given to a kind, and the one taking MonsterProto does the drawing. The thumbnail comes
 * later through Show, which drops it if the icon has moved on to another kind.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A kind of Zindle as a small square.</summary>
public sealed class TQMobsterIcon : Widget
{
    const string emptySprite = "teamempty";

    readonly Sprite bgSprite = new(emptySprite) { Inset = 0 }, thumb = new() { Alpha = 0 };
    /// <summary>
    /// Is 0 while no kind is shown, so a picture asked for earlier no longer matches.
    /// </summary>
    int monsterId;

    public TQMobsterIcon()
    {
        Size = new(72, 72);
        Children.Add(bgSprite);
        Children.Add(thumb);
    }

    public void Init(PZMonster? zindle) => Init(zindle?.monster);

    public void Init(MinimumUserMonsterProto zindle) => Init(TQDataManager.instance.Get<MonsterProto>(zindle.MonsterId));

    public void Init(PvpMonsterProto zindle) => Init(zindle.DefenderMonster);

    public void Init(MonsterProto? kind)
    {
        (monsterId, thumb.Alpha) = (kind?.MonsterId ?? 0, 0);
        bgSprite.SpriteName = kind is null ? emptySprite : GoonCardArt.smallBackgrounds[kind.MonsterElement];
        if (kind is not null) TQSpriteUtil.instance?.SetSprite(kind.ImagePrefix, $"{kind.ImagePrefix}Card", kind.MonsterId, Show);
    }

    void Show(int id, Art? picture)
    {
        if (id != monsterId || picture is null) return;
        (thumb.Art, thumb.Alpha) = (picture, 1);
        thumb.Within(Width * 0.8f, Height * 0.8f);
    }
}
