using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Who builds, and for how long.</summary>
public static class Builders
{
    /// <summary>One, and one more for each builder item.</summary>
    public static int Count(IPlayerRecords player) =>
        1 + player.Items.Sum(owned => player.Data.Find<ItemProto>(owned.ItemId) is { ItemType: ItemType.Builder } ? owned.Quantity : 0);

    public static long Milliseconds(IPlayerRecords player, StructureInfoProto level) =>
        (long)(player.Benefits.Reduced(ResearchType.IncreaseConstructionSpeed) * (level.MinutesToBuild * 60)) * 1000;
}
