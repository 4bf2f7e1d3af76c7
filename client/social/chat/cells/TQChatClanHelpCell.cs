using Engine;

namespace Brindlecove;

/// <summary>How many have helped a squad mate, and the button to be one of them.</summary>
public sealed class TQChatClanHelpCell : TQChatCell
{
    public static readonly TQPrefab Template = new(static () => new TQChatClanHelpCell().Node);

    readonly Bar progressBar = new() { Left = 0, Width = 256, Height = 28 };
    readonly MenuButton helpButton = new("green", "Help") { Right = 0, Size = new(130, 52) };

    ClanHelp? currHelp;

    TQChatClanHelpCell() : base(404, 54)
    {
        helpButton.OnClick = HandleHelpButtonTap;
        Children.Add(progressBar);
        Children.Add(helpButton);
    }

    public void UpdateForClanHelp(ClanHelp help)
    {
        currHelp = help;
        progressBar.Text = $"{help.NumHelpers} / {help.MaxHelpers}";
        progressBar.Value = help.MaxHelpers > 0 ? (float)help.NumHelpers / help.MaxHelpers : 0;
        helpButton.Active = help.CanHelpForUserUuid(TQWhiteboard.localMup?.UserUuid ?? "");
    }

    // It counts at once, and the chat is shown anew. If the server refuses it, the request comes back.
    void HandleHelpButtonTap() => currHelp?.HelpClicked(null);
}
