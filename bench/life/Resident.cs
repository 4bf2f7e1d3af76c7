using Brindlecove.App;
using Brindlecove.Rules;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Bench;

/// <summary>
/// Somebody who looks after a town as a sensible player does, by the same calls as the game's buttons. Each deed does what there is to do now, and
/// pays only what the purse holds.
/// </summary>
static partial class Resident
{
    /// <summary>Told of each deed, for whoever wants to see what came of it.</summary>
    public static Action<string>? Looked;

    /// <summary>How often each thing was done.</summary>
    public static readonly SortedDictionary<string, int> Deeds = [];

    /// <summary>What each of them has brought, or cost.</summary>
    public static readonly SortedDictionary<string, (long Cash, long Oil, long Gems)> Flows = [];

    /// <summary>Seconds that it takes to find a button, and to see what came of it.</summary>
    const double LooksForDeed = 3;

    static (int Cash, int Oil, int Gems) had;

    static TQBuildingManager Town => TQBuildingManager.instance!;
    static TQResourceManager Wallet => TQResourceManager.instance!;
    static TQMonsterManager Roster => TQMonsterManager.instance!;
    static TQItemManager Items => TQItemManager.instance!;
    static Dictionary<ResourceType, int> Purse => TQResourceManager.resources;

    /// <summary>Everything but fights.</summary>
    public static void LookAfterTown()
    {
        Life.KeepTime();
        Follow();
        foreach (var deed in (Action[])[Harvest, OpenCalendar, OpenGifts, Redeem, CollectPrizes, Build, Donate, Work, Heal, Feed, Evolve, Research, MakeItems, Grab, MeetSquad, Clear, Harvest, Redeem, Build, ChooseTeam, Sell])
        {
            deed();
            Follow();
            Looked?.Invoke(deed.Method.Name);
        }
        Life.KeepTime();
    }

    /// <summary>Does what a lesson asks for, if there is one, and ends the battle that the game came back to.</summary>
    public static void Follow()
    {
        while (true)
        {
            if (IsInBattle) Done(Fight() ? "victory" : "defeat");
            else if (TQTutorialManager.IsOn) Pupil.Follow(static () => !TQTutorialManager.IsOn || IsInBattle, "the end of a lesson");
            else return;
            Robot.Run(1);
        }
    }

    static bool IsInBattle => TQWhiteboard.currSceneType == SceneType.PUZZLE;

    static void Done(string what)
    {
        Deeds[what] = Deeds.GetValueOrDefault(what) + 1;
        Life.Think(LooksForDeed);
        Life.Answers();
        var (cash, oil, gems) = Flows.GetValueOrDefault(what);
        var (hadCash, hadOil, hadGems) = had;
        had = (Purse[ResourceType.Cash], Purse[ResourceType.Oil], Purse[ResourceType.Gems]);
        Flows[what] = (cash + had.Cash - hadCash, oil + had.Oil - hadOil, gems + had.Gems - hadGems);
    }

    static bool Has(ResourceType resource, int price) => Purse[resource] >= price;

    static void CloseAll()
    {
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        Robot.Frames(2);
    }

    // What waits for whoever comes home

    public static void Harvest()
    {
        foreach (var building in TQBuildingManager.collectors.ToList())
            if (building.collector is { canCollect: true } collector)
            {
                collector.Collect();
                Done("harvest");
            }
    }

    static void OpenCalendar()
    {
        if (TQDailyLoginManager.Instance is { hasNewReward: true } calendar)
        {
            calendar.OnClaimClicked();
            Done("calendar");
        }
        CloseAll();
    }

    static void OpenGifts()
    {
        if (Items.CanGiftBeRedeemed)
        {
            var isDone = false;
            Items.DoRedeemSecretGift(() => isDone = true);
            Robot.Wait(() => isDone, "a gift");
            Done("secret gift");
        }
        foreach (var gift in TQChatManager.instance!.myGifts.Where(static gift => !gift.HasBeenCollected).ToList())
        {
            TQChatManager.instance.CollectGift(gift);
            Done("gift");
        }
        CloseAll();
    }

    /// <summary>Quests and achievements that are done.</summary>
    static void Redeem()
    {
        foreach (var quest in TQQuestManager.instance!.currQuests.Where(static quest => quest.complete).ToList())
        {
            TQQuestManager.instance.CompleteQuest(quest);
            Done("quest");
        }
        foreach (var mine in TQAchievementManager.instance!.myAchievements.Values.Where(static mine => mine.IsWaiting).ToList())
        {
            TQAchievementManager.instance.Run(TQAchievementManager.instance.RedeemAchievement(mine, new()));
            Robot.Wait(() => mine.userAchievement.IsRedeemed, "an achievement");
            Done("achievement");
        }
        CloseAll();
    }

    /// <summary>What was reached in the event of the week and in the squad war.</summary>
    static void CollectPrizes()
    {
        var events = TQMiniEventManager.instance!;
        foreach (var tier in events.miniEventProto is { } record ? EventPoints.Waiting(record).ToList() : [])
        {
            var isPaid = false;
            events.HandleRedeemMiniEventRewardInitiatedByUserWithCallback(_ => isPaid = true, tier);
            Robot.Wait(() => isPaid, "the prize of an event");
            Done("event's prize");
        }
        if (TQClanEventManager.Instance is not { currentTournament.pendingRewards: not null } wars) return;
        var isClaimed = false;
        wars.handleRedeemTournamentRewardInitiatedByUserWithDelegate(_ => isClaimed = true);
        Robot.Wait(() => isClaimed, "the reward of a squad war");
        Done("squad war's reward");
    }

    public static void Donate()
    {
        foreach (var quest in TQQuestManager.instance!.currQuests.ToList())
            foreach (var job in quest.quest.Jobs.Where(static job => job.QuestJobType == QuestJobProto.Types.QuestJobType.DonateMonster))
                if (quest.Record(job) is { IsComplete: false } record && TQQuestManager.instance.AttemptDonation(quest, job, record, static () => { })) Done("donation");
    }

    /// <summary>Items that fill the purse where it is short of the next building.</summary>
    public static bool Unpack(ResourceType resource, int needed)
    {
        foreach (var owned in Items.currUserItems.Values.ToList())
            if (owned.Quantity > 0 && TQDataManager.instance.Get<ItemProto>(owned.ItemId) is { } item && item.ItemType == (resource == ResourceType.Cash ? ItemType.ItemCash : ItemType.ItemOil))
                while (!Has(resource, needed) && Items.GetUserItemCount(item.ItemId) > 0)
                {
                    Items.tradeItemForResources(item.ItemId);
                    Done($"{resource} from items");
                }
        return Has(resource, needed);
    }
}
