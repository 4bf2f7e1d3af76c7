/*
 * Stacks the buttons for current offers and rewards, and on each update asks the managers which of
 * them to show and with what count. Nothing is pushed to the column, so a change in a manager
 * appears with the next update. The goals, event and calendar buttons keep their last state while
 * their manager is missing.
 */
using Engine;

namespace Brindlecove;

/// <summary>What there is for the player right now, below one another: offers, the squad goals or the event, the squad war, the calendar, free gems.</summary>
public sealed class TownColumn : Stack, IUpdate
{
    readonly ColumnButton
        sale = TQSaleButton.Make(),
        squadGoals = new("SquadGoals", new Sprite("squadreward2") { Height = 62 }, "Free gems") { OnClick = static () => new TQSquadRewardPopup().Open() },
        miniEvent = TQMiniEventButton.Make(),
        squadWar = TQSquadEventsButton.Make(),
        calendar = new("Calendar", new Sprite("today_tab") { Size = new(54, 64), Children = { new Sprite("icon-star") { Size = new(38, 38), Place = new(0, -6) } } }, "Bonus") { OnClick = static () => TQDailyLoginManager.Instance!.OpenLoginPoup() };

    readonly TQAdButton offers = new();

    public TownColumn() : base(Arrangement.Vertical)
    {
        (Name, Gap) = ("Column", 6);
        // The offers run as a component of their own; only their button joins the stack, and the
        // update below leaves it alone.
        Components.Add(offers);
        Children.Add(sale);
        Children.Add(squadGoals);
        Children.Add(miniEvent);
        Children.Add(squadWar);
        Children.Add(calendar);
        Children.Add(offers.Button);
    }

    void IUpdate.Update()
    {
        sale.Active = !TQTutorialManager.IsFirstRun;
        if (TQAchievementManager.instance is { } goals)
        {
            squadGoals.Active = goals.SquadRewardButton;
            Show(squadGoals.Badge, goals.WaitingSquadGoals);
        }
        if (TQMiniEventManager.instance is { } events)
        {
            miniEvent.Active = events.IsButtonShown;
            Show(miniEvent.Badge, events.CompletedTiersWithUnredeemedRewards);
        }
        squadWar.Active = TQSquadEventsButton.IsShown;
        // A missing manager, tournament or reward gives 0 alike; rewards that wait count as 1,
        // however many they are.
        Show(squadWar.Badge, TQClanEventManager.Instance?.currentTournament?.pendingRewards is null ? 0 : 1);
        if (TQDailyLoginManager.Instance is { } days)
        {
            calendar.Active = days.cachedResponse is not null;
            Show(calendar.Badge, days.hasNewReward ? 1 : 0);
        }
    }

    static void Show(TQBadge badge, int count)
    {
        // Runs on every update, so the badge is written only when its number differs.
        if (badge.notifications != count) badge.notifications = count;
    }
}
