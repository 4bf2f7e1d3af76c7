/*
 * Picks the title, note and single button that fit the state of a building level or research rank.
 * Each Init method chooses a case, then passes the button to ShowOnly and the wording to Show. For
 * research it also keeps isUnlocked and isActive, and isActive drives a countdown that
 * UpdateResearchTimer renews by scheduling itself again.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// Whether the next level of a building or rank of a research can be had now, with the one button that helps: to buy it, to ask the clan for
/// help, or to speed up what is under way.
/// </summary>
public sealed class TaskStateTab : ActionStrip
{
    public readonly TQBuyButton buyButton = new() { Right = 24, Width = 212 };
    readonly TQTimerButton timerButton = new() { Right = 24, Size = new(212, 64) };
    readonly IconText timeRemaining = new("icon-clock", "", Styles.Dark(24)) { Right = 256 };

    Routine? refreshing;

    public TaskStateTab() : base("", "")
    {
        foreach (var part in (Widget[])[buyButton, timerButton, timeRemaining]) Children.Add(part);
        // Hides both buttons and the clock until an Init method picks a case.
        ShowOnly(null);
    }

    /// <summary>The rank shown has all it needs.</summary>
    public bool isUnlocked { get; private set; }

    /// <summary>A rank of its line is being researched.</summary>
    public bool isActive { get; private set; }

    public void InitForBuilding(bool unlocked, TQFullBuildingProto buildingProto, Action<ResourceType, int>? buyTrigger)
    {
        buyButton.Init(unlocked, buildingProto, buyTrigger);
        ShowOnly(buyButton);
        if (unlocked) Show(true, "Ready for Upgrade!", "You have met all the requirements to upgrade");
        else Show(false, "Woops!", $"You are missing {TQWhiteboard.MissingRequirements(buildingProto.prereqs)} requirements to upgrade");
    }

    /// <summary>There is no next level.</summary>
    public void InitMax()
    {
        ShowOnly(null);
        Show(true, "Building at Max", "This building cannot be upgraded anymore");
    }

    public void InitForResearch(ResearchProto entry, Action<ResourceType, int>? buyTrigger, Action speedUpTrigger)
    {
        var research = TQResearchManager.Instance!;
        (isUnlocked, isActive) = (research.IsResearchUnlocked(entry), research.IsActive(entry));
        buyButton.Init(isUnlocked, entry.CostType, entry.CostAmt, buyTrigger);
        // The order of the cases matters: missing requirements win over a running research, and
        // that wins over a completed one.
        if (!isUnlocked)
        {
            ShowOnly(buyButton);
            Show(false, "Woops!", $"You are missing {research.MissingRequirements(entry)} requirements to Research");
        }
        else if (isActive)
        {
            ShowOnly(timerButton);
            timerButton.Init(research.researchTimer, speedUpTrigger);
            Show(true, "Currently Researching!", "This research is currently in progress");
        }
        else if (research.GetCurrentResearchForResearchProto(entry)?.Level == research.GetMaxLevel(entry))
        {
            // Reached only when the rank held equals the highest one; with no rank held the level
            // is null, equals no maximum, and the last case applies.
            ShowOnly(null);
            Show(true, "Research Complete!", "This research has already been completed");
        }
        else
        {
            ShowOnly(buyButton);
            Show(true, "Ready for Research!", "You have met all the requirements to research");
        }
        // Runs in all four cases, so that a countdown left from an earlier rank is stopped even
        // when this one is not active.
        UpdateResearchTimer();
    }

    public void UpdateResearchTimer()
    {
        // Drops the call still pending, so that repeated Init calls don't leave several countdowns
        // running side by side.
        refreshing?.Stop();
        if (!isActive) return;
        // At zero or below the last text stays, yet the calls go on: isActive changes only in
        // InitForResearch.
        if (TQResearchManager.Instance is { timeLeft: > 0 and var left }) timeRemaining.Text = TQUtil.TimeStringShort(left);
        refreshing = After(1, UpdateResearchTimer);
    }

    void ShowOnly(Widget? button)
    {
        // Null matches neither button, so both go off, and the clock with them.
        foreach (var one in (Widget[])[buyButton, timerButton]) one.Active = one == button;
        timeRemaining.Active = button == timerButton;
    }

    void Show(bool isReady, string title, string note) => (IsReady, Title, Note) = (isReady, title, note);
}
