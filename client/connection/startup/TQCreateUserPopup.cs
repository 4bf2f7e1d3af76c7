/*
 * Builds the window that asks for a name, and carries the name to the server. The button and the
 * input field both lead to OnSubmit, which checks the name here first and then runs
 * SendUsernameRequest. That routine holds the load lock while it waits for the reply. Success
 * starts a quick start-up on ZIVLoader and closes the popups; a refusal shows a banner and leaves
 * the window open for another try. TQWhiteboard.constants must be there before a name is checked.
 */
using Com.Sorvik.Proto;
using Engine;
using Popup = Brindlecove.TQActionManager.Popup;

namespace Brindlecove;

/// <summary>Asks a new player for a name. Once the server agrees, the player's state comes anew, without leaving the town.</summary>
public sealed class TQCreateUserPopup : Component
{
    /// <summary>
    /// Used by the check here and for the server's refusals, so that the player reads the same
    /// words either way.
    /// </summary>
    const string Vulgar = "Please refrain from using vulgar language within this game!", Empty = "Your name cannot be empty";

    public required InputField inputLabel { get; init; }
    public required TQActionButton submitButton { get; init; }
    public required TQLoadLock loadLock { get; init; }

    /// <summary>Words that no name may hold, in small letters.</summary>
    public string[] swearWords = ["fuck", "shit", "cunt", "bitch", "nigger", "faggot", "whore", "nazi", "hitler"];

    /// <summary>
    /// The field, button and spinner are made before the window because the lock and the popup
    /// component need them as well.
    /// </summary>
    public static PopupWindow Make()
    {
        var field = new InputField("searchfield", Styles.Body) { Name = "Name", Placeholder = "Your name", Size = new(288, 48), Place = new(96, 16), Components = { new TQSelectInputOnEnable() } };
        var submit = new TQActionButton();
        var spinner = new Spinner { Place = new(96, -66), Active = false };
        var window = new PopupWindow("Welcome!", new(576, 288))
        {
            Children =
            {
                new Sprite("guidehappy") { Left = 24, Bottom = 16, Pivot = Pivots.BottomLeft, Width = 190 },
                new Label("What shall the town call you?", Styles.Body) { Place = new(96, 68) },
                field, spinner,
                new MenuButton("green", "Done") { Place = new(96, -66), Components = { submit } },
            },
        };
        // There is no way out without a name: the window goes when CloseAllPopups is raised after
        // a success.
        window.Close.Active = false;
        var loadLock = new TQLoadLock { loadingSprite = spinner.Node, disableWhileLocked = { submit.Node }, disableColliderWhileLocked = { field } };
        window.Components.Add(loadLock);
        window.Components.Add(new TQCreateUserPopup { inputLabel = field, submitButton = submit, loadLock = loadLock });
        return window;
    }

    protected override void OnCreate()
    {
        submitButton.onClick = OnSubmit;
        inputLabel.OnSubmit = _ => OnSubmit();
    }

    void OnSubmit()
    {
        var name = inputLabel.Value;
        // An empty field is passed over without a banner, and a submit during the wait for a reply
        // neither validates nor sends again.
        if (name.Length > 0 && !loadLock.locked && validateUserName(name)) Run(SendUsernameRequest(name));
    }

    /// <summary>Whether the name may be asked for; if not, a banner says why.</summary>
    public bool validateUserName(string userName)
    {
        // Both bounds are allowed lengths: with 3 and 15, names of 3 and 15 characters pass, those
        // of 2 and 16 do not.
        var (least, most) = (TQWhiteboard.constants!.MinNameLength, TQWhiteboard.constants.MaxNameLength);
        // The first fault found is the one shown. All is also true for an empty string, so no
        // letters and only spaces both count as empty. Swear words are found inside longer words
        // too.
        var fault = userName.All(letter => letter == ' ') ? Empty
            : userName.Length < least ? $"Your name must be at least {least} character{(least == 1 ? "" : "s")}"
            : userName.Length > most ? $"Your name must be less than {most} characters"
            : swearWords.Any(userName.ToLowerInvariant().Contains) ? Vulgar
            : null;
        if (fault is null) return true;
        Popup.DisplayRedError?.Invoke(fault);
        return false;
    }

    IEnumerator<Wait> SendUsernameRequest(string username)
    {
        TQUIManager.instance!.dontShowStartupPopups = true;
        var network = UWSNetworkManager.Instance;
        var tag = network.SendRequest(new SetUserNameRequestProto
        {
            Sender = TQWhiteboard.localMup,
            Username = username,
            FacebookId = TQFacebookManager.accountOfPlayer,
            StructsJustBuilt = { TQBuildingManager.buildingsBuiltInTutorial.Select(Built) },
        }, EventProtocolRequest.CSetUserNameEvent);
        loadLock.Lock();
        // Only a reply ends this wait; a lost connection is left to the offer to reconnect.
        yield return network.Answer(tag);

        // A reply of another kind comes back as null and is treated as a refusal.
        var status = network.GetResponse<SetUserNameResponseProto>(tag)?.Status ?? ResponseStatus.FailOther;
        // Unlocked before the status is looked at, so that a refused player can try another name.
        loadLock.Unlock();
        if (status == ResponseStatus.Success)
        {
            TQTutorialManager.instance?.OnUsernameEnter();
            // Somewhere that does not close with this popup.
            ZIVLoader.instance!.Run(ZIVLoader.QuickStartupRequest());
            Popup.CloseAllPopups?.Invoke();
        }
        else Popup.DisplayRedError?.Invoke(status switch
        {
            ResponseStatus.FailNotValidLanguage => Vulgar,
            ResponseStatus.FailNameTaken => "Sorry, This name is already in use.",
            ResponseStatus.FailNoContentSent => Empty,
            _ => $"{status}",
        });
    }

    /// <summary>
    /// Truncate cuts the fraction off towards zero, so a building at 4.7 is sent as 4.
    /// </summary>
    static TutorialStructProto Built(TQBuilding building) => new()
    {
        StructId = building.combinedProto!.structId,
        Coordinate = new() { X = MathF.Truncate(building.groundPos.X), Y = MathF.Truncate(building.groundPos.Y) },
    };
}
