using Engine;

namespace Brindlecove;

/// <summary>A tap shows the player whom something is about.</summary>
public sealed class TQOpenProfileButton : Component, IClick
{
    /// <summary>It stands for the player.</summary>
    public bool self;

    public string userUuid = "";

    public void OnClick()
    {
        var uuid = self ? TQWhiteboard.localMup?.UserUuid ?? "" : userUuid;
        if (uuid.Length > 0 && !TQTutorialManager.IsOn) TQProfilePopup.Open(uuid);
    }
}
