namespace Brindlecove;

[Pending("showing how friends make room for more Zindles")]
public static class TQBonusSlotTutorial
{
    [Pending("the tutorial itself, so nobody is sent to it")]
    public static bool CheckIfSlotAlreadyHired() => true;
}
