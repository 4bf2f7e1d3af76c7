/*
 * Fills the improvement rows and, for a town hall, the grid of unlocked buildings.
 * SetBuildingBarInfo picks the rows by the building's type; its local function Row takes a pooled
 * row, writes the text and draws the old and next level as shares of the highest. It needs
 * improvementsList and the grid to be empty, which PoolRows sees to, and LayOut has to follow,
 * since the rows are not placed here. At the last level both buildings passed in are the same.
 */
using Com.Sorvik.Proto;
using Engine;
using Properties = Brindlecove.TQFullBuildingProto.Properties;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

// What changes from one level to the next, by kind of building.
public sealed partial class TaskInfoScreen
{
    void SetBuildingBarInfo(TQBuilding building, TQFullBuildingProto oldBuilding, TQFullBuildingProto nextBuilding)
    {
        // The scale of the bars: this level's value fills a bar completely.
        var last = nextBuilding.maxLevel;
        switch (building.combinedProto!.Type)
        {
            case StructType.ResourceGenerator:
                Row("Rate", Properties.ProductionRate, level => level.generator!.ProductionRate, " Per Hour");
                Row("Capacity", Properties.Capacity, level => level.generator!.Capacity);
                break;
            case StructType.ResourceStorage:
                Row("Capacity", Properties.Capacity, level => level.storage!.Capacity);
                break;
            case StructType.Hospital:
                Queue(level => level.hospital!.QueueSize);
                Row("Heal Speed", Properties.SecsToFullyHealMultiplier, level => level.hospital!.SecsToFullyHealMultiplier, "%");
                break;
            case StructType.Residence:
                Row("Slots", Properties.NumMonsterSlots, level => level.residence!.NumMonsterSlots);
                break;
            case StructType.TownHall:
                InitTownHallGrid(oldBuilding, nextBuilding);
                Row("Pvp Cost", Properties.PvpQueueCashCost, level => level.townHall!.PvpQueueCashCost);
                Row("Resource Capacity", Properties.ResourceCapacity, level => level.townHall!.ResourceCapacity);
                break;
            case StructType.Lab:
                Queue(level => level.lab!.QueueSize);
                Row("XP Multiplier", Properties.PointsMultiplier, level => level.lab!.PointsMultiplier, "%");
                break;
            case StructType.Evo:
                var evo = nextBuilding.evoChamber!;
                // The text names a quality and a tier, which cannot be measured, so the bar
                // follows the level number: level 3 of 6 fills half.
                Row("Unlocks", Properties.QualityUnlocked, level => level.structInfo.Level, text: $"{evo.QualityUnlocked} Evo {evo.EvoTierUnlocked}");
                break;
            case StructType.MiniJob:
                // The bar follows the level here too, while the text comes from the job limit.
                Row("Reward Tiers", Properties.GeneratedJobLimit, level => level.structInfo.Level);
                break;
            case StructType.TeamCenter:
                Row("Power Limit", Properties.TeamCostLimit, level => level.teamCenter!.TeamCostLimit);
                break;
            case StructType.Clan:
                Row("Help Limit", Properties.MaxHelpersPerSolicitation, level => level.clanHouse!.MaxHelpersPerSolicitation);
                Row("Donate Power", Properties.TeamDonationPowerLimit, level => level.clanHouse!.TeamDonationPowerLimit);
                break;
            case StructType.MoneyTree:
                var mine = nextBuilding.moneyTree!;
                // The value ignores the level, so both shares are 1 and the bar is full without a
                // gain. A rate of 0.5 reads "12 Per Day".
                Row("Rate", Properties.ProductionRate, _ => mine.ProductionRate, text: $"{MathF.Round(mine.ProductionRate * 24)} Per Day");
                Row("Capacity", Properties.Capacity, _ => mine.Capacity, text: $"{mine.Capacity}");
                break;
            case StructType.ResearchHouse:
                Row("Research Speed", Properties.ResearchSpeedMultiplier, level => level.researchHouse!.ResearchSpeedMultiplier, "%");
                break;
            case StructType.BattleItemFactory:
                Row("Power Limit", Properties.PowerLimit, level => level.battleItemFactory!.PowerLimit);
                break;
        }
        // A type without a case above adds no rows, and its empty section is hidden.
        improvementContainer.Active = improvementsList.Count > 0;

        // A queue that grows shows the old size and the gain; one that stays the same shows its
        // size alone.
        void Queue(Func<TQFullBuildingProto, int> size) => Row("Queue Size", Properties.QueueSize, level => size(level),
            text: size(nextBuilding) > size(oldBuilding) ? Sum(Properties.QueueSize) : $"{size(nextBuilding)}");

        // The last level has nothing to add.
        string Sum(Properties property, string unit = "")
        {
            // With a sum of 200, a gain of 50 and the unit " Per Hour" the text is "200 + 50 Per
            // Hour", the gain inside colour tags. At the last level it is "200 Per Hour".
            var gain = oldBuilding == nextBuilding ? unit : $" [22705a]+ {TQUtil.CommafyNumber(nextBuilding.GetDifferenceToPredecessor(property))}{unit}[-]";
            return $"{TQUtil.CommafyNumber(oldBuilding.PropertySumTillThisUpgrade(property))}{gain}";
        }

        void Row(string title, Properties property, Func<TQFullBuildingProto, float> value, string unit = "", string? text = null)
        {
            // The reader passed in must work for the last level as well as for the two shown, as
            // all three are read.
            var most = value(last);
            var row = TQPoolManager.instance.Get<ImprovementsField>(ImprovementsField.Template, improvementsGrid.Node);
            row.Init(title, text ?? Sum(property, unit), Share(oldBuilding), Share(nextBuilding), nextBuilding);
            (row.thisProperty, row.CompletedLevel, row.MaxLevel) = (property, oldBuilding.structInfo.Level, last.structInfo.Level);
            // PoolRows finds the row through this list; a row left out would stay on the screen.
            improvementsList.Add(row);

            // With 1200 as the most, 300 gives 0.25 and 450 gives 0.375. A most of 0 gives an
            // empty bar instead of a division by zero.
            float Share(TQFullBuildingProto level) => most > 0 ? Math.Clamp(value(level) / most, 0, 1) : 0;
        }
    }

