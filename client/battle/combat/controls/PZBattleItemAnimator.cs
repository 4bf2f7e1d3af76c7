/*
 * Shows a plate for a used battle item: picture, name and what to do. Animate fills it and starts
 * the Steps routine, which slides the plate in, waits and slides it out. For a tool the wait lasts
 * until ResetHoldAnimator clears the flag; for other items it ends after 1.4 seconds.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Slides in when a battle item is used: what it is, and what to do with it. For tools of the board it stays until they have done their work.</summary>
public sealed class PZBattleItemAnimator : Sprite
{
    const float pauseTime = 1.4f, Slides = 0.25f, Away = 130;

    readonly Label itemHeaderLabel = new("", Styles.White(24)) { Left = 88, Top = 8, Width = 276, Pivot = Pivots.TopLeft, Align = TextAlign.Left };
    readonly Label itemLabel = new("", Styles.White(18)) { Left = 88, Top = 42, Width = 276, Height = 44, Wraps = true, Pivot = Pivots.TopLeft, Align = TextAlign.Left };
    readonly Sprite icon = new() { Left = 18, Pivot = Pivots.Left };
    bool holdItemAnimator;
    Routine? running;

    public PZBattleItemAnimator() : base("unitplate")
    {
        Size = new(380, 96);
        foreach (var part in (Widget[])[icon, itemHeaderLabel, itemLabel]) Children.Add(part);
        Active = false;
    }

    public void Animate(UserBattleItem item)
    {
        // An item id without a record changes nothing, and a plate already on show runs on.
        if (TQDataManager.instance.Get<BattleItemProto>(item.battleItemId) is not { } record) return;
        icon.SpriteName = TQUtil.StripExtensions(record.ImgName);
        icon.MakePixelPerfect();
        TQSpriteUtil.FitIn(icon, 60, 60);
        itemHeaderLabel.Text = record.Name;
        itemLabel.Text = BattleItemsManager.GetBattleItemUseText(record);
        Active = true;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.useItems);
        // Another item may be used while the plate is up; the earlier routine, left running, would
        // slide the plate away and deactivate it under the new text.
        running?.Stop();
        running = Run(Steps(BattleItemsManager.IsTool(record)));
    }

    IEnumerator<Wait> Steps(bool isTool)
    {
        Node.Place = new(0, -Away);
        // Set anew on each run, so the release of an earlier tool does not count for this one.
        holdItemAnimator = isTool;
        yield return Node.MoveTo(Vector2.Zero, Slides).With(Ease.OutBack);
        if (holdItemAnimator) yield return Wait.Until(() => !holdItemAnimator);
        else yield return Wait.Seconds(pauseTime);
        yield return Node.MoveTo(new Vector2(0, -Away), Slides).With(Ease.InQuad);
        Active = false;
    }

    public void ResetHoldAnimator() => holdItemAnimator = false;
}
