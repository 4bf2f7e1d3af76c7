namespace Brindlecove;

/// <summary>The pages inside the functions of the Zindle screen.</summary>
public enum GoonSubScreenMode
{
    NONE, TEAM, SELL, HEAL, PICK_ENHANCE, DO_ENHANCE, PICK_EVOLVE, DO_EVOLVE, MINIJOB, DO_MINIJOB, SELECT_RESEARCH, PICK_RESEARCH, DO_RESEARCH,
    DETAILS_RESEARCH, MAKE_ITEM, BOARD_BUILDER,
}
