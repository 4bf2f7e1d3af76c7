/*
 * Draws a 40-unit-high plate with an icon at its left end and a number that starts at "0". The
 * resource constructor gets its icon from IconOf, lets the icon constructor build everything, and
 * only then hangs the component on Amount.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>How much the player has of something: its picture and the number on a dark plate.</summary>
public sealed class WalletPlace : Sprite
{
    public WalletPlace(ResourceType resource, float width = 160) : this(IconOf(resource), width) =>
        Amount.Components.Add(new TQResourceAmountLabel { resource = resource });

    public WalletPlace(string icon, float width = 160) : base("walletbg")
    {
        Size = new(width, 40);
        Amount = new Label("0", Styles.Number) { Left = 40, Right = 12 };
        Children.Add(Amount);
        // Place counts from the plate's middle: at width 160 it is -72.
        Children.Add(new Sprite(icon) { Place = new(-width / 2 + 8, 0), Height = 48 });
    }

    public Label Amount { get; }

    public static string IconOf(ResourceType resource) => resource switch
    {
        ResourceType.Cash => "icon-cash",
        ResourceType.Oil => "oilicon",
        ResourceType.Gems => "gemicon",
        ResourceType.GachaCredits => "grabchip",
        _ => "nothing",
    };
}
