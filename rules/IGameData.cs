using Com.Sorvik.Proto;
using StartupConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants;

namespace Brindlecove.Rules;

/// <summary>The game's data as the rules look them up. The game and its server keep them each in their own way.</summary>
public interface IGameData
{
    StartupConstants Constants { get; }

    /// <summary>The static record of this kind and id, or none.</summary>
    T? Find<T>(int id) where T : class;

    /// <summary>The building level of an id, or none.</summary>
    BuildingLevel? Building(int structId);

    /// <summary>All levels of all buildings.</summary>
    IEnumerable<BuildingLevel> Buildings { get; }

    /// <summary>What something needs before it can be had.</summary>
    IEnumerable<PrereqProto> Requirements(GameType type, int id);

    /// <summary>What an item costs in gems, by the buildings that a player has.</summary>
    IEnumerable<ItemGemPriceProto> ItemPrices(int itemId);
}
