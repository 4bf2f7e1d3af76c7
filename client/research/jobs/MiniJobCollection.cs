/*
 * Shows a finished job with the damage to its team and its rewards, and lets the player collect
 * them. The constructor needs an active job: it has the manager work out team and damage, then
 * builds the picture from those lists. A click hands the cash and oil due to the resource
 * manager's Accept, with Collect as the callback. Collect asks the manager to redeem; on success
 * the coins fly and the owner's callback runs.
 */
using Com.Sorvik.Proto;
using Engine;
using RewardType = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

/// <summary>A team is back: who it is, what it has cost them, and what they bring.</summary>
public sealed class MiniJobCollection : Widget
{
    readonly TQMiniJobManager manager;
    readonly Action collected;
    readonly MenuButton collect = new("green", "Collect") { Bottom = 24, Size = new(240, 72) };
    readonly Stack prizes = new() { Gap = 14 };
    readonly Spinner spinner = new() { Bottom = 34, Active = false };

    public MiniJobCollection(TQMiniJobManager manager, Action collected)
    {
        (this.manager, this.collected) = (manager, collected);
        Inset = 0;
        // Must come before the loop below, which pairs teamToDamage and damageDelt by index.
        manager.SetTeamAndDamage();
        var job = manager.currActiveJob!.MiniJob;
        var team = new Stack { Gap = 10 };
        for (var i = 0; i < manager.teamToDamage.Count; i++) team.Children.Add(new TQMiniJobHurtGoon(manager.teamToDamage[i], manager.damageDelt[i]));
        ShowRewards(prizes, job);
        collect.OnClick = () => TQResourceManager.instance!.Accept(Paid(RewardType.Cash), Paid(RewardType.Oil), Collect);
        Children.Add(new Sprite("itemsquare")
        {
            Left = 16, Right = 16, Top = 12, Bottom = 12,
            Children =
            {
                new Panel { Inset = 12, Clips = true, Children = { Rays() } },
                new Widget
                {
                    Left = 20, Right = 20, Height = 530,
                    Children =
                    {
                        new Label($"{job.Name}: done!", Styles.Dark(32)) { Top = 14 },
                        new Widget { Left = 0, Right = 0, Top = 68, Height = 190, Children = { team } },
                        new Widget { Top = 276, Size = new(420, 120), Children = { prizes } },
                        collect, spinner,
                    },
                },
            },
        });
    }

    /// <summary>
    /// Adds up the rewards of one kind, so two cash rewards of 50 and 30 give 80. Without an active
    /// job it is 0.
    /// </summary>
    int Paid(RewardType type) => manager.currActiveJob is { MiniJob: var job } ? Rewards(job).Sum(reward => reward.Typ == type ? reward.Amt : 0) : 0;

    /// <summary>
    /// OfType drops the reward fields that are not set, which protobuf leaves null.
    /// </summary>
    static IEnumerable<RewardProto> Rewards(MiniJobProto job) => new[] { job.RewardOne, job.RewardTwo, job.RewardThree }.OfType<RewardProto>();

    static Sprite Rays() => new("lightrays")
    {
        Size = new(1300, 1300), Place = new(0, 90), Alpha = 0.8f, Components = { new TweenRotation { To = new(0, 0, -360), Duration = 60, Repeat = Repeat.Loop, Enabled = true } },
    };

    /// <summary>What a job brings, large enough to look forward to.</summary>
    public static void ShowRewards(Stack row, MiniJobProto job)
    {
        // Walks a copy, because destroying a child can change the list of children.
        foreach (var old in row.Node.Children.ToArray()) old.Destroy();
        foreach (var reward in Rewards(job))
        {
            var prize = new TQMiniJobReward { Scale = 1.5f };
            prize.Init(reward);
            row.Children.Add(new Widget { Size = new(84, 84), Children = { prize } });
        }
        row.Reposition();
    }

    // Into the wallet in the page's head.
    void SendHome(MiniJobProto job)
    {
        // The index of a reward is also that of its widget, since ShowRewards adds one widget for
        // each reward in this same order. A reward without a resource sends no coins.
        foreach (var (place, reward) in Rewards(job).Index())
            if (new TQReward(reward).Resource is { } type) CoinFlight.Instance.LaunchFrom(prizes.Node.Children[place].Get<Widget>()!, type);
    }

    void Collect()
    {
        // It is not the running one any more once it is paid, while this is still fading away.
        if (manager.currActiveJob?.MiniJob is not { } job) return;
        (collect.Active, spinner.Active) = (false, true);
        // The job was taken above because a successful redeem clears currActiveJob before it
        // answers, and the coins still need its rewards. A refusal just gives the button back, for
        // another try.
        manager.RedeemCurrJob(isPaid =>
        {
            (collect.Active, spinner.Active) = (true, false);
            if (!isPaid) return;
            TQSoundManager.instance?.PlayOneShot(TQSoundManager.collectCash);
            SendHome(job);
            collected();
        });
    }
}
