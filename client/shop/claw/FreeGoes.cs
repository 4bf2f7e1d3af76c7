using Com.Sorvik.Proto;
using BoosterPackType = Com.Sorvik.Proto.BoosterPackProto.Types.BoosterPackType;

namespace Brindlecove;

/// <summary>What a claw machine has to give away: a go for each ticket and, at the basic one, that of the day.</summary>
readonly record struct FreeGoes(int Tickets, bool IsDaily)
{
    public static FreeGoes At(BoosterPackProto machine) =>
        new(TQWhiteboard.noOfFreeSpinsForBoosterPack(machine.BoosterPackId), machine.Type == BoosterPackType.Basic && TQGachaSpinner.hasFreeGachaSpin);

    public int Count => Tickets + (IsDaily ? 1 : 0);

    /// <summary>For the button; empty when the next go has its price.</summary>
    public string Text => IsDaily ? "DAILY SPIN!" : Tickets switch { < 1 => "", 1 => "1 FREE SPIN!", _ => $"{Tickets} FREE SPINS!" };
}
