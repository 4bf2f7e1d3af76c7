namespace Brindlecove;

/// <summary>The pages of the Zindle screen, in their order.</summary>
public enum GoonScreenMode
{
    TEAM, SELL, HEAL, PICK_ENHANCE, DO_ENHANCE, PICK_EVOLVE, DO_EVOLVE, MINIJOB, SELECT_RESEARCH, MAKE_ITEM, BOARD_BUILDER,
}
