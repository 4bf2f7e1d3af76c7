/*
 * One form serves both founding and editing, and clanEditting decides which: null means founding.
 * InitCreate or InitEdit fills the fields and ends in Show, which carries them over to the
 * controls. The switch and the badge entries report back through ChangeClanType and
 * OnChangeClanIcon, which only alter fields here. SubmitClan checks the form, then either pays and
 * goes on to Found, or goes to Save. The badge grid is built on its own by LayOutBadges, once the
 * panel has a size.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using Texts = Brindlecove.StringConstants.ClanActionsOptions;

namespace Brindlecove;

/// <summary>Founds a squad, or changes the player's own: its name, its rule, and the badges to choose from. What was typed stays until it is founded.</summary>
public sealed class TQClanCreateScreen : Widget
{
    const int Icons = 18, ShortestTag = 3;
    const float Column = 412;

    /// <summary>
    /// Set on creation, and cleared on destruction only if it still points to this screen, so that
    /// a newer one is not lost.
    /// </summary>
    public static TQClanCreateScreen? instance;

    readonly ClanBadge clanIcon = new(132) { Left = 22, Top = 16 };
    readonly InputField
        clanNameBox = Field("Squad Name", 162, 14, 264), clanTagBox = Field("Tag", 162, 84, 264),
        descriptionBox = new("searchfield", Styles.Body) { Placeholder = "Description", PlaceholderColor = Styles.Grey, Left = 14, Top = 164, Width = Column, Bottom = 104, Padding = 22, Multiline = true };
    readonly TQToggleSetting canAnyoneJoinToggle = new(TQToggleSetting.ToggleType.OPEN) { Right = 16 };
    readonly MenuButton submit = new("green") { Right = 14, Bottom = 14, Height = 76 };
    readonly Sprite badgesPanel = new("panel-inset") { Left = Column + 34, Right = 14, Top = 14, Bottom = 104 };
    readonly Grid badges = new() { Pivot = Pivots.Center };
    readonly Sprite selectionBg = new("cardselected") { Active = false };

    /// <summary>
    /// The squad as it was when editing began. CanGoBack compares the form with it; null means that
    /// a new squad is being founded.
    /// </summary>
    FullClanProto? clanEditting;
    int currClanIconId = 1;

    public TQClanCreateScreen()
    {
        submit.OnClick = SubmitClan;
        submit.Left = badgesPanel.Left;
        badgesPanel.Children.Add(new Node("Selection") { Children = { selectionBg } });
        badgesPanel.Children.Add(badges);
        foreach (var part in (Widget[])[clanIcon, clanNameBox, clanTagBox, descriptionBox, badgesPanel, submit]) Children.Add(part);
        Children.Add(new Sprite("listrow")
        {
            Left = 14, Bottom = 14, Size = new(Column, 76), Children = { new Label("Anyone can join", Styles.Dark(22)) { Left = 20, Pivot = Pivots.Left }, canAnyoneJoinToggle },
        });
    }

    public Action? OnBack { get; set; }

    /// <summary>
    /// The opposite of RequestToJoinRequired. That is why CanGoBack takes a difference between the
    /// two as unchanged.
    /// </summary>
    public bool IsOpenClan { get; private set; } = true;

    /// <summary>Nothing was changed that could be lost.</summary>
    public bool CanGoBack => clanEditting is not { } clan
        || currClanIconId == clan.ClanIconId && Description == clan.Description && IsOpenClan != clan.RequestToJoinRequired;

    string Description => descriptionBox.Value.Trim();

    static StartupResponseProto.Types.StartupConstants.Types.ClanConstants Limits => TQWhiteboard.constants!.ClanConstants;

    public void InitCreate()
    {
        // Only the remains of an edit are wiped, so a half-typed new squad survives closing and
        // opening again. The check has to come before clanEditting is set to null.
        if (clanEditting is not null) Clear();
        clanEditting = null;
        Show(TQUtil.CommafyNumber(Limits.CoinPriceToCreateClan), "icon-cash", isEditing: false);
    }

    public void InitEdit(FullClanProto clan)
    {
        // The fields are overwritten with the squad's values, so a draft for a new squad is lost
        // here.
        clanEditting = clan;
        (clanNameBox.Value, clanTagBox.Value, descriptionBox.Value) = (clan.Name, clan.Tag, clan.Description);
        (IsOpenClan, currClanIconId) = (!clan.RequestToJoinRequired, clan.ClanIconId);
        Show("Save", "", isEditing: true);
    }

    /// <summary>For the switch: turns the rule around, and tells what it is then.</summary>
    public bool ChangeClanType() => IsOpenClan = !IsOpenClan;

    public void SubmitClan()
    {
        if (!IsComplete()) return;
        if (clanEditting is not null)
        {
            // An edit without changes sends nothing and just goes back.
            if (CanGoBack) OnBack?.Invoke();
            else Save();
            return;
        }
        // Pay is handed this method as well as Found, so everything here is read from the fields
        // anew at each run. Found receives the cash and gems to send along.
        TQResourceManager.instance!.Pay(ResourceType.Cash, Limits.CoinPriceToCreateClan, SubmitClan, Found);
    }

    /// <summary>Goes back, after asking about what was changed and not saved.</summary>
    public void Leave(Action back)
    {
        // With unsaved changes, back runs only from the first choice. The second saves and stays
        // on this screen, and if the form is incomplete it only shows the error.
        if (CanGoBack) back();
        else TQPopupManager.CreatePopup(Texts.SAVE_HEADER, Texts.SAVE_MESSAGE, [Texts.BACK, Texts.SAVE], ["greymenuoption", "orangemenuoption"],
        [
            () =>
            {
                Close();
                back();
            },
            () =>
            {
                Close();
                if (IsComplete()) Save();
            },
        ], "orange", b_localiseText: false, topCloseButton: false);

        static void Close() => TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        instance = this;
    }

    protected override void OnDestroy()
    {
        if (instance == this) instance = null;
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.UI.OnChangeClanIcon, OnChangeClanIcon);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        LayOutBadges();
    }

    protected override void OnResize()
    {
        base.OnResize();
        LayOutBadges();
    }

    void OnChangeClanIcon(int iconId)
    {
        // Kept here only until the form is submitted; nothing is sent yet.
        currClanIconId = iconId;
        clanIcon.Show(iconId);
    }

    void Found(int cash, int gems)
    {
        // The button waits until the answer comes. If founding fails, the typed text stays for
        // another try.
        submit.Waits = true;
        TQClanManager.instance!.CreateClan(new()
        {
            Name = clanNameBox.Value.Trim(), Tag = clanTagBox.Value.Trim(), Description = Description, RequestToJoinClanRequired = !IsOpenClan, ClanIconId = currClanIconId,
        }, cash, gems, isDone =>
        {
            submit.Waits = false;
            if (isDone) Clear();
        });
    }

    void Save()
    {
        submit.Waits = true;
        // Name and tag are not among the new values, and Show locks their boxes while editing.
        // Whatever the answer is, it only ends the waiting.
        TQClanManager.instance!.EditClan(clanEditting!, Description, !IsOpenClan, currClanIconId, _ => submit.Waits = false);
    }

    // The first thing that is wrong is told.
    bool IsComplete()
    {
        // Checked on trimmed text in the order name, tag, description. A tag of "AB " counts as 2
        // and is refused, as at least 3 are needed.
        var wrong = clanNameBox.Value.Trim().Length == 0 ? "Attempting to create clan with inappropriate clan name length."
            : clanTagBox.Value.Trim().Length < ShortestTag ? "Attempting to create clan with inappropriate clan tag length."
            : Description.Length == 0 ? "Attempting to create clan with inappropriate clan description." : null;
        if (wrong is not null) TQActionManager.Popup.DisplayRedError?.Invoke(wrong);
        return wrong is null;
    }

    void Clear()
    {
        // Resets values only. The badge and the switch follow at the next Show.
        clanNameBox.Value = clanTagBox.Value = descriptionBox.Value = "";
        (IsOpenClan, currClanIconId) = (true, 1);
    }

    void Show(string does, string icon, bool isEditing)
    {
        (clanNameBox.CharacterLimit, clanTagBox.CharacterLimit, descriptionBox.CharacterLimit) = (Limits.MaxCharLengthForClanName, Limits.MaxCharLengthForClanTag, Limits.MaxCharLengthForClanDescription);
        clanNameBox.Usable = clanTagBox.Usable = !isEditing;
        clanNameBox.Alpha = clanTagBox.Alpha = isEditing ? 0.6f : 1;
        (submit.Text, submit.Icon) = (does, icon);
        // The controls are set from the fields, so both Init methods must have filled these
        // before.
        canAnyoneJoinToggle.SetToggle(IsOpenClan);
        clanIcon.Show(currClanIconId);
        MarkBadge();
    }

    // As many in a line as lets them be as large as possible.
    void LayOutBadges()
    {
        // Without a size there is nothing to divide. Enabling and resizing both call this, so the
        // layout follows once the width is known.
        if (!IsRunning || badgesPanel.Width <= 0) return;
        var room = badgesPanel.Size - new Vector2(16, 12);
        var (best, side) = (1, 0f);
        for (var columns = 2; columns <= Icons; columns++)
        {
            // The rows are 18 / columns rounded up. In a room of 400 x 300, 5 columns need 4 rows
            // and give min(80, 75 * 0.92) = 69, while 6 columns give only 66.7, so 5 wins. On a
            // tie the smaller number of columns stays.
            var fits = Math.Min(room.X / columns, room.Y / ((Icons + columns - 1) / columns) * 0.92f);
            if (fits > side) (best, side) = (columns, fits);
        }
        // The entries are made once, at the first layout; later calls only place and scale them.
        if (badges.Node.Children.Count == 0)
            for (var id = 1; id <= Icons; id++) TQPoolManager.instance.Get<TQPickIconEntry>(TQPickIconEntry.Template, badges.Node).Init(id, selectionBg.Node);
        (badges.MaxPerLine, badges.CellWidth, badges.CellHeight) = (best, room.X / best, room.Y / ((Icons + best - 1) / best));
        // A side of 88 means full size. A side of 69 scales to 0.78, and from 105.6 on the scale
        // stays at 1.2.
        foreach (var badge in badges.Node.Children) badge.Scale = new(Math.Min(1.2f, side / 88), Math.Min(1.2f, side / 88), 1);
        selectionBg.Size = new(92, 102);
        badges.Reposition();
        // Show may have run before there were entries, and then its mark reached none. So the
        // chosen badge is marked again here.
        MarkBadge();
    }

    void MarkBadge()
    {
        foreach (var badge in badges.Node.Children)
            if (badge.Get<TQPickIconEntry>() is { } entry && entry.iconId == currClanIconId) entry.Mark();
    }

    static InputField Field(string placeholder, float left, float top, float width) =>
        new("searchfield", Styles.Body) { Placeholder = placeholder, PlaceholderColor = Styles.Grey, Left = left, Top = top, Size = new(width, 60), Padding = 22 };
}
