/*
 * Draws one ranked player as a row that UpdateDetails can fill again at any time. It also
 * remembers whether the row is about the local player, so that a newly chosen avatar is shown at
 * once without asking for the ranking again.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One player in the ranking. The first three places shine.</summary>
public sealed class TQLeaderboardItem : Button
{
    public const float Wide = 456;

    /// <summary>
    /// The rank is the index, so the empty first entry keeps rank 1 at index 1.
    /// </summary>
    static readonly string[] places = ["", "1stplace", "2ndplace", "3rdplace"];

    readonly Sprite RankBG = new() { Left = 8, Size = new(50, 50) }, StarImage = new("icon-star") { Left = 102, Bottom = 2, Size = new(24, 24) };
    /// <summary>
    /// Names are shown letter by letter, since a player's name may hold signs that would be read as
    /// markup.
    /// </summary>
    readonly Label RankLabel = new("", Styles.Dark(22)) { Width = 50 }, NameLabel = new("", Styles.Body) { HasMarkup = false, Left = 130, Pivot = Pivots.Left, Width = Wide - 244, Align = TextAlign.Left }, ScoreLabel = new("", Styles.Dark(24)) { Right = 18, Pivot = Pivots.Right };
    readonly TQChatAvatar avatar = new(50) { Left = 66 };
    readonly Sprite chosen = new("listrowselected") { Inset = 0, Active = false };

    bool isMe;

    public TQLeaderboardItem() : base("")
    {
        Size = new(Wide, 60);
        foreach (var part in (Widget[])[chosen, RankBG, RankLabel, avatar, StarImage, NameLabel, ScoreLabel]) Children.Add(part);
    }

    /// <summary>Whoever it is about is shown beside the list.</summary>
    public bool IsChosen { set => chosen.Active = value; }

    public void UpdateDetails(int rank, long score, MinimumUserProto player, bool isMarked)
    {
        // Rank 2 gives "2ndplacebg" and "2ndplaceicon", while rank 4 gives empty names for both.
        var place = rank is > 0 and <= 3 ? places[rank] : "";
        (NormalSprite, RankBG.SpriteName) = place.Length > 0 ? ($"{place}bg", $"{place}icon") : ("", "");
        RankLabel.Text = TQUtil.CommafyNumber(rank);
        // The badge begins at 8 and is 50 wide, so its middle is 33 from the left edge, or -195
        // from the row's middle. On a badge the number sits 2 higher.
        RankLabel.Place = new(-Wide / 2 + 33, place.Length > 0 ? 2 : 0);
        NameLabel.Text = TQUtil.FullNameWithClanTag(player.Name, player.Clan?.Tag);
        ScoreLabel.Text = TQUtil.CommafyNumber(score);
        StarImage.Active = isMarked;
        avatar.Init(player.AvatarMonsterId);
        isMe = player.UserUuid == TQWhiteboard.localMup?.UserUuid;
    }

    void OnAvatarChosen(int zindle)
    {
        if (isMe) avatar.Init(zindle);
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.UI.AvatarMonsterUpdated, OnAvatarChosen);
    }
}
