/*
 * Shows one prerequisite, whether it is met, and a button towards it if it is a missing building.
 * Init works out the text and the state once, so a change in the town shows after another Init. Go
 * closes the popups and has the town point its arrow at the building to upgrade.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Something that has to be there first. As long as it is missing, a tap leads to where it can be had.</summary>
public sealed class RequirementsField : RequirementRow
{
    public static readonly TQPrefab Template = new(static () => new RequirementsField().Node);

    readonly MenuButton goTo = new("green", "Go") { Right = 6, Size = new(76, 38), Style = Styles.White(20) };
    PrereqProto preReqProto = new();

    RequirementsField() : base("", false)
    {
        goTo.OnClick = Go;
        Children.Add(goTo);
    }

    public void Init(PrereqProto requirement)
    {
        preReqProto = requirement;
        // Falls back to the general text when the prerequisite is no research or its research is
        // not found.
        Text = requirement.PrereqGameType == GameType.Research && TQWhiteboard.GetResearchById(requirement.PrereqGameEntityId) is { } research
            ? $"{research.Name} Rank {research.Level}" : TQWhiteboard.GetRequirementString(requirement);
        IsMet = TQWhiteboard.isPrerequisiteComplete(requirement);
        goTo.Active = !IsMet && requirement.PrereqGameType == GameType.Structure;
    }

    public void Go()
    {
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        if (preReqProto.PrereqGameType != GameType.Structure || TQBuildingManager.instance is not { } town) return;
        town.FullDeselect();
        // The task bar is closed only if the town reports that it could point at something.
        if (town.PointArrowToUpgradeStructId(preReqProto.PrereqGameEntityId, preReqProto.Quantity)) TQTaskBar.instance?.CloseTaskBar();
    }
}
