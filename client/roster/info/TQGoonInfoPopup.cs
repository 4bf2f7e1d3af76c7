/*
 * Shows one monster in a popup window, with tabs for its stats and its research. Open builds the
 * popup, opens the window and then calls Init, which fills every part. The lock and avatar buttons
 * appear only for the local user's own monsters, and both may ask before they act. ShowButtons
 * redraws them from the current state, in Init and whenever OnMonsterListChanged is heard.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// All about one Zindle, whoever owns it: what it can do, and what of that research adds. The player's own can be locked here, and become
/// the player's avatar.
/// </summary>
public sealed class TQGoonInfoPopup : Component
{
    public const string RESTRICTED_SPRITENAME = "lockedactive", UNRESTRICTED_SPRITENAME = "lockedinactive", LOCK_MOBSTER_KEY = "SAVE_KEY_LOCK_MOBSTER";

    readonly PopupWindow window = new("", PopupWindow.Large) { Name = "ZindleInfo" };
    readonly Podium mobsterSprite = new(364, 380) { Left = 32, Top = 62 };
    readonly Sprite qualitySprite = new() { Left = 44, Top = 74 };
    readonly Label powerAmount = new("", Styles.Heading), strengthLabel = new("", Styles.Dark(26).In(Styles.Green));
    readonly Button avatarButton = new("avatarinactive") { Name = "Avatar", Left = 32, Bottom = 24 }, restrictedButton = new(UNRESTRICTED_SPRITENAME) { Name = "Lock", Left = 324, Bottom = 24 };
    readonly GoonStats stats = new();
    readonly GoonResearch research = new();

    /// <summary>
    /// Is null between the window's opening and Init. ShowButtons can be called in that gap, so
    /// both sprite methods accept null.
    /// </summary>
    PZMonster? currMonster;

    /// <summary>
    /// Runs once, before the first popup is made, so that the element code Init writes into the
    /// ribbon is already known as a picture. Elements without a sign are not registered.
    /// </summary>
    static TQGoonInfoPopup()
    {
        foreach (var element in Enum.GetValues<Element>())
            if (GoonCardArt.SignOf(element) is { Length: > 0 } sign) TextPictures.Add(CodeOf(element), sign);
    }

    TQGoonInfoPopup()
    {
        avatarButton.OnClick = SetMobsterAsAvatar;
        restrictedButton.OnClick = LockMobster;
        foreach (var part in (Widget[])[mobsterSprite, qualitySprite, avatarButton, restrictedButton]) window.Children.Add(part);
        window.Children.Add(new Widget
        {
            Left = 104, Bottom = 24, Size = new(220, 72),
            Children = { new Stack(Arrangement.Vertical) { Gap = -4, Children = { powerAmount, new Stack { Gap = 6, Children = { new Sprite("icon-star") { Height = 32 }, strengthLabel } } } } },
        });
        window.Children.Add(new Sprite("itemsquare") { Left = 416, Right = 28, Top = 116, Bottom = 24, Children = { new TabRow { Tabs = { { "Stats", "icon-star", stats.Node }, { "Research", "buildingresearch", research.Node } } }, stats, research } });
        // The popup is a component of its own window.
        window.Components.Add(this);
    }

    /// <summary>The player has been told once what a lock is good for.</summary>
    public static bool lockConfirmationShown => Preferences.GetInt(LOCK_MOBSTER_KEY) == 1;

    public static void Open(PZMonster zindle)
    {
        var popup = new TQGoonInfoPopup();
        popup.window.Open();
        popup.Init(zindle);
    }

    public void Init(PZMonster monster)
    {
        currMonster = monster;
        var kind = monster.monster;
        window.Ribbon.Text = $"{CodeOf(kind.MonsterElement)}   {kind.DisplayName}(L{monster.level}/{monster.maxLevelInfo.Lvl})";
        mobsterSprite.Show(kind);
        // Lower case by invariant rules keeps the sprite's name the same under every system
        // language. A quality that reads Rare would give battleraretag.
        qualitySprite.SpriteName = $"battle{kind.Quality}tag".ToLowerInvariant();
        // Without a user record, strength and cost are worked out from the level instead of taken
        // from the monster's totals.
        strengthLabel.Text = TQUtil.CommafyNumber(monster.userMonster is null ? monster.StrengthAtLevel(monster.level) : monster.totalStrength);
        powerAmount.Text = $"{(monster.userMonster is null ? monster.CostAtLevel(monster.level) : monster.teamCost)} Power";
        stats.Show(monster);
        research.UpdateForApplicableResearch(monster);
        avatarButton.Active = restrictedButton.Active = IsOwn(monster);
        ShowButtons();
    }

    // The two buttons

    public void LockMobster()
    {
        // Unlocking never asks, and neither does locking once the key is stored. The key is
        // written together with the lock in the callback, so until that has run once, each attempt
        // to lock asks again.
        if (lockConfirmationShown || currMonster!.restricted) FlipRestricted();
        else TQPopupManager.Ask("Lock Hero?", "Locking this Hero will prevent you from accidentally selling, sacrificing in enhancement, or donating them.", "Lock", () =>
        {
            currMonster.restricted = true;
            Preferences.Set(LOCK_MOBSTER_KEY, 1);
        });
    }

    public void FlipRestricted() => currMonster!.restricted = !currMonster.restricted;

    public void SetMobsterAsAvatar()
    {
        // Held in a local, so the name in the question and the id that is sent belong to the same
        // kind, even if currMonster changes in between.
        var kind = currMonster!.monster;
        if (IsAvatar(kind)) return;
        TQPopupManager.Ask(TQLocalizationManager.Get("Set Avatar?"), string.Format(TQLocalizationManager.Get("Would you like to make {0} your avatar?"), kind.DisplayName), "Yup!", () =>
        {
            TQMonsterManager.instance!.Run(TQMonsterManager.instance.SetMobsterAsAvatar(kind.MonsterId));
            SetAvatarSprite();
        });
    }

    // The lock has changed, or the server has refused one of the two.
    protected override void Listen() => Hear(ref TQActionManager.Goon.OnMonsterListChanged, ShowButtons);

    protected override void OnEnable() => TQActionManager.GoonInfo.OnGoonInfoPopupStatus?.Invoke(true);

    protected override void OnDisable() => TQActionManager.GoonInfo.OnGoonInfoPopupStatus?.Invoke(false);

    void ShowButtons()
    {
        SetAvatarSprite();
        SetLockSprite();
    }

    void SetAvatarSprite()
    {
        if (currMonster is null) return;
        var isAvatar = IsAvatar(currMonster.monster);
        avatarButton.NormalSprite = isAvatar ? "avataractive" : "avatarinactive";
        // The button is disabled while this kind is the avatar, and without this line it would not
        // be sure to show the active picture then.
        avatarButton.DisabledSprite = avatarButton.NormalSprite;
        avatarButton.Usable = !isAvatar;
    }

    void SetLockSprite() => restrictedButton.NormalSprite = currMonster is { restricted: true } ? RESTRICTED_SPRITENAME : UNRESTRICTED_SPRITENAME;

    /// <summary>
    /// Without a local user the left side is null, which equals no id, so no kind counts as the
    /// avatar.
    /// </summary>
    static bool IsAvatar(MonsterProto kind) => TQWhiteboard.localUser?.AvatarMonsterId == kind.MonsterId;

    /// <summary>
    /// A monster without a user record is nobody's own. The UUIDs are compared regardless of case,
    /// so the same id written in capitals still matches.
    /// </summary>
    static bool IsOwn(PZMonster monster) =>
        monster.userMonster is { } record && string.Equals(record.UserUuid, TQWhiteboard.localUser?.UserUuid, StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Takes the first letter of the element's name in lower case: one called Fire would give (f).
    /// The static constructor and the ribbon must both use this method, or the code would not be
    /// found as a picture. Elements with the same initial would share a code.
    /// </summary>
    static string CodeOf(Element element) => $"({char.ToLowerInvariant($"{element}"[0])})";
}
