namespace Brindlecove;

/// <summary>The tabs of the factory.</summary>
public enum ItemFactoryScreenMode { ALL_ITEMS, POTION, PUZZLE }
