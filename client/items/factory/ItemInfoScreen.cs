/*
 * Shows one battle item with its picture, texts, owned count and power. The constructor builds the
 * fixed tree once, and Init only swaps the texts and the sprite, so one instance can serve item
 * after item. The popup that holds it wires the click of backButton and decides when the panel is
 * seen.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One battle item: what it does, how many there are, and how much room it takes.</summary>
public sealed class ItemInfoScreen : Widget
{
    readonly Sprite icon = new() { Size = new(140, 140) };
    readonly Label itemName = new("", Styles.Dark(30)), itemDescription = new("", Styles.Body) { Width = 320, Height = 110, Wraps = true, Align = TextAlign.Left };
    readonly Label itemsOwned = new("", Styles.Heading), itemPower = new("", Styles.Heading);

    public ItemInfoScreen()
    {
        Children.Add(new Stack
        {
            Gap = 28,
            Children =
            {
                new Sprite("panel-inset") { Size = new(190, 190), Children = { icon } },
                new Stack(Arrangement.Vertical)
                {
                    Gap = 8, Pivot = Pivots.Left,
                    Children =
                    {
                        itemName, itemDescription,
                        new Stack { Gap = 10, Children = { new Label("Owned", Styles.Body.In(Styles.Plum)), itemsOwned, new Widget { Size = new(20, 1) }, new Label("Power", Styles.Body.In(Styles.Plum)), itemPower } },
                    },
                },
            },
        });
        Children.Add(backButton);
    }

    /// <summary>To the list; not there when the player has come straight here.</summary>
    public Button backButton { get; } = new("backbutton") { Name = "Back", Left = 14, Top = 26, PressedSprite = "backbuttonpressed" };

    public void Init(BattleItemProto item, bool direct)
    {
        // Opened directly, there is no list to go back to and the window's ribbon already bears
        // the name, so both go. They are set on every call, so a panel last opened directly gets
        // them back when it is reached from the list.
        backButton.Active = itemName.Active = !direct;
        (itemName.Text, itemDescription.Text) = (item.Name, item.Description);
        (itemsOwned.Text, itemPower.Text) = ($"{BattleItemsManager.instance!.GetQuantity(item.BattleItemId)}", $"{item.PowerAmount}");
        TQSpriteUtil.instance?.SetSprite("researchtreeicons", TQUtil.StripExtensions(item.ImgName), icon, dontMakePixelPerfect: true);
    }
}
