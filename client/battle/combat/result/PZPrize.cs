/*
 * Draws one reward as a framed square with a picture, a caption and sometimes a tag. Prizes come
 * from a pool and are used again, so the public Init methods go through the private Init, which
 * clears what an earlier reward left, and only then set what is special to them. SetToLostPrize
 * has to follow them, because Init puts on the winning frame. SlideIn comes last and brings the
 * prize to its place.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One reward, won or lost. 102 x 102.</summary>
public sealed class PZPrize : Widget
{
    const string WON_ITEM_BG = "youwonitembg", WON_ITEM_BORDER = "youwonitemborder", LOST_ITEM_BG = "youlostitembg", LOST_ITEM_BORDER = "youlostitemborder";
    const float Slides = 0.25f;

    /// <summary>
    /// The pool builds new prizes from this, so the constructor makes only the empty parts and an
    /// Init method must fill them.
    /// </summary>
    public static readonly TQPrefab Template = new(() => new PZPrize().Node);

    static readonly Color xpColor = Color.Hex(0xffd440), cashColor = Styles.Lime, oilColor = Color.Hex(0xff9150), gemColor = Color.Hex(0xcfaef5),
        GainPvpPoints = Styles.Lime, LosePvpPoints = Color.Hex(0xff8a7a);

    static readonly TextStyle text = Styles.White(22);

    readonly Sprite background = new() { Size = new(96, 96) }, border = new() { Size = new(102, 102) }, sprite2D = new() { Size = new(86, 86) };
    readonly Sprite icon = new() { Place = new(0, 8) }, rarityTag = new() { Place = new(0, 46), Height = 30 };
    readonly Label label = new("", text) { Place = new(0, -36), Width = 92 }, roomLabel = new("", Styles.White(15)) { Place = new(0, 1), Width = 80 };
    readonly Sprite roomTag = new("noroomtag") { Place = new(0, 46), Active = false };

    public PZPrize()
    {
        Size = new(102, 102);
        roomTag.Children.Add(roomLabel);
        foreach (var part in (Widget[])[background, sprite2D, icon, border, rarityTag, label, roomTag]) Children.Add(part);
    }

    /// <summary>Heard as it comes in.</summary>
    public string Sound { get; private set; } = TQSoundManager.collectGems;

    /// <summary>
    /// Resets sound, frame, both pictures, tag and caption layout. Whatever differs from this must
    /// be set after the call, or it is overwritten; a new field that one kind of reward changes
    /// needs its reset here.
    /// </summary>
    void Init(string picture, string words, Color color)
    {
        Sound = TQSoundManager.collectGems;
        (background.SpriteName, border.SpriteName) = (WON_ITEM_BG, WON_ITEM_BORDER);
        (sprite2D.SpriteName, rarityTag.SpriteName, roomTag.Active) = ("", "", false);
        // A picture that is not in the art leaves the icon empty, and the caption still tells what
        // it is.
        icon.SpriteName = Art.Has(picture) ? picture : "";
        icon.MakePixelPerfect();
        // Needs the picture's own size from the line before; otherwise it would fit the size of
        // the icon shown last.
        TQSpriteUtil.FitIn(icon, 64, 64);
        (label.Text, label.Style, label.Wraps, label.Height, label.Place) = (words, text.In(color), false, 28, new(0, -36));
    }

    public void InitXP(int amount) => Init("xp", $"+{amount:#,##0}", xpColor);

    /// <param name="noRoom">How much of it the storages could not take.</param>
    public void InitCash(int amount, int noRoom = 0)
    {
        Init("moneystack", $"{amount:#,##0}", cashColor);
        Sound = TQSoundManager.collectCash;
        TellRoom(amount, noRoom);
    }

    /// <param name="noRoom">How much of it the storages could not take.</param>
    public void InitOil(int amount, int noRoom = 0)
    {
        Init("oilicon", $"{amount:#,##0}", oilColor);
        Sound = TQSoundManager.collectOil;
        TellRoom(amount, noRoom);
    }

    public void InitDiamond(int amount) => Init("diamond", $"{amount:#,##0}", gemColor);

    /// <summary>Pieces of a rarity, whosever they are.</summary>
    public void InitPiece(Quality quality, string name) => Init(quality switch
    {
        Quality.Rare => "rarepiece",
        Quality.Super => "superpiece",
        Quality.Ultra => "ultrapiece",
        Quality.Epic => "epicpiece",
        Quality.Legendary => "legendarypiece",
        _ => "commonpiece",
    }, name, Color.White);

    /// <summary>Its name may take two lines.</summary>
    public void InitItem(ItemProto item)
    {
        Init(TQUtil.StripExtensions(item.ImgName), item.Name, Color.White);
        (label.Style, label.Wraps, label.Height, label.Place) = (Styles.White(17), true, 44, new(0, -27));
    }

    public void InitEnemy(int monsterId, bool isWhole = false)
    {
        // An unknown id leaves the prize as it was, with no Init at all.
        if (TQDataManager.instance.Get<MonsterProto>(monsterId) is { } kind) InitEnemy(kind, isWhole);
    }

    public void InitEnemy(MonsterProto kind, bool isWhole = false)
    {
        // An enemy that consists of a single piece is shown as whole, without the caption.
        var isPiece = kind.NumPuzzlePieces > 1 && !isWhole;
        Init("", isPiece ? "Piece" : "", Color.White);
        Sound = TQSoundManager.SecretGiftCollected;
        sprite2D.SpriteName = $"{TQUtil.StripExtensions(kind.ImagePrefix)}Card";
        rarityTag.SpriteName = BattleTag.Of(kind);
        if (isPiece) TQActionManager.Puzzle.OnPieceCollected?.Invoke();
    }

    /// <param name="rankChange">Places gained; a new league counts for more.</param>
    public void InitPvPLeagueReward(int rankChange, string leagueName, bool leagueChanged)
    {
        const string League = " League";
        // The icon is named after the league without its last word: "Gold League" gives
        // "goldicon", and a name without that ending is used whole.
        var name = leagueName.EndsWith(League, StringComparison.Ordinal) ? leagueName[..^League.Length] : leagueName;
        // A new league shows its full name, whatever the rank did. Otherwise 3 gives "+3", -2
        // gives "-2" with the sign that the number brings itself, and 0 gives "Same".
        var (words, color) = leagueChanged ? (leagueName, Color.White)
            : rankChange > 0 ? ($"+{rankChange}", GainPvpPoints)
            : rankChange < 0 ? ($"{rankChange}", LosePvpPoints)
            : ("Same", Color.White);
        Init($"{name.ToLowerInvariant()}icon", words, color);
    }

    void TellRoom(int amount, int noRoom)
    {
        // With 1500 won and 500 without room the tag reads "1,000 FIT"; with 1500 or more without
        // room it reads "NO ROOM". At 0 the tag stays hidden, whatever its text.
        roomTag.Active = noRoom > 0;
        roomLabel.Text = noRoom < amount ? $"{amount - noRoom:#,##0} FIT" : "NO ROOM";
    }

    public void SetToLostPrize() => (background.SpriteName, border.SpriteName) = (LOST_ITEM_BG, LOST_ITEM_BORDER);

    public void SlideIn(Vector2 target)
    {
        // Starts 100 to the right and unseen. The target is in the parent's units, so a row that
        // is scaled down shrinks this way too.
        Place = target + new Vector2(100, 0);
        Alpha = 0;
        Node.MoveTo(target, Slides).With(Ease.OutBack);
        Node.FadeTo(1, Slides);
    }
}
