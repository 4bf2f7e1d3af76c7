using Com.Sorvik.Proto;
using Engine;
using Popup = Brindlecove.TQActionManager.Popup;

namespace Brindlecove;

/// <summary>Asks a new player for a name, and once the server agrees starts the game anew with it, without leaving the town.</summary>
public sealed class TQCreateUserPopup(InputField input, Button submitButton, TQLoadLock loadLock) : Component
{
    const string Vulgar = "Please refrain from using vulgar language within this game!";

    /// <summary>Words that no name may hold, in small letters.</summary>
    public string[] swearWords = ["fuck", "shit", "cunt", "bitch", "nigger", "faggot", "whore", "rapist", "nazi", "hitler"];

    protected override void OnEnable() => submitButton.OnClick += OnSubmit;

    protected override void OnDisable() => submitButton.OnClick -= OnSubmit;

    void OnSubmit()
    {
        var name = input.Value;
        if (name.Length > 0 && submitButton.Usable && validateUserName(name)) Run(SendUsernameRequest(name));
    }

    /// <summary>Whether the name may be asked for; if not, a banner says why.</summary>
    public bool validateUserName(string userName)
    {
        var (least, most) = (TQWhiteboard.constants!.MinNameLength, TQWhiteboard.constants.MaxNameLength);
        var fault = userName.All(letter => letter == ' ') ? "Your name cannot be empty"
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
        var network = UWSNetworkManager.Instance;
        submitButton.Usable = false;
        var tag = network.SendRequest(new SetUserNameRequestProto
        {
            Sender = TQWhiteboard.localMup,
            Username = username,
            FacebookId = TQFacebookManager.loggedInUserId ?? "",
            StructsJustBuilt = { TQBuildingManager.buildingsBuiltInTutorial.Select(Built) },
        }, EventProtocolRequest.CSetUserNameEvent);
        loadLock.Lock();
        yield return network.Answer(tag);

        var status = network.GetResponse<SetUserNameResponseProto>(tag)?.Status ?? ResponseStatus.FailOther;
        loadLock.Unlock();
        if (status == ResponseStatus.Success)
        {
            TQTutorialManager.instance?.OnUsernameEnter();
            Popup.CloseAllPopups?.Invoke();
            // Somewhere that does not close with this popup.
            ZIVLoader.instance!.Run(ZIVLoader.QuickStartupRequest());
            yield break;
        }
        Popup.DisplayRedError?.Invoke(status == ResponseStatus.FailNotValidLanguage ? Vulgar : $"{status}");
        submitButton.Usable = true;
    }

    static TutorialStructProto Built(TQBuilding building) => new()
    {
        StructId = building.combinedProto!.structId,
        Coordinate = new() { X = MathF.Truncate(building.groundPos.X), Y = MathF.Truncate(building.groundPos.Y) },
    };
}
