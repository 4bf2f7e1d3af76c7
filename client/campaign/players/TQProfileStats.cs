/*
 * Lays out a player's achievements from the user record the server sent. Init fills all parts in
 * one go and ends in ShowAvatar, which the profile card also calls by itself when the local player
 * picks another avatar. The squad's uuid is kept from Init until a tap on the squad, which closes
 * the popups and opens the squad's details.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What a player has achieved: league and place, squad, strength and victories.</summary>
public sealed class TQProfileStats : Widget
{
    readonly Sprite avatarMobsterFrame = new() { Left = 20, Top = 20, Size = new(210, 336) }, avatarMobsterSprite = new();
    readonly Sprite pvpRibbon = new() { Left = 244, Top = 16, Width = 226 }, pvpIcon = new() { Left = 262, Top = 74, Size = new(80, 80) }, clanLogo = new() { Left = 266, Top = 172, Height = 64 };
    /// <summary>
    /// A tap area lying over the squad's logo and name; it is added after both.
    /// </summary>
    readonly Button showClan = new() { Name = "Squad", Left = 250, Top = 164, Size = new(220, 80) };
    string clanUuid = "";
    readonly Label
        pvpLeagueName = new("", Styles.White(20)) { Place = new(0, 4), Width = 160 }, pvpLeaguePlace = new("", Styles.Dark(46)) { Left = 352, Top = 80, Width = 108 },
        clanName = new("", Styles.Dark(24)) { HasMarkup = false, Left = 338, Top = 172, Size = new(130, 64), Wraps = true, Align = TextAlign.Left };
    readonly Fact strength = new("icon-star", "Strength", "") { Left = 250, Top = 262, Width = 216 }, wins = new("icon-sword", "Wins", "") { Left = 250, Top = 312, Width = 216 };

    public TQProfileStats()
    {
        pvpRibbon.Children.Add(pvpLeagueName);
        avatarMobsterFrame.Children.Add(avatarMobsterSprite);
        avatarMobsterFrame.Children.Add(new Sprite("youwonitemborder") { Inset = -5 });
        showClan.OnClick = ShowClan;
        foreach (var part in (Widget[])[avatarMobsterFrame, pvpRibbon, pvpIcon, pvpLeaguePlace, clanLogo, clanName, showClan, strength, wins]) Children.Add(part);
    }

    public void Init(FullUserProto user)
    {
        // Without league info the id is 0, and LeagueOf gives the first league if it finds none
        // under that id.
        var league = PvPUtil.LeagueOf(user.PvpLeagueInfo?.LeagueId ?? 0);
        pvpRibbon.SpriteName = $"prof{TQSpriteUtil.ribbonsForLeague[league.ImgPrefix]}";
        pvpIcon.SpriteName = $"{league.ImgPrefix}icon";
        pvpLeagueName.Text = league.LeagueName;
        // The colour is a piece of text put before the place, so both go into the label as one
        // string. Without league info the rank counts as 100.
        pvpLeaguePlace.Text = TQColors.PlayerLeagueColor[league.LeagueId] + PvPUtil.Place(user.PvpLeagueInfo?.Rank ?? 100);
        // A squad with an empty uuid counts as none, so the button, logo, name and colour below
        // all follow from this one test.
        var clan = user.Clan is { ClanUuid.Length: > 0 } squad ? squad : null;
        clanUuid = clan?.ClanUuid ?? "";
        showClan.Active = clan is not null;
        clanLogo.SpriteName = clan is null ? "" : $"clanicon{clan.ClanIconId}";
        clanName.Text = clan?.Name ?? "No Clan";
        // Without a logo the name moves left to where the logo would begin.
        clanName.Left = clan is null ? 266 : 338;
        clanName.Color = clan is null ? Styles.Ink : Styles.Blue;
        strength.Value.Text = $"{user.TotalStrength}";
        wins.Value.Text = $"{user.PvpLeagueInfo?.BattlesWon ?? 0}";
        ShowAvatar(user.AvatarMonsterId);
    }

    void ShowClan()
    {
        // Comes before the opening, so that the squad's details are not closed along with the
        // rest.
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        TQClanPopup.Instance.ShowClanDetails(clanUuid);
    }

    public void ShowAvatar(int zindle)
    {
        // An id with no Zindle behind it leaves the frame and the picture as they were.
        if (TQDataManager.instance.Get<MonsterProto>(zindle) is not { } kind) return;
        avatarMobsterFrame.SpriteName = $"card-back-{kind.MonsterElement}".ToLowerInvariant();
        TQSpriteUtil.instance?.SetSprite(kind.ImagePrefix, $"{kind.ImagePrefix}Character", avatarMobsterSprite, after: () => avatarMobsterSprite.Within(190, 290));
    }
}
