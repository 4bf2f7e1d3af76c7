/*
 * Keeps one profile window in the popup manager, built on the first call of Open and used again
 * afterwards, with its card loaded anew for each player.
 */
using Engine;

namespace Brindlecove;

/// <summary>Shows a player, over whatever led there.</summary>
public sealed class TQProfilePopup : PopupWindow
{
    readonly TQProfileCard card = new();

    TQProfilePopup() : base("Profile", new(TQProfileCard.Wide, TQProfileCard.High))
    {
        (Frame.SpriteName, Ribbon.Active) = ("", false);
        Children.Add(card);
    }

    public static void Open(string userUuid)
    {
        var popup = (TQPopupManager.instance.popups.profilePopup ??= new TQProfilePopup().Node).Get<TQProfilePopup>()!;
        popup.Open();
        popup.card.Init(userUuid);
    }
}
