using Engine;

namespace Brindlecove;

/// <summary>The red cross at the corner: closes the popup it is on, or all of them.</summary>
public sealed class CloseButton : Button
{
    public CloseButton(bool all = false) : base("closebutton")
    {
        PressedSprite = "closebuttonpressed";
        Closes = new TQClosePopupButton { all = all };
        Components.Add(Closes);
    }

    public TQClosePopupButton Closes { get; }
}

/// <summary>The blue arrow back to where the player came from.</summary>
public sealed class BackButton : Button
{
    public BackButton() : base("backbutton")
    {
        PressedSprite = "backbuttonpressed";
        Components.Add(new TQClosePopupButton { all = false });
    }
}
