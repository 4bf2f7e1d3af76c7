namespace Brindlecove;

[Pending("showing how friends make room for more Zindles")]
public static class TQBonusSlotTutorial
{
    [Pending("hiring a place does not exist yet, so nobody is sent to it")]
    public static bool CheckIfSlotAlreadyHired() => true;
}
