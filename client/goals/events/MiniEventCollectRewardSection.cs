using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What waits to be collected, and the button for it: a tier of an event, or what the squad has won.</summary>
public sealed class MiniEventCollectRewardSection : Widget
{
    const float Cell = 372;

    readonly Label RewardReadyLabel = new("", Styles.Heading);
    readonly MenuButton CollectRewardButton = new("green", "COLLECT") { Name = "Collect" };
    readonly Spinner CollectRewardSpinner = new() { Active = false, Size = new(52, 52) };
    readonly Stack TierPrizesGrid = new(Arrangement.Vertical) { Gap = 6 };

    Action<Action<bool>>? claim;

    /// <param name="isTall">It stands in a narrow panel, all in one column. Otherwise the prizes are at its left.</param>
    public MiniEventCollectRewardSection(bool isTall)
    {
        (Name, Active) = ("Collect", false);
        if (isTall)
        {
            (RewardReadyLabel.Top, RewardReadyLabel.Left, RewardReadyLabel.Right, RewardReadyLabel.Align) = (0, 8, 8, TextAlign.Center);
            (TierPrizesGrid.Top, TierPrizesGrid.Pivot) = (44, Pivots.Top);
            (CollectRewardButton.Bottom, CollectRewardButton.Size) = (0, new(Cell, 68));
            CollectRewardSpinner.Bottom = 8;
            foreach (var part in (Widget[])[RewardReadyLabel, TierPrizesGrid, CollectRewardButton, CollectRewardSpinner]) Children.Add(part);
            return;
        }
        (TierPrizesGrid.Left, TierPrizesGrid.Pivot) = (16, Pivots.Left);
        (RewardReadyLabel.Top, RewardReadyLabel.Left, RewardReadyLabel.Right, RewardReadyLabel.Align) = (28, 0, 0, TextAlign.Center);
        (CollectRewardButton.Bottom, CollectRewardButton.Size) = (26, new(280, 72));
        CollectRewardSpinner.Bottom = 36;
        Children.Add(new Sprite("panel-inset") { Inset = 0, Children = { TierPrizesGrid } });
        Children.Add(new Widget { Left = Cell + 32, Right = 16, Top = 0, Bottom = 0, Children = { RewardReadyLabel, CollectRewardButton, CollectRewardSpinner } });
    }

    /// <summary>Offers something.</summary>
    /// <param name="claim">Asks for it, and tells whether it was granted. The reward itself needs no help from here.</param>
    public void Show(string title, IEnumerable<RewardProto> prizes, Action<Action<bool>> claim)
    {
        Active = true;
        this.claim = claim;
        RewardReadyLabel.Text = title;
        foreach (var old in TierPrizesGrid.Node.Children.ToArray()) old.Destroy();
        foreach (var prize in prizes) TierPrizesGrid.Children.Add(new MiniEventPrizeTierCell(prize, Cell));
        ShowWaiting(false);
        CollectRewardButton.OnClick = CollectButtonOnTap;
    }

    void CollectButtonOnTap()
    {
        ShowWaiting(true);
        var asked = claim!;
        // By the time of the answer the next tier may stand here.
        var money = TierPrizesGrid.Node.Children.Select(static cell => cell.Get<MiniEventPrizeTierCell>()!).Where(static prize => prize.Money is not null)
            .Select(static prize => (prize.Money!.Value, prize.Icon.Node.WorldPosition)).ToList();
        asked(isGranted =>
        {
            if (claim == asked) ShowWaiting(false);
            if (!isGranted || !Node.IsLive) return;
            TQSoundManager.instance?.PlayOneShot(TQSoundManager.SecretGiftCollected);
            foreach (var (resource, place) in money) CoinFlight.Instance.Launch(resource, new(place.X, place.Y), 8);
        });
    }

    void ShowWaiting(bool isWaiting) => (CollectRewardButton.Active, CollectRewardSpinner.Active) = (!isWaiting, isWaiting);
}
