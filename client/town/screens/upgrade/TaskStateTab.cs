using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Whether a next level can be had now, with the button that buys it.</summary>
public sealed class TaskStateTab : ActionStrip
{
    public readonly TQBuyButton buyButton = new() { Right = 24, Width = 212 };

    public TaskStateTab() : base("", "") => Children.Add(buyButton);

    public void InitForBuilding(bool unlocked, TQFullBuildingProto buildingProto, Action<ResourceType, int>? buyTrigger)
    {
        buyButton.Active = true;
        buyButton.Init(unlocked, buildingProto, buyTrigger);
        IsReady = unlocked;
        Title = unlocked ? "Ready for Upgrade!" : "Woops!";
        Note = unlocked ? "You have met all the requirements to upgrade" : $"You are missing {TQWhiteboard.MissingRequirements(buildingProto.prereqs)} requirements to upgrade";
    }

    /// <summary>There is no next level.</summary>
    public void InitMax()
    {
        buyButton.Active = false;
        (IsReady, Title, Note) = (true, "Building at Max", "This building cannot be upgraded anymore");
    }
}
