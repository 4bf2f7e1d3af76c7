namespace Brindlecove;

/// <summary>Which event comes on which day.</summary>
[Pending("all")]
public sealed class TQEventScheduleScreen : TQFunctionalScreen
{
    public override bool IsAvailable => true;
}
