using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Friends who help out, or gems, make more room in a residence: one level after the other, as far as the residence has come itself.</summary>
public static class BonusSlots
{
    /// <summary>The level that would come next; none when the residence has to be upgraded first.</summary>
    public static ResidenceProto? Next(IGameData data, FullUserStructureProto residence)
    {
        for (var level = data.Building(residence.StructId); level is not null; level = data.Below(level))
            if (level.Info.Level == residence.FbInviteStructLvl + 1) return level.Kind as ResidenceProto;
        return null;
    }
}
