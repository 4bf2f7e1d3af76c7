/*
 * A reusable row: Init fills it with a member, and the detail screen may later give it another.
 * The gear button opens a strip of options, whose choice depends on the member's status and the
 * player's rank. Whether the strip is open is not stored apart: it is open when settings has
 * children. Show and OnResize arrange the row from that, so options are added or removed before
 * these are called.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One member of a squad, or somebody who wants to be one. Whoever leads the squad has a button here that shows what can be done.</summary>
public sealed class TQClanMemberEntry : Button
{
    public const float High = 84;

    /// <summary>Below this width, strength and score stand one over the other.</summary>
    const float Roomy = 620;

    readonly TQClanDetailScreen listScreen;
    readonly TQChatAvatar avatar = new(64) { Inset = 0 };
    readonly TQOpenProfileButton profileButton = new();
    readonly Label
        nameLabel = new("", Styles.Dark(22)) { HasMarkup = false, Left = 88, Top = 15, Pivot = Pivots.TopLeft, Width = 210, Align = TextAlign.Left },
        leaderLabel = new("", Styles.Small) { Left = 88, Bottom = 16, Pivot = Pivots.BottomLeft };
    readonly IconText
        strengthLabel = new("icon-star", "", Styles.Dark(22), 30) { Pivot = Pivots.Left },
        scoreLabel = new("buildingleaderboard", "", Styles.Dark(22), 36) { Pivot = Pivots.Left };
    readonly Button openSettingsButton = new("greysmallbutton")
    {
        Name = "Options", Right = 12, Size = new(56, 56), PressedShift = new(0, -3), Children = { new Sprite("settingsgear") { Size = new(34, 34), Place = new(0, 3) } },
    };
    readonly Stack settings = new() { Right = 74, Gap = 4, Pivot = Pivots.Right };

    public TQClanMemberEntry(TQClanDetailScreen listScreen) : base("listrow")
    {
        this.listScreen = listScreen;
        (Height, PressedColor, OnClick) = (High, Color.White, () => listScreen.CloseAllOptions());
        openSettingsButton.OnClick = ToggleSettings;
        Children.Add(new Button { Name = "Profile", Left = 12, Size = new(64, 64), Components = { profileButton }, Children = { avatar } });
        foreach (var part in (Widget[])[nameLabel, leaderLabel, strengthLabel, scoreLabel, settings, openSettingsButton]) Children.Add(part);
    }

    public MinimumUserProtoForClans clanMember { get; private set; } = new();

    public bool HasOptions => settings.Children.Any();

    /// <summary>
    /// A new row has a member without a sender, so it matches nobody.
    /// </summary>
    public bool Shows(MinimumUserProtoForClans user) => user.Sender.UserUuid == clanMember.Sender?.UserUuid;

    public void Init(MinimumUserProtoForClans user)
    {
        // Compared before clanMember is replaced, or it would always be true.
        var isSame = Shows(user) && user.ClanStatus == clanMember.ClanStatus;
        clanMember = user;
        Name = user.Sender.Name;
        avatar.Init(user.Sender.AvatarMonsterId);
        profileButton.userUuid = user.Sender.UserUuid;
        nameLabel.Text = user.Sender.Name;
        strengthLabel.Text = TQUtil.CommafyNumber(user.Sender.Strength);
        scoreLabel.Text = TQUtil.CommafyNumber(user.TournamentScore);
        leaderLabel.Text = TQClanManager.StringForClanStatus(user.ClanStatus);
        leaderLabel.Color = user.ClanStatus == UserClanStatus.Requesting ? Styles.Red : Styles.Ink;
        openSettingsButton.Active = TQClanMemberOptionButton.For(user.ClanStatus, listScreen.MyRank).Any();
        // Options stay open through a refresh if person and status are the same. After a
        // promotion, for example, they would no longer fit and are closed.
        if (!isSame || !openSettingsButton.Active) CloseOptions();
    }

    public void CloseOptions()
    {
        if (!HasOptions) return;
        foreach (var option in settings.Children.ToArray()) option.Destroy();
        Show(false);
    }

    void ToggleSettings()
    {
        // This row is left out, so that the check below still sees whether it was open and a
        // second tap closes it.
        listScreen.CloseAllOptions(except: this);
        if (HasOptions)
        {
            CloseOptions();
            return;
        }
        foreach (var (mode, isGood) in TQClanMemberOptionButton.For(clanMember.ClanStatus, listScreen.MyRank)) settings.Children.Add(new TQClanMemberOptionButton(this, listScreen, mode, isGood));
        Show(true);
        // Comes after Show, because OnResize sets the greatest width of the strip.
        settings.Reposition();
        settings.Alpha = 0;
        settings.Node.FadeTo(1, 0.15f);
    }

    void Show(bool isOpen)
    {
        NormalSprite = isOpen ? "listrowselected" : "listrow";
        // Strength and score give way to the options.
        strengthLabel.Active = scoreLabel.Active = !isOpen;
        OnResize();
    }

    protected override void OnResize()
    {
        base.OnResize();
        var isRoomy = Width >= Roomy;
        // At a width of 800, strength starts at 368 and score at 552, side by side. At 500 they
        // start at 310 and 307, one at 10 and the other at 40 from the top.
        var left = isRoomy ? Width * 0.46f : Width - 190;
        (strengthLabel.Left, strengthLabel.Top) = (left, isRoomy ? (High - 32) / 2 : 10);
        (scoreLabel.Left, scoreLabel.Top) = (isRoomy ? Width * 0.69f : left - 3, isRoomy ? (High - 36) / 2 : 40);
        // The name ends before the open options, or else before the strength. At 500 with closed
        // options that leaves 310 - 96 = 214, and it is never less than 80.
        nameLabel.Width = Math.Max(80, (HasOptions ? Width - 74 - settings.Width * settings.Scale : left) - 96);
        // Where there is little room, the options take the place of the name.
        nameLabel.Active = leaderLabel.Active = isRoomy || !HasOptions;
        // Keeps 74 free for the gear, and on the left 222 for avatar and name, or 86 for the
        // avatar alone. At a width of 500 the options get 340.
        settings.MaxWidth = Width - 74 - (isRoomy ? 222 : 86);
    }
}
