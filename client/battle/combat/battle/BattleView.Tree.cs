/*
 * Builds the battle screen and fits it to the window. Make creates the view, MakeFighters fills
 * the battle's fighters and the field, and HandOver gives the battle its controls and hangs them
 * in hud, boardPlace and banners. Arrange runs on enabling, on resizing and when other methods of
 * the view call it: it sizes the board first, leaves the rest to the fight, and from that box
 * places land, field and fighters, then the meters through ArrangeHud. From a height of TallFrom
 * on, the board lies below the fight, otherwise to its right.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

// What the screen is made of, and how it fits every window.
public sealed partial class BattleView
{
    /// <summary>The room that the fight and what lies over it are made for.</summary>
    const float FightWide = 578, FightHigh = 640;

    /// <summary>In higher windows the board lies below the fight.</summary>
    internal const float TallFrom = 780;

    /// <summary>
    /// Cell and BoardFrame count in the board's own units, before Arrange scales it; the others
    /// count in units of the screen.
    /// </summary>
    const float LeastFight = 390, BoardFrame = 34, Cell = 65, Edge = 5, AboveBoard = 86, BesideItems = 180, BesideButtons = 520;

    /// <summary>The board's part of a wide window: the two who fight want room, too.</summary>
    const float BoardShare = 0.48f;

    /// <summary>The card of an opponent, with room at its sides.</summary>
    const float CardWide = 468;

    /// <summary>Two plates with their meters stand side by side in this; with less they get smaller.</summary>
    const float HudWide = 580, HudHigh = 480, OverFighters = 680;

    readonly PZCombatManager battle;
    readonly Particles over = new(320);
    readonly Jolt jolt = new();
    readonly Node scene = new("Scene");
    readonly HeavyMoment heavy = new();
    readonly TweenPosition boardMove = new() { Duration = 0.4f, Curve = Ease.OutBack };
    /// <summary>
    /// ShowFight sets the alpha of this and of hud back to 1 after a result.
    /// </summary>
    readonly Panel field = new() { Name = "Field", Components = { new PZFadeOnResultScreen() } };
    readonly Widget hud = new() { Name = "Hud", Components = { new PZFadeOnResultScreen() } };
    readonly Node bangs = new("Bangs"), loot = new("Loot"), boardPlace = new("Board"), banners = new("Banners");
    readonly Sprite below = new("pagebg") { Name = "Below", Children = { new ColorBox(Styles.Ink) { Left = 0, Right = 0, Top = -3, Height = 6 } } };
    readonly Sprite effectiveness = new() { Alpha = 0 };
    readonly PZScrollingBackground land = new();
    readonly PZTurnDisplay turns = new();
    readonly PZSkillIndicator playerMeter = new(), enemyMeter = new() { enemy = true };
    readonly PZSkillAnimator playerBanner = new(), enemyBanner = new() { enemy = true };
    public readonly PZMobsterCounter EnemyCounter = new();
    readonly PZTurnsLeftCounter movesLeft = new();
    readonly PZRetreatButton retreat = new(new PZRetreatPopup());
    public readonly PZElementCompareButton elements = new();
    readonly PZBattleItemsPopup items = new();
    readonly PZBattleItemAnimator itemUse = new();
    readonly Node itemPlace = new("ItemUse");
    public readonly PZDeployPopup deployPopup = new();
    public readonly PZSwapButton swap;
    readonly PZWinLosePopup result = new();
    readonly TQPvpUI opponent = new();
    readonly Widget search = new() { Name = "Search", Children = { new PZLoadingPvPUser() } };

    public readonly PrizeCounter Prizes = new();
    public readonly PZMonsterIntro Intro = new();
    public readonly PZAttackWords AttackWords = new();
    public readonly PZForfeitWords ForfeitWords = new();
    public readonly BloodSplatter Blood = new();
    public readonly PZQuitPvPButton QuitPvpButton = new();
    public readonly Spinner Waiting = new() { Active = false };
    public readonly BombRain Rain;

    BattleView(PZCombatManager battle)
    {
        // These parts are made here because a field initializer cannot use other instance fields
        // or this.
        this.battle = battle;
        swap = new PZSwapButton(deployPopup, items);
        Rain = new BombRain(this, over);
    }

    /// <summary>The screen of this battle manager, which gets to know all that is on it.</summary>
    public static Panel Make(PZCombatManager battle)
    {
        // The order counts: HandOver needs the plates that MakeFighters makes, and the panel below
        // reads battle.activePlayer and battle.activeEnemy.
        var view = battle.View = new BattleView(battle);
        view.MakeFighters();
        view.HandOver();
        return new Panel
        {
            Name = "Battle",
            Components =
            {
                view, new Onlooker(battle), new PZCombatScheduler(), new PZSkillManagerNew { playerSkillAnimator = view.playerBanner, enemySkillAnimator = view.enemyBanner },
                new PZSkillVisualManager { playerUnit = battle.activePlayer, enemyUnit = battle.activeEnemy },
            },
            Children = { view.scene, view.below.Node, view.Blood.Node, view.hud.Node, view.boardPlace, view.banners, view.opponent.Node, view.search.Node, view.result.Root.Node },
        };
    }

    void MakeFighters()
    {
        // PlaceFighters walks both reserves with one index over three spots, so each needs at
        // least three fighters. The number is Depth, which scales a figure's measures when blows
        // are aimed.
        battle.backupPvPEnemies = [Fighter("Rival 1", true, 0.72f), Fighter("Rival 2", true, 0.66f), Fighter("Rival 3", true, 0.62f)];
        battle.backupPvPAllies = [Fighter("Ally 1", false, 0.5f), Fighter("Ally 2", false, 0.45f), Fighter("Ally 3", false, 0.56f)];
        battle.activeEnemy = Fighter("Enemy", true, 0.82f, new HealthPlate(isEnemy: true));
        battle.activePlayer = Fighter("Player", false, 0.94f, new HealthPlate(isEnemy: false));
        // From back to front: Rival 3, 2, 1, Enemy, Ally 1, 2, 3, Player. The children are added
        // in this order, and what follows, from loot to the signs, comes in front of the fighters.
        Fighters = [.. battle.backupPvPEnemies.Reverse(), battle.activeEnemy, .. battle.backupPvPAllies, battle.activePlayer];
        foreach (var fighter in Fighters) field.Children.Add(fighter.Node);
        field.Children.Add(loot);
        field.Children.Add(new Node("Rain") { Components = { Rain } });
        field.Children.Add(bangs);
        field.Children.Add(new Node("Over") { Components = { over } });
        foreach (var sign in (Widget[])[effectiveness, AttackWords, ForfeitWords]) field.Children.Add(sign);
        (AttackWords.Place, ForfeitWords.Place) = (new(10, 330), new(10, 250));
        // Sits on scene, so a jolt moves land and fighters together, while hud and board, which
        // hang beside scene, stand still.
        scene.Components.Add(jolt);
        scene.Children.Add(land);
        // Between land and field, so that its darkness lies behind the fighters and not over them.
        scene.Children.Add(heavy);
        scene.Children.Add(field);
    }

    static PZCombatUnit Fighter(string name, bool isEnemy, float depth, HealthPlate? plate = null)
    {
        var (figure, number, sign) = (new Figure(), new PZZindleDamageLabel { StandsAt = new(0, 300) }, new StatusSign { Place = new(0, 330) });
        var (sweat, power) = (new Particles(8), new Particles(32));
        var fighter = new PZCombatUnit { isEnemy = isEnemy, plate = plate, PZDamage = number, sign = sign, sweat = sweat, power = power };
        var node = new Node(name)
        {
            Components = { new TQUnit { sprite = figure }, new TQAnimationEvents(), fighter },
            Children = { new Node("Power") { Components = { power } }, new Node("Figure") { Components = { figure } }, new Node("Sweat") { Components = { sweat } }, sign.Node, number.Node },
        };
        // Only the two who fight have a plate, so only they can be clicked; touch stays unset for
        // those in reserve.
        if (plate is not null) node.Children.Add(fighter.touch = new Widget { Name = "Touch", Components = { new Listener { Click = fighter.OnClick } } });
        fighter.Depth = depth;
        return fighter;
    }

    void HandOver()
    {
        (battle.playerSkillIndicator, battle.enemySkillIndicator) = (playerMeter, enemyMeter);
        (battle.playerSkillAnimator, battle.enemySkillAnimator) = (playerBanner, enemyBanner);
        (battle.turnDisplay, battle.winLosePopup, battle.boardMove) = (turns, result, boardMove);
        foreach (var part in (Control[])[retreat, QuitPvpButton, turns, Prizes, EnemyCounter, playerMeter, enemyMeter, battle.activePlayer.plate!, battle.activeEnemy.plate!, swap, items]) hud.Children.Add(part);
        battle.pvpUI = opponent;
        // Only the two active fighters are listened to here; those in reserve get no handler.
        battle.activePlayer.OnDeath += battle.OnPlayerDeath;
        battle.activeEnemy.OnDeath += battle.OnEnemyDeath;
        // Moves boardPlace and so everything in it: the puzzle and the controls added after it
        // slide as one.
        boardPlace.Components.Add(boardMove);
        boardPlace.Children.Add(PZPuzzleManager.Make());
        foreach (var part in (Control[])[movesLeft, elements, elements.Chart, deployPopup, Intro, Waiting]) boardPlace.Children.Add(part);
        foreach (var part in (Control[])[playerBanner, enemyBanner]) banners.Children.Add(part);
        // Arrange places the node around itemUse, and leaves the place of itemUse itself alone.
        itemPlace.Children.Add(itemUse);
        banners.Children.Add(itemPlace);
    }

    // Every window

    protected override void Listen()
    {
        Hear(ref Screen.Resized, OnResized);
        Hear(ref TQActionManager.Puzzle.OnResultScreen, ShowWholeLand);
        Hear(ref TQActionManager.BattleItems.OnBattleItemAnimate, itemUse.Animate);
        Hear(ref TQActionManager.BattleItems.OnBattleItemHideAnimate, itemUse.ResetHoldAnimator);
    }

    protected override void OnEnable()
    {
        Arrange();
        // Without a handler there is nothing to tell. Otherwise its references are overwritten, so
        // it knows the parts of the view enabled last.
        if (TQBackButtonHandler.instance is not { } back) return;
        (back.winLosePopup, back.quitPvPButton, back.deployPopup) = (result, QuitPvpButton, deployPopup);
        (back.retreatPopup, back.RunawaySprite, back.elements) = (retreat.Popup, retreat, elements);
    }

    void OnResized()
    {
        // Arrange shrinks the land to the fight again and makes below opaque, so an open result
        // needs the whole land once more, this time at once.
        Arrange();
        if (result.Root.Active) ShowWholeLand(0);
    }

    void ShowWholeLand() => ShowWholeLand(0.2f);

    /// <summary>The result of a battle stands in the open.</summary>
    void ShowWholeLand(float seconds)
    {
        // Only tall windows have below active. In wide ones the fight has the full height, and the
        // land fills it already.
        if (!below.Active) return;
        land.Node.ScaleTo(LandOver(Screen.UnitsHigh), seconds);
        land.Node.MoveTo(Vector2.Zero, seconds);
        // Not before there is land behind it.
        below.Node.FadeTo(0, seconds).With(Ease.Linear, seconds);
    }

    /// <summary>How large the land is to fill this height, and to reach over it when it is jolted.</summary>
    static float LandOver(float high) => Math.Max(1, high / FightHigh) * (1 + 2 * Jolt.Highest / FightHigh);

    void Arrange()
    {
        var (wide, high) = (Screen.UnitsWide, Screen.UnitsHigh);
        var isTall = high >= TallFrom;
        // Above the board stands how many moves are left.
        var own = BoardSize;
        // A tall window may enlarge the board, a wide one only shrinks it. With 8 by 8 cells (554
        // units) in 640 x 1136 the width decides: 630 / 554 = 1.14. In 1280 x 720 both limits
        // exceed 1, so it stays at 1.
        var fits = isTall ? Math.Min((wide - 2 * Edge) / own.X, (high - LeastFight) / own.Y) : Math.Min(1, Math.Min((high - AboveBoard) / own.Y, wide * BoardShare / own.X));
        var board = own * fits;
        boardPlace.Scale = new(fits, fits, 1);
        // The box starts at its lower left corner. In 640 x 1136 the board takes 630 and two edges
        // 10, which leaves a fight 496 high; LeastFight keeps at least 380. In 1280 x 720 the
        // fight is 716 wide.
        var fight = isTall ? new Box(-wide / 2, high / 2 - (high - board.Y - 2 * Edge), wide, high - board.Y - 2 * Edge) : new Box(-wide / 2, -high / 2, wide - board.X - 2 * Edge, high);
        var place = isTall ? new Vector2(0, -high / 2 + board.Y / 2 + Edge) : new Vector2(wide / 2 - board.X / 2 - Edge, (Edge - AboveBoard) / 2);
        // Only the ends of the slide change: it starts below a tall window, or to the right of a
        // wide one. Sampling at the present progress puts the board where it belongs by the new
        // ends, even halfway through a slide.
        boardMove.To = new(place, 0);
        boardMove.From = isTall ? new(0, -high, 0) : new(wide, place.Y, 0);
        boardMove.Sample(boardMove.Progress);

        // The opponent's card covers nobody.
        opponent.Scale = isTall ? 1 : Math.Min(1, board.X / CardWide);
        // In wide windows the card's right edge meets the window's: at 1280 and full scale its
        // middle is at 406, and 406 + 234 = 640.
        opponent.Stand = isTall ? place : new((wide - CardWide * opponent.Scale) / 2, 0);
        search.Place = new(wide / 2 - 190, -high / 2 + 50);

        (below.Active, below.Alpha) = (isTall, 1);
        (below.Size, below.Place) = (new(wide, high - fight.Height), new(0, -high / 2 + (high - fight.Height) / 2));
        land.Scale = LandOver(fight.Height);
        // The land's lower edge lies Jolt.Highest below the fight, so that an upward jolt bares no
        // gap.
        land.Place = new(0, fight.Y + FightHigh / 2 * land.Scale - Jolt.Highest);
        // The tighter side decides, within limits: 716 x 720 would give 1.24 and is held at 1.15,
        // while 640 x 496 in a tall window gives 0.86.
        var size = Math.Clamp(Math.Min(fight.Width / FightWide, fight.Height / (FightHigh - 60)), 0.55f, isTall ? 1.45f : 1.15f);
        // In high windows the number of moves lies on the lower edge of the land.
        field.Place = new(fight.Center.X, fight.Y + 40 * size + (isTall ? 40 : 0));
        field.Scale = size;
        // Fighters stand in units of the scaled field, so the fight's size is divided by its
        // scale.
        PlaceFighters(fight.Width / size, fight.Height / size);
        // Must follow field.Place and field.Scale, from which it works out BelowPlates.
        ArrangeHud(fight);
        banners.Place = new(fight.Center.X, fight.Center.Y);
        (playerBanner.Place, enemyBanner.Place) = (new(-fight.Width / 2 + 200, -fight.Height / 2 + 60), new(fight.Width / 2 - 200, fight.Height / 2 - 240));
        // What an item says stays until it is used: where it would cover the buttons, it stands in the sky.
        itemPlace.Place = new(-fight.Width / 2 + 200, isTall ? 110 - fight.Height / 2 : fight.Width < BesideButtons ? fight.Height / 2 - 244 : 60 - fight.Height / 2);
        (movesLeft.Place, elements.Place) = (new(-own.X / 2 + 36, own.Y / 2 + 32), new(Math.Min(own.X / 2 - 30, isTall ? (wide / 2 - BesideItems) / fits : own.X), own.Y / 2 + 32));
    }

    /// <summary>So high over the ground of the field something can be read.</summary>
    public float BelowPlates { get; private set; }

    /// <summary>What lies over the fight, counted from its upper left corner.</summary>
    void ArrangeHud(Box fight)
    {
        // Never enlarges the hud. Dividing by size gives its room in its own units, so places
        // counted from the right or lower edge still meet that edge once scaled.
        var size = Math.Min(1, Math.Min(fight.Width / HudWide, fight.Height / HudHigh));
        var (wide, high) = (fight.Width / size, fight.Height / size);
        (hud.Place, hud.Scale) = (new(fight.X, fight.Top), size);
        // Comes before the places below, which are counted from turns.Width.
        turns.SetSize();
        // Both buttons share one corner, so they would cover each other if shown together.
        retreat.Place = QuitPvpButton.Place = new(39, -44);
        var isTall = Screen.UnitsHigh >= TallFrom;
        // In high windows heads come up between the two.
        (turns.Place, Prizes.Place) = (new(76 + turns.Width / 2, -46), new(isTall ? wide - 60 : 76 + turns.Width + 60, -46));
        // The plates stand over the two who fight; where their heads come up between them, they keep to the edges.
        var aside = isTall ? 0 : Math.Max(0, (wide - OverFighters) / 2);
        (playerMeter.Place, battle.activePlayer.plate!.Place) = (new(aside + 40, -131), new(aside + 175, -127));
        (battle.activeEnemy.plate!.Place, enemyMeter.Place) = (new(wide - aside - 175, -127), new(wide - aside - 37, -131));
        // Turns a height on the screen, 190 hud units under the top, into field units. In 1280 x
        // 720: (360 - 190 + 314) / 1.15, about 421. The numbers are placed after this, when it is
        // up to date.
        BelowPlates = (fight.Top - 190 * size - field.Place.Y) / field.Scale;
        battle.activePlayer.PlaceNumber();
        battle.activeEnemy.PlaceNumber();
        EnemyCounter.Place = new(wide / 2, -172);
        (items.Place, swap.Place) = (new(wide - 44, -high + 44), new(wide - 112, -high + 44));
    }

    /// <summary>
    /// Size before scaling. Until there is a board with a width, 8 by 8 is assumed, so Arrange can
    /// run early: 8 * 65 + 34 = 554 each way. SlideBoardIn arranges again for the real size.
    /// </summary>
    Vector2 BoardSize
    {
        get
        {
            var (columns, rows) = PZPuzzleManager.instance is { boardWidth: > 0 } board ? (board.boardWidth, board.boardHeight) : (8, 8);
            return new(columns * Cell + BoardFrame, rows * Cell + BoardFrame);
        }
    }
}
