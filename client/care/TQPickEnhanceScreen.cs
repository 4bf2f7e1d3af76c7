/*
 * Lets the player choose the Zindle to enhance from a grid of cards. Init either fills the grid
 * or, while an enhancement is already running, hands over to the screen that shows it. PickMonster
 * turns away whoever is at the top level, and otherwise gives the choice to the enhancement
 * manager before the next page slides in.
 */
using Engine;

namespace Brindlecove;

/// <summary>The laboratory's first page: the player picks who is to be fed.</summary>
public sealed class TQPickEnhanceScreen : TQFunctionalScreen
{
    public static TQPickEnhanceScreen? instance;

    readonly TQMobsterGrid grid = new() { Left = 22, Right = 18, Top = 18, Bottom = 20, EmptyText = "Nobody has time for this right now" };

    public TQPickEnhanceScreen()
    {
        instance = this;
        Children.Add(new Sprite("itemsquare") { Left = 16, Right = 16, Top = 12, Bottom = 12, Children = { grid } });
    }

    public TQMobsterGrid Grid => grid;

    /// <summary>
    /// Without a manager this is false too, as the pattern does not match null.
    /// </summary>
    public override bool IsAvailable => TQEnhancementManager.instance is { hasEnhancement: false, currLab.QueueSize: > 0 };

    /// <summary>While somebody is being fed, that is what is shown.</summary>
    public override void Init()
    {
        if (TQEnhancementManager.instance is { hasEnhancement: true })
        {
            TQGoonScreen.instance!.Init(GoonScreenMode.DO_ENHANCE);
            return;
        }
        TQEnhancementManager.instance!.ClearTemp();
        grid.Init(GoonScreenMode.PICK_ENHANCE, recycle: true);
    }

    public override void Reset() => grid.RecycleCards();

    public void PickMonster(PZMonster zindle)
    {
        // An EvolutionMonsterId below 1 means that there is no next form, so only the others are
        // told of the evolution lab.
        if (zindle.level >= zindle.monster.MaxLevel)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke(zindle.monster.EvolutionMonsterId < 1
                ? $"Oops, {zindle.monster.DisplayName} is at max enhancement level."
                : $"{zindle.monster.DisplayName} is at max level. Use the evolution lab to create the next form.");
            return;
        }
        TQEnhancementManager.instance!.SetEnhancementMonster(zindle);
        TQGoonScreen.instance!.DoShiftRight(doIcon: false);
    }

    protected override void Listen() => Hear(ref TQActionManager.Goon.OnMonsterListChanged, grid.RefreshSoon);
}