    void InitTownHallGrid(TQFullBuildingProto oldBuilding, TQFullBuildingProto newBuilding)
    {
        var unlocks = TQBuildingManager.townHallUnlocks;
        // The tile shows how many more are allowed: 5 under the new hall and 3 under the old give
        // "2x".
        foreach (var more in unlocks.quntityChanged) AddTileToGrid(more, isNew: false, Allowed(more, newBuilding) - Allowed(more, oldBuilding));
        foreach (var higher in unlocks.levelChanged) AddTileToGrid(higher, isNew: false, 0);
        foreach (var first in unlocks.newUnlockList) AddTileToGrid(first, isNew: true, 0);
        buildingUnlockGrid.Reposition();
        // Rounds up: 13 tiles at 6 a line give (13 + 5) / 6 = 3 lines, and no tiles give 0, which
        // hides the section.
        var lines = (buildingUnlockGrid.Node.Children.Count + buildingUnlockGrid.MaxPerLine - 1) / buildingUnlockGrid.MaxPerLine;
        // The room is given its size by hand, so that the stack around it leaves space for the
        // tiles: 3 lines of 96 are 288 high.
        unlocksRoom.Size = new(buildingUnlockGrid.CellWidth * buildingUnlockGrid.MaxPerLine, lines * buildingUnlockGrid.CellHeight);
        unlocksContainer.Active = lines > 0;

        static int Allowed(StructureInfoProto info, TQFullBuildingProto hall) => TQWhiteboard.calculateMaxQuantityOfStructId(info.StructId, hall.townHall!);
    }

    void AddTileToGrid(StructureInfoProto building, bool isNew, int quantity)
    {
        var tile = TQPoolManager.instance.Get<TQUnlockBuildingTile>(TQUnlockBuildingTile.Template, buildingUnlockGrid.Node);
        tile.Node.Name = building.Name;
        // A quantity wins over the rest. Without one, a new building or one below level 2 reads
        // "NEW!", and a higher one for example "LVL 3".
        tile.Init(quantity >= 1 ? $"{quantity}x" : isNew || building.Level < 2 ? "NEW!" : $"LVL {building.Level}", building);
    }
}
