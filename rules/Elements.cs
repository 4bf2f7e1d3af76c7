using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Which element hits which. By how much, <c>TQUtil.GetTypeDamageMultiplier</c> knows.</summary>
public static class Elements
{
    static readonly Element[] all = [Element.Fire, Element.Water, Element.Earth, Element.Light, Element.Dark, Element.Rock];

    public static ReadOnlySpan<Element> All => all;

    /// <summary>The element that this one hits hard.</summary>
    public static Element Beaten(Element by) => by switch
    {
        Element.Fire => Element.Earth,
        Element.Earth => Element.Water,
        Element.Water => Element.Fire,
        Element.Light => Element.Dark,
        Element.Dark => Element.Light,
        _ => Element.Rock,
    };

    /// <summary>The element that shrugs this one off. Light and dark hit each other hard all the same: for them it only settles who gets a spare point last.</summary>
    public static Element Unmoved(Element by) => by switch
    {
        Element.Fire => Element.Water,
        Element.Earth => Element.Fire,
        Element.Water => Element.Earth,
        Element.Light => Element.Dark,
        Element.Dark => Element.Light,
        _ => Element.Rock,
    };
}
