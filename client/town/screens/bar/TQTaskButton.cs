/*
 * Shows one action for a building, with its text, icon, background and price, and carries it out
 * on a tap. Setup stores the building and calls SetMode, which dresses the button and listens to
 * the building's timer; Enter then slides it in. While it offers speeding up or help, Update
 * compares the mode with the timer and calls SetMode again when they disagree. Pool starts Exit,
 * which stops listening, lets go of the building, plays the entry backwards and returns the node
 * to the pool for the next Setup.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// One thing to do with the selected building. Its mode decides how it looks and what a tap does. While builders are at work it follows
/// their timer: it offers to ask for help, then to speed up, and says when that is free.
/// </summary>
public sealed class TQTaskButton : TQTriggerPopupButton, IUpdate
{
    public enum Mode
    {
        SELL_MOBSTERS, UPGRADE, FINISH, HEAL, ENHANCE, REMOVE_OBSTACLE, EVOLVE, HIRE, MINIJOB, TEAM, FIX, SQUAD, HELP, FREE, RESEARCH,
        ITEM_FACTORY, BOARD_BUILDER, LEADERBOARD, INFO, RENEW, FIX_LAB, CLAN_LEADERBOARD,
    }

    const string NORMAL_SPRITE = "buildingoptionbutton", FINISH_SPRITE = "buildingfinishnow", HELP_SPRITE = "buildinggethelp";

    public static readonly TQPrefab Template = new(static () => new TQTaskButton().bg.Node);

    /// <summary>
    /// SetMode looks its mode up here without a check, so a mode lacking an entry would throw.
    /// OnBecameFree borrows the text of FREE without taking on that mode.
    /// </summary>
    static readonly Dictionary<Mode, (string Text, string Icon)> modes = new()
    {
        [Mode.SELL_MOBSTERS] = ("Sell Heroes", "buildingsell"),
        [Mode.UPGRADE] = ("Upgrade", "buildingupgrade"),
        [Mode.FINISH] = ("Speed Up!", "speedupbigicon"),
        [Mode.HEAL] = ("Heal Heroes", "buildingheal"),
        [Mode.ENHANCE] = ("Enhance", "buildingenhance"),
        [Mode.REMOVE_OBSTACLE] = ("Remove", "buildingremove"),
        [Mode.EVOLVE] = ("Evolve", "buildingevolve"),
        [Mode.HIRE] = ("Bonus Slots", "buildingbonusslots"),
        [Mode.MINIJOB] = ("Mini Jobs", "buildingminijobs"),
        [Mode.TEAM] = ("Manage Team", "buildingmanage"),
        [Mode.FIX] = ("Fix", "buildingfix"),
        [Mode.SQUAD] = ("Squad", "buildingsquad"),
        [Mode.HELP] = ("Get Help!", "buildinggethelpicon"),
        [Mode.FREE] = ("FREE!", ""),
        [Mode.RESEARCH] = ("Research", "buildingresearch"),
        [Mode.ITEM_FACTORY] = ("Item Factory", "buildingcreateitems"),
        [Mode.BOARD_BUILDER] = ("Edit Board", "buildingeditboard"),
        [Mode.LEADERBOARD] = ("Leaderboard", "buildingleaderboard"),
        [Mode.INFO] = ("Info", "buildinginfo"),
        [Mode.RENEW] = ("Renew", "buildingfix"),
        [Mode.FIX_LAB] = ("Fix", "buildingfix"),
        [Mode.CLAN_LEADERBOARD] = ("Squad Wars", "buildingSquadWar"),
    };

    public readonly Button bg;
    readonly Sprite icon = new() { Place = new(0, 10), Size = new(56, 56) };
    readonly Label
        middleLabel = new("", Styles.White(24)) { Place = new(0, 10), Width = 86 },
        bottomLabel = new("", Styles.White(18)) { Place = new(0, -33), Width = 80 };
    readonly IconText price = new("icon-cash", "", Styles.Dark(20), height: 22) { Gap = 4, MaxWidth = 100 };
    readonly Sprite priceTag;
    readonly TweenPosition tweenPos = new() { Duration = 0.2f, Curve = Ease.OutBack };
    readonly TweenAlpha tweenAlpha = new() { From = 0, To = 1, Duration = 0.15f };

    /// <summary>
    /// Null for the buttons of a static building, and again once the button is leaving.
    /// </summary>
    TQBuilding? currBuilding;

    TQTaskButton()
    {
        // The tag has to exist before the button below, which takes it both as annex and as child.
        priceTag = new Sprite("listrow") { Top = -16, Height = 30, Children = { price } };
        bg = new Button(NORMAL_SPRITE)
        {
            Size = new(TQTaskBar.BUTTON_WIDTH, TQTaskBar.BUTTON_HEIGHT), TouchMargin = TQTaskBar.Gap / 2, Annex = priceTag, PressedShift = new(0, -4),
            Components = { this, tweenPos, tweenAlpha }, Children = { icon, middleLabel, bottomLabel, priceTag },
        };
    }

    public Node gameObj => Node;
    public Mode currMode { get; private set; }

    /// <summary>It goes back to its pool, and hears no more taps.</summary>
    public bool isLeaving { get; private set; }

    public bool tweeningOut => tweenPos.Progress > 0 || tweenAlpha.Progress > 0;

    /// <summary>
    /// An obstacle's timer goes before that of an upgrade. The result is null when there is no
    /// building or no timer, so users of it must allow for that.
    /// </summary>
    TQTimer? Timer => currBuilding?.obstacle is { } obstacle ? obstacle.removeTimer : currBuilding?.upgrade.buildTimer;

    public void Setup(Mode mode, TQBuilding? building, Node? opens)
    {
        (currBuilding, popup, isLeaving) = (building, opens, false);
        SetMode(mode);
    }

    public void SetMode(Mode mode)
    {
        // Update can call this again and again for the same building, so the old handler is
        // removed first; otherwise one event would be answered several times.
        Forget();
        // Only a timer that is not free yet is listened to. One that is free already is dealt with
        // at the end of this method.
        if (mode is Mode.UPGRADE or Mode.FINISH or Mode.REMOVE_OBSTACLE && Timer is { isFreeWithoutEventTrigger: false } timer)
            timer.OnBecameFree += OnBecameFree;
        // HELP is chosen here from FINISH, so callers ask for FINISH and get whichever fits the
        // timer.
        currMode = mode == Mode.FINISH && CanAskForHelp ? Mode.HELP : mode;
        var (text, picture) = modes[currMode];
        bottomLabel.Text = TQLocalizationManager.Get(text);
        icon.SpriteName = picture;
        icon.Active = true;
        middleLabel.Text = "";
        SetBackground(currMode switch { Mode.FINISH => FINISH_SPRITE, Mode.HELP => HELP_SPRITE, _ => NORMAL_SPRITE });
        ShowPrice();
        // This comes last because OnBecameFree replaces the icon, texts and background set above.
        // Obstacles are left out of this check.
        if (currMode == Mode.FINISH && currBuilding is { obstacle: null } && Timer is { isFreeWithoutEventTrigger: true }) OnBecameFree();
    }

    /// <summary>Comes in, a little after the one before it.</summary>
    public void Enter(int index)
    {
        (tweenPos.From, tweenPos.To) = (Node.Position - new Vector3(0, 50, 0), Node.Position);
        // Each button starts 0.1 seconds after the one before it, so the third, with index 2,
        // waits 0.2 seconds.
        tweenPos.Delay = tweenAlpha.Delay = index * 0.1f;
        foreach (var tween in (Tween[])[tweenPos, tweenAlpha])
        {
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }

    /// <summary>Leaves, and goes back to its pool when it is gone.</summary>
    public void Pool()
    {
        // The bar's list keeps buttons that are already back in the pool until the next row is
        // made; this test passes over them.
        if (Node.IsLive) Run(Exit());
    }

    public override void OnClick()
    {
        // A leaving button has no building any more, and many cases below rely on one.
        if (isLeaving) return;
        switch (currMode)
        {
            case Mode.UPGRADE or Mode.INFO or Mode.FIX_LAB:
                base.OnClick();
                // The popup is shared by all buttons that open it, so it must be told at each tap
                // which building it is about.
                TQBuildingUpgradePopup.instance!.Init(currBuilding!);
                break;
            case Mode.FINISH:
                if (currBuilding!.obstacle is { } obstacle) obstacle.FinishWithGems(bg, withItems: true);
                else currBuilding.upgrade.FinishWithPremium(playAudio: true, bg, withItems: true);
                break;
            case Mode.REMOVE_OBSTACLE: currBuilding!.obstacle!.StartRemove(); break;
            // Nothing is redrawn here: when the timer no longer allows asking, Update turns the
            // button back to FINISH.
            case Mode.HELP: Timer?.AskForHelp(); break;
            case Mode.SELL_MOBSTERS: TQGoonScreen.Open(GoonScreenMode.SELL); break;
            case Mode.HEAL:
                // The hospital is chosen before the screen for healing opens.
                TQHealScreen.Choose(currBuilding!);
                TQGoonScreen.Open(GoonScreenMode.HEAL);
                break;
            case Mode.ENHANCE: TQGoonScreen.Open(GoonScreenMode.PICK_ENHANCE); break;
            case Mode.EVOLVE: TQGoonScreen.Open(GoonScreenMode.PICK_EVOLVE); break;
            case Mode.MINIJOB: TQGoonScreen.Open(GoonScreenMode.MINIJOB); break;
            case Mode.TEAM: TQGoonScreen.Open(GoonScreenMode.TEAM); break;
            case Mode.RESEARCH: TQGoonScreen.Open(GoonScreenMode.SELECT_RESEARCH); break;
            case Mode.ITEM_FACTORY: TQGoonScreen.Open(GoonScreenMode.MAKE_ITEM); break;
            case Mode.BOARD_BUILDER: TQGoonScreen.Open(GoonScreenMode.BOARD_BUILDER); break;
            case Mode.HIRE:
                TQHirePopup.Open(currBuilding!);
                TQBuildingManager.instance!.FullDeselect();
                break;
            case Mode.SQUAD: Open(TQClanPopup.Instance.Popup); break;
            // The leaderboard is made at the first tap and kept in the popup manager for later
            // ones.
            case Mode.LEADERBOARD: Open((TQPopupManager.instance.popups.leaderboardPopup ??= new TQLeaderboardPopup().Node).Get<TQPopup>()!); break;
            case Mode.CLAN_LEADERBOARD:
                TQClanEventLeaderboardPopup.ShowLeaderboard();
                TQBuildingManager.instance!.FullDeselect();
                break;
            case Mode.RENEW:
                // The product is read before the selection is dropped, since Exit sets
                // currBuilding to null.
                TQIAPManager.PurchaseProduct(currBuilding!.combinedProto!.moneyTree!.IapProductId);
                TQBuildingManager.instance!.FullDeselect();
                break;
            case Mode.FIX: TQBuildingManager.instance!.FullDeselect(); break;
        }
    }

    static void Open(TQPopup screen)
    {
        TQPopupManager.Open(screen);
        TQBuildingManager.instance!.FullDeselect();
    }

    // Help can be asked for once, and again when that was refused.
    void IUpdate.Update()
    {
        // It acts in two cases: HELP when asking is no longer possible, and FINISH when it has
        // become possible. FINISH is passed in both, because SetMode would leave HELP as it is.
        if (!isLeaving && currMode is Mode.FINISH or Mode.HELP && (currMode == Mode.HELP) != CanAskForHelp) SetMode(Mode.FINISH);
    }

    bool CanAskForHelp => Timer is { CanAskForHelp: true };

    void OnBecameFree()
    {
        // Nobody needs help with what can be finished at once.
        if (currMode == Mode.HELP) currMode = Mode.FINISH;
        icon.Active = false;
        middleLabel.Text = TQLocalizationManager.Get(modes[Mode.FREE].Text);
        bottomLabel.Text = TQLocalizationManager.Get(modes[Mode.FINISH].Text);
        SetBackground(FINISH_SPRITE);
    }

    /// <summary>
    /// A background needs two pictures: "buildingfinishnow" also asks for
    /// "buildingfinishnowpressed".
    /// </summary>
    void SetBackground(string picture) => (bg.NormalSprite, bg.PressedSprite) = (picture, $"{picture}pressed");

    void ShowPrice()
    {
        // A price shows only when both the mode and the building's data match. An upgrade or
        // repair costs what the next level costs, a removal what the obstacle asks, and a renewal
        // the store's price; all else hides the tag.
        switch (currMode, currBuilding)
        {
            case (Mode.UPGRADE or Mode.FIX or Mode.FIX_LAB, { combinedProto.successor.structInfo: { } next }): Show(next.BuildResourceType, next.BuildCost); break;
            case (Mode.REMOVE_OBSTACLE, { obstacle.obstacle: { } kind }): Show(kind.RemovalCostType, kind.Cost); break;
            case (Mode.RENEW, { combinedProto.moneyTree: { } mine }): Tag(TQIAPManager.GetProductById(mine.IapProductId)?.Price ?? "", Styles.Ink); break;
            default: priceTag.Active = false; break;
        }

        void Show(ResourceType type, int cost) =>
            Tag(TQUtil.CommafyNumber(cost), type == ResourceType.Oil ? TQColors.oilTextColor : TQColors.cashTextColor, WalletPlace.IconOf(type));
    }

    void Tag(string text, Color color, string icon = "")
    {
        // An empty text hides the tag, as for a product whose price is not found.
        priceTag.Active = text.Length > 0;
        (price.Icon.Active, price.Icon.SpriteName) = (icon.Length > 0, icon);
        (price.Text, price.Label.Color) = (text, color);
        // The row is laid out anew before its width is read, because text and icon have just
        // changed.
        price.Reposition();
        // The tag stays between 88 and 112 wide: a price of 60 gives 88, one of 90 gives 102, and
        // one of 150 counts as 100 and gives 112.
        priceTag.Width = Math.Max(88, Math.Min(price.Width, price.MaxWidth) + 12);
    }

    IEnumerator<Wait> Exit()
    {
        // This must come before the building is dropped, because Forget finds the timer through
        // it. Afterwards the handler would stay on the timer and reach a button that is in the
        // pool or serves another building.
        Forget();
        currBuilding = null;
        isLeaving = true;
        // The delays of the entry are taken off, so the whole row leaves together.
        tweenPos.Delay = tweenAlpha.Delay = 0;
        tweenPos.PlayReverse();
        tweenAlpha.PlayReverse();
        while (tweeningOut) yield return Wait.Frame;
        // The node goes back only when both tweens have run down to zero, and the bar waits for
        // that before it shows the next row.
        TQPoolManager.instance.Pool(Node);
    }

    void Forget()
    {
        Timer?.OnBecameFree -= OnBecameFree;
    }
}
