/*
 * Draws one row for a ClanHelp that stays the same for the life of the cell. The constructor lays
 * out the fixed parts; Refresh fills in the rest and has to follow construction and each change,
 * which TQClanHelpScreen sees to in ReloadTable.
 */
using Engine;

namespace Brindlecove;

/// <summary>One request for help: who wants what, how many have helped, and a button as long as the player can.</summary>
public sealed class TQClanHelpCell : Sprite
{
    public const float High = 128;

    /// <summary>
    /// ButtonRoom is the button's margin of 14, its width of 124 and a gap of 10.
    /// </summary>
    const float Left0 = 100, ButtonRoom = 148;

    readonly Label actionLabel = new("", Styles.Small) { HasMarkup = false, Left = Left0, Right = 14, Top = 42, Align = TextAlign.Left };
    readonly Bar progressBar = new() { Left = Left0, Right = 14, Bottom = 18, Height = 32 };
    readonly Sprite helpedSprite = new("readyforupgradebigcheck") { Right = 52, Bottom = 10, Size = new(48, 48) };
    readonly MenuButton helpButton = new("green", "Help") { Right = 14, Bottom = 8, Size = new(124, 52) };

    public TQClanHelpCell(ClanHelp help) : base("listrow")
    {
        (currHelp, Name, Height) = (help, help.Requester.Name, High);
        var avatar = new TQChatAvatar(72) { Left = 14 };
        avatar.Init(help.Requester.AvatarMonsterId);
        // Needs no callback, because GiveClanHelps publishes the change and the screen then
        // refreshes its rows.
        helpButton.OnClick = () => currHelp.HelpClicked(null);
        foreach (var part in (Widget[])[avatar, new Label(help.Requester.Name, Styles.Dark(22)) { HasMarkup = false, Left = Left0, Right = 14, Top = 10, Align = TextAlign.Left }, actionLabel, progressBar, helpedSprite, helpButton])
            Children.Add(part);
    }

    public ClanHelp currHelp { get; }

    public void Refresh()
    {
        // At most one of the two shows, as neither kind of ClanHelp reports both for the same
        // player.
        var me = TQWhiteboard.localMup?.UserUuid ?? "";
        (helpButton.Active, helpedSprite.Active) = (currHelp.CanHelpForUserUuid(me), currHelp.HasHelpedForUserUuid(me));
        actionLabel.Text = currHelp.HelpString;
        progressBar.Right = helpButton.Active || helpedSprite.Active ? ButtonRoom : 14;
        // MaxHelpers is 0 for a request made from a notice, which must not be divided by; 2 of 5
        // gives 0.4.
        progressBar.Value = currHelp.MaxHelpers > 0 ? (float)currHelp.NumHelpers / currHelp.MaxHelpers : 0;
        progressBar.Text = $"{currHelp.NumHelpers}/{currHelp.MaxHelpers}";
    }
}
