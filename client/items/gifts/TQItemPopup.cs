using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>A prize of the claw that is no Zindle. The player has it already: the server's answer has told all that there is now.</summary>
public sealed class TQItemPopup() : RewardWindow("You won!")
{
    public void OpenWithItemProto(BoosterItemProto prize)
    {
        var reward = new TQReward(prize.Reward);
        Show(reward, reward.IsResource ? $"You received {reward.name.ToLowerInvariant()}" : reward.name);
    }

    protected override void Collect(Action done) => done();
}
