/*
 * Opens a sample battle and lays a column of buttons over it, each of which drives the running
 * fight directly. Make builds the page and its buttons; Button wraps an action so that it receives
 * the current PZCombatManager on each click. The longer actions have methods of their own, and two
 * static counters step through the lands and the attack words.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>Two Zindles on their field, and buttons for all that they do to each other: to film a blow, and to tune it.</summary>
static class FightPage
{
    /// <summary>
    /// The numbers after each name are passed as mine and theirs, so one method serves three pages.
    /// </summary>
    [Page("Fight", 3, 21), Page("Shootout", 15, 12), Page("FirstFight", 1, 10)]
    public static Node Make(int mine, int theirs)
    {
        var page = BattlePages.Make([mine, 30, 9], [(theirs, 30), (9, 4), (34, 6)]);
        page.Children.Add(new Panel
        {
            Name = "Buttons", Depth = 100, Components = { new PZFadeOnResultScreen() },
            Children =
            {
                new Stack(Arrangement.Vertical)
                {
                    Right = 24, Top = 12, Gap = 2, Pivot = Pivots.TopRight, Scale = 0.45f,
                    Children =
                    {
                        Button("Strike", battle => battle.InteruptWithPlayerTurn(40)),
                        Button("Many shots", battle => battle.InteruptWithPlayerTurn((int)(battle.activePlayer.monster!.totalDamage * 5))),
                        Button("Whole turn", TakeTurn),
                        Button("Be struck", battle => battle.InteruptWithEnemyTurn(20)),
                        Button("Beat", battle => battle.InteruptWithPlayerTurn(1_000_000)),
                        Button("Be beaten", battle => battle.InteruptWithEnemyTurn(1_000_000)),
                        Button("Weaken", Weaken),
                        Button("Combo", _ => TQActionManager.Puzzle.OnComboChange?.Invoke(6)),
                        Button("Rain", battle => battle.MakeItRain()),
                        Button("Word", SayWord),
                        Button("Land", _ => PZScrollingBackground.instance!.SetBackgrounds(tasks[land++ % tasks.Length])),
                    },
                },
            },
        });
        return page;
    }

    /// <summary>
    /// Each task carries only the prefix of its ground picture, which is all that the Land button
    /// sets.
    /// </summary>
    static readonly FullTaskProto[] tasks =
        [.. ((string[])["bay", "crater", "quarry", "heights", "woods", "laundry", "castle", "bakery", "lecturehall", "meadow"]).Select(land => new FullTaskProto { GroundImgPrefix = land })];
    /// <summary>
    /// Static, so they count on when the page is opened again. The remainder wraps them: with ten
    /// lands, the eleventh press shows "bay" again.
    /// </summary>
    static int land, word;

    static void SayWord(PZCombatManager battle)
    {
        // The chosen method is called first, and SayAttackWords is run after it.
        var words = battle.View.AttackWords;
        ((Action[])[words.Ballin, words.CantTouchThis, words.HammerTime, words.MakeItRain])[word++ % 4]();
        battle.View.Run(battle.View.SayAttackWords());
    }

    static void TakeTurn(PZCombatManager battle)
    {
        // playerTurns is read again before each pass, so a change made by OnBreakGems alters the
        // number of moves.
        for (var move = 0; move < battle.playerTurns; move++) battle.OnBreakGems([4, 4, 4, 4, 4, 4], 3);
    }

    static void Weaken(PZCombatManager battle)
    {
        foreach (var fighter in (PZCombatUnit[])[battle.activePlayer, battle.activeEnemy])
        {
            // Leaves a fifth: of 1,000 health, 200 remain. It must be set before the bleeding
            // checks, which would otherwise judge the old value.
            fighter.health = fighter.monster!.maxHP / 5;
            fighter.CheckBleed();
        }
        battle.CheckBleed(battle.activePlayer);
    }

    /// <summary>
    /// The manager is looked up at the click, not when the button is made, so the button acts on
    /// the battle that is current then.
    /// </summary>
    static MenuButton Button(string text, Action<PZCombatManager> act) => new("orange", text) { Width = 200, OnClick = () => act(PZCombatManager.instance!) };
}
