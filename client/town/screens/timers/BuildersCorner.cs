/*
 * Puts together the corner that shows the builder count as a bar, with the list of running timers
 * hanging from it.
 */
using Engine;

namespace Brindlecove;

/// <summary>Below the player's plate and strength: how many builders are free, and what everyone is at.</summary>
public static class BuildersCorner
{
    public static Node Make()
    {
        // Made first because the bar takes its width from the list. The top of 18 equals the room
        // the list keeps free under the bar.
        var timers = TQAllRunningTimersList.Make();
        (timers.Left, timers.Top) = (4, 18);
        var builders = new WalletPlace("icon-hammer", timers.Width + 8) { HasPlus = true, Solid = true, Left = 0, Top = 0 };
        (builders.Amount.Left, builders.Amount.Pivot) = (null, Pivots.Right);
        builders.Plus!.OnClick = static () => TQResourceManager.instance?.EnterShop(SceneType.CITY);
        // Sits on the amount itself, since it looks for its Label on its own node.
        builders.Amount.Components.Add(new TQBuildersAvailableLabel { plusButton = builders.Plus.Node });
        builders.Children.Add(new Label("Builders", Styles.Dark(18).In(Color.White)) { Left = 36, Pivot = Pivots.Left });
        return new Panel
        {
            Name = "Builders", Children = { new Widget { Left = 24, Top = 122, Size = new(builders.Width, 240), Children = { timers, builders } } },
        }.Node;
    }
}
