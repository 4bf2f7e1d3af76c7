using Engine;

namespace Brindlecove;

/// <summary>The red cross at the corner.</summary>
public sealed class CloseButton : Button
{
    public CloseButton() : base("closebutton") => PressedSprite = "closebuttonpressed";
}

/// <summary>The blue arrow back to where the player came from.</summary>
public sealed class BackButton : Button
{
    public BackButton() : base("backbutton") => PressedSprite = "backbuttonpressed";
}
