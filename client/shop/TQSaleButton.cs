using Engine;

namespace Brindlecove;

/// <summary>Tells in the town that there are offers, and moves a little now and then. Whoever is still being shown around does not see it.</summary>
public sealed class TQSaleButton : Component, IClick
{
    const float DelayBetweenLoops = 4;
    const int SaleStampAfterLoop = 3;

    readonly Sprite gems = new("gems2") { Height = 58 };

    public static ColumnButton Make()
    {
        var sale = new TQSaleButton();
        return new ColumnButton("Sale", sale.gems, "SALE!") { Components = { sale } };
    }

    public void OnClick() => TQTriggerShopPopupButton.GotoShortCut(TQTriggerShopPopupButton.Button.FUNDS);

    protected override void OnEnable() => Run(Animate());

    IEnumerator<Wait> Animate()
    {
        for (var loop = 1; ; loop++)
        {
            yield return DelayBetweenLoops;
            // Behind a window it would have all of the picture painted anew.
            yield return Wait.Until(static () => TQPopupManager.instance.topLayer == 0);
            yield return gems.Node.TurnTo(-9, 0.12f);
            yield return gems.Node.TurnTo(9, 0.2f);
            yield return gems.Node.TurnTo(0, 0.4f).With(Ease.OutBack);
            if (loop % SaleStampAfterLoop != 0) continue;
            gems.Scale = 1.45f;
            yield return gems.Node.ScaleTo(1, 0.35f).With(Ease.OutBounce);
        }
    }
}
