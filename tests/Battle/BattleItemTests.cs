/*
 * Uses items from the battle menu in a fight without a server and checks what each costs in units,
 * moves and gems. Begin starts the fight and hands out the sample player's items, and Choose goes
 * through the menu as a player would. Potions, antidotes and the blender act or are refused at the
 * tap, while the hammer, long arms and putty stay selected until a gem is touched. The tests
 * therefore read quantities and moves before and after, and press gems on the board directly.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Battle;

/// <summary>What the factory has made, used in a fight.</summary>
public class UsingBattleItemTests : BattleGame
{
    static BattleItemsManager Mine => BattleItemsManager.instance!;

    static PZPuzzleManager Board => PZPuzzleManager.instance!;

    /// <summary>
    /// Three at the start of a turn. An item that costs a move raises currTurn, so 2 are left after
    /// it.
    /// </summary>
    static int MovesLeft => battle.playerTurns - battle.currTurn;

    /// <summary>
    /// Hides the Begin of the base class for calls without arguments. The items are set once the
    /// battle exists, and the test starts on the player's turn.
    /// </summary>
    void Begin()
    {
        base.Begin();
        Mine.Init(SamplePlayer.Startup());
        AwaitTurn();
    }

    /// <summary>
    /// The pauses let the menu settle before the tap and the choice take effect after it. If the
    /// item is refused the menu stays open, so a test can tap another item without opening it
    /// again.
    /// </summary>
    static void Choose(string item)
    {
        AwaitTurn();
        Robot.Tap("potion1");
        Robot.Wait(item);
        Robot.Run(0.5f);
        Robot.Tap(item);
        Robot.Run(0.5f);
    }

    /// <summary>Two neighbours of which a swap changes nothing.</summary>
    static (PZGem Left, PZGem Right) Twins =>
        (from x in Enumerable.Range(0, Board.boardWidth - 1)
         from y in Enumerable.Range(0, Board.boardHeight)
         let pair = (Left: Board.board[x, y]!, Right: Board.board[x + 1, y]!)
         where pair.Left.colorIndex >= 0 && pair.Left.colorIndex == pair.Right.colorIndex
         select pair).First();

    [Fact]
    public void A_potion_costs_a_move_and_a_unit_but_only_whoever_is_hurt_gets_one()
    {
        Begin();
        var (me, soups) = (battle.activePlayer.monster!, Mine.GetQuantity(2));
        // At full health the soup is refused, and neither a unit nor a move is lost.
        me.currHP = me.maxHP;
        Choose("Chicken Soup");
        Robot.Wait("Your Hero already is at full Health");
        Assert.Equal((soups, 3), (Mine.GetQuantity(2), MovesLeft));
        me.currHP = 1;
        Robot.Tap("Chicken Soup");
        Until(() => MovesLeft == 2, "the move");
        // Starting from 1, the soup heals 250 and so gives 251, or the maximum if that is lower.
        Assert.Equal((soups - 1, Math.Min(me.maxHP, 251)), (Mine.GetQuantity(2), me.currHP));
    }

    [Theory]
    [InlineData("Hot Water Bottle", 4, "Your Hero must be Chilled to use this Antidote")]
    [InlineData("Itch Cream", 5, "Your Hero must be Poisoned to use this Antidote")]
    public void An_antidote_is_kept_for_whoever_needs_it(string item, int id, string reason)
    {
        // The hero of a fresh battle is neither chilled nor poisoned, so both antidotes are
        // refused with their reason and cost nothing.
        Begin();
        var left = Mine.GetQuantity(id);
        Choose(item);
        Robot.Wait(reason);
        Assert.Equal((left, 3), (Mine.GetQuantity(id), MovesLeft));
    }

    [Fact]
    public void A_blender_costs_a_move_and_gives_the_gems_new_places()
    {
        Begin();
        // The places are copied into a list now. A query left unevaluated would read the places
        // after the blending and find no difference.
        var (blenders, before) = (Mine.GetQuantity(8), Board.Puzzle.Gems.Select(static gem => (gem.X, gem.Y)).ToList());
        Choose("Board Blender");
        Until(() => MovesLeft == 2, "the move");
        Assert.Equal(blenders - 1, Mine.GetQuantity(8));
        Assert.NotEqual(before, Board.Puzzle.Gems.Select(static gem => (gem.X, gem.Y)));
    }

    /// <summary>The board says that only an item helps, and gives way to it. One that cannot help costs nothing.</summary>
    [Fact]
    public void On_a_board_without_a_move_the_hammer_sees_what_it_hits()
    {
        Begin();
        // Gems side by side or above each other differ by one colour, for example 0 at (0, 0) and
        // 1 at (1, 0), and all are locked. So there is neither a match nor a swap that could make
        // one.
        foreach (var gem in Board.Puzzle.Gems) (gem.Color, gem.Type, gem.IsLocked) = ((gem.X + gem.Y) % 6, GemType.LOCKED, true);
        Board.Puzzle.EnsureMove();
        Robot.Run(0.5f);
        Assert.True(Robot.Sees("Puzzle/Message"));
        var (blenders, gems) = (Mine.GetQuantity(8), TQResourceManager.resources[ResourceType.Gems]);
        // Stirring cannot free locked gems, so the blender is refused and keeps its unit, the gems
        // and the move.
        Choose("Board Blender");
        Robot.Wait("Stirring does not help here. Try another item!");
        Assert.Equal((blenders, gems, 3), (Mine.GetQuantity(8), TQResourceManager.resources[ResourceType.Gems], MovesLeft));
        Robot.Tap("Orb Hammer");
        Robot.Run(0.5f);
        // The message gives way while the hammer waits for its target, or it would cover the
        // board.
        Assert.False(Robot.Sees("Puzzle/Message"));
        Board.board[3, 3]!.OnPress(true);
        Until(() => Board.board[3, 3]!.gemType == GemType.NORMAL && Robot.Sees("Puzzle/Message"), "the lock to break, and the board to say it again");
    }

    [Fact]
    public void Against_players_only_what_was_made_before_is_there()
    {
        Begin();
        // An item that was owned and used up: against players it is not listed, otherwise it
        // appears with x0.
        Mine.userBattleItems.Find(owned => owned.battleItemId == 2)!.quantity = 0;
        battle.pvpMode = true;
        AwaitTurn();
        Robot.Tap("potion1");
        Robot.Wait("Plaster");
        Assert.False(Robot.Sees("Chicken Soup"));
        Robot.Press(Key.Escape);
        battle.pvpMode = false;
        Robot.Run(0.5f);
        Robot.Tap("potion1");
        Robot.Wait("Chicken Soup/x0");
    }

    [Fact]
    public void A_hammer_costs_no_move_and_long_arms_cost_one()
    {
        Begin();
        var (hammers, arms) = (Mine.GetQuantity(6), Mine.GetQuantity(7));
        Choose("Orb Hammer");
        // Escape lets go of the chosen hammer before it has hit, so none is used up.
        Robot.Press(Key.Escape);
        Robot.Run(0.3f);
        Assert.Equal((null, 0, hammers), (Mine.currentlySelectedBattleItem, TQPopupManager.instance.topLayer, Mine.GetQuantity(6)));
        Choose("Orb Hammer");
        Board.board[3, 3]!.OnPress(true);
        AwaitTurn();
        Until(() => Board.Puzzle.IsResting, "rest");
        Assert.Equal((hammers - 1, 3, (UserBattleItem?)null), (Mine.GetQuantity(6), MovesLeft, Mine.currentlySelectedBattleItem));

        Choose("Long Arms");
        // A swap of two gems of one colour makes no match, so the move counts only because of the
        // long arms.
        var (left, right) = Twins;
        // Touched only, it does not get free.
        var other = Board.board[0, Board.boardHeight - 1]!;
        other.OnPress(true);
        other.OnPress(false);
        left.OnPress(true);
        // A gem that was touched but not dragged must still swap back. The twins may happen to
        // include this corner as their left gem, and then the check says nothing.
        Assert.True(other.b_PerformReturnSwapCheck || other == left);
        left.OnDrag(new(200, 0));
        left.OnPress(false);
        Until(() => MovesLeft == 2, "the move");
        Robot.Run(1);
        Assert.Equal((arms - 1, 2), (Mine.GetQuantity(7), MovesLeft));
    }

    [Fact]
    public void Putty_waits_for_a_hole()
    {
        Begin();
        var (hole, putties) = (Board.board[3, 3]!, Mine.GetQuantity(9));
        // Makes the hole in the puzzle itself, and the snapshot below keeps it. Only so can the
        // last check show that filling it changed the kept state too.
        var gem = Board.Puzzle.Cells[3, 3]!;
        (gem.IsHole, gem.Type, gem.Color) = (true, GemType.NONE, Gem.HoleColor);
        battle.SaveWithBoardSnapshot();
        Choose("Putty");
        // This cell is no hole, so the putty stays selected and is not used up.
        Board.board[4, 4]!.OnPress(true);
        Assert.NotNull(Mine.currentlySelectedBattleItem);
        hole.OnPress(true);
        Until(() => Board.Puzzle.IsResting, "rest");
        Assert.Equal((false, putties - 1, 3), (Board.board[3, 3]!.isHole, Mine.GetQuantity(9), MovesLeft));
        // Whoever closes the game now finds it filled.
        Assert.False(battle.savedState!.board![3][3]!.isHole);
    }

    [Fact]
    public void Whoever_does_not_buy_holds_nothing()
    {
        Begin();
        // With nothing owned, choosing the hammer leads to the offer to buy one.
        Mine.userBattleItems.Clear();
        var gems = TQResourceManager.resources[ResourceType.Gems];
        Choose("Orb Hammer");
        Robot.Wait("Purchase Orb Hammer?");
        Robot.Run(0.5f);
        // Turning down the offer must also drop the selection, or the next touch would strike with
        // a hammer that nobody paid for.
        Robot.Press(Key.Escape);
        Robot.Run(0.5f);
        Assert.Null(Mine.currentlySelectedBattleItem);
        Choose("Orb Hammer");
        Robot.Run(0.5f);
        Robot.Tap("GenericPopup/(g) 5");
        Robot.Run(0.5f);
        Board.board[3, 3]!.OnPress(true);
        Assert.Equal(gems - 5, TQResourceManager.resources[ResourceType.Gems]);
    }
}
