using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>The levels of a building, and the one at which it works: while it is built or upgraded, the one before.</summary>
public static class Levels
{
    extension(IGameData data)
    {
        public BuildingLevel? Below(BuildingLevel level) => data.Building(level.Info.PredecessorStructId);

        /// <summary>The first level, which stands for the kind.</summary>
        public BuildingLevel First(BuildingLevel level)
        {
            while (data.Below(level) is { } below) level = below;
            return level;
        }

        /// <summary>Whether a level is that one, or above it.</summary>
        public bool Reaches(BuildingLevel? level, int structId)
        {
            for (; level is not null; level = data.Below(level))
                if (level.Id == structId) return true;
            return false;
        }
    }

    extension(IPlayerRecords player)
    {
        /// <summary>The level that a building has or is getting.</summary>
        public BuildingLevel? Level(FullUserStructureProto building) => player.Data.Building(building.StructId);

        /// <summary>None while it is built for the first time.</summary>
        public BuildingLevel? WorkingLevel(FullUserStructureProto building)
        {
            var level = player.Level(building);
            return building.IsComplete || level is null ? level : player.Data.Below(level);
        }

        /// <summary>How many buildings work at a level, or above it.</summary>
        public int Standing(int structId) => player.Buildings.Count(building => player.Data.Reaches(player.WorkingLevel(building), structId));

        /// <summary>What the player's town hall, laboratory and the like can do now: <c>player.Working&lt;LabProto>()</c>.</summary>
        public T? Working<T>() where T : class
        {
            for (var i = 0; i < player.Buildings.Count; i++)
                if (player.Level(player.Buildings[i])?.Kind is T && player.WorkingLevel(player.Buildings[i])?.Kind is T working) return working;
            return null;
        }
    }
}
