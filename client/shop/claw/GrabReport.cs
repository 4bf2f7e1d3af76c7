/*
 * Reports each go to two receivers, either of which may be absent. Send is for a single go and
 * SendHighRoller for many at once. The analytics get the prize as drawn, while the statistics get
 * the monsters that were really granted, looked up by KindsOf.
 */
using Com.Sorvik.Proto;
using BoosterPackType = Com.Sorvik.Proto.BoosterPackProto.Types.BoosterPackType;
using RewardType = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

/// <summary>Tells the statistics what a go at the claw machine has cost and brought.</summary>
static class GrabReport
{
    /// <param name="tokens">0 for one that was free.</param>
    public static void Send(BoosterPackProto pack, BoosterItemProto prize, UserRewardProto granted, int tokens, bool isDaily = false, bool isTicket = false)
    {
        // A ticket and the daily go are told apart: the daily one is sent with isFree false and
        // isDaily true, unless the caller sets both.
        TQAnalyticsManager.instance?.LogGachaPurchased(0, tokens, IsBasic(pack), isHighRoller: false, [prize.Reward], isFree: isTicket, isDaily);
        if (TQSolvaneManager.instance is not { } statistics) return;
        if (prize.Reward.Typ == RewardType.Monster)
            foreach (var zindle in KindsOf(granted)) Record(zindle);
        else if (prize.Reward.Typ == RewardType.Item)
        {
            var item = TQDataManager.instance.Get<ItemProto>(prize.Reward.StaticDataId);
            if (isDaily) statistics.RecordDailyFreeSpin(null, item, isIn: true);
            else statistics.RecordBasicGrab(null, item, tokens, isIn: true);
        }

        void Record(MonsterProto zindle)
        {
            // The order decides, as several cases can hold at once: a daily go during the tutorial
            // counts as a tutorial grab, and a daily go at the basic machine as daily, not basic.
            if (TQTutorialManager.IsOn && (isDaily || IsBasic(pack))) statistics.RecordCollectTutorialBasicGrab(zindle, isIn: true);
            else if (isDaily) statistics.RecordDailyFreeSpin(zindle, null, isIn: true);
            else if (IsBasic(pack)) statistics.RecordBasicGrab(zindle, null, tokens, isIn: true);
            else if (pack.Type == BoosterPackType.Ultimate) statistics.RecordUltimateGrab(zindle, tokens);
        }
    }

    public static void SendHighRoller(BoosterPackProto pack, BoosterItemProto prize, UserRewardProto granted)
    {
        // The price is worked out here and not passed in, so it has to be the bulk price that the
        // player was charged.
        var tokens = Grabs.Price(TQDataManager.instance, pack, inBulk: true);
        TQAnalyticsManager.instance?.LogGachaPurchased(0, tokens, isBasic: false, isHighRoller: true, [prize.Reward], isFree: false, isDaily: false);
        // All monsters go into one record, where Send makes one for each.
        TQSolvaneManager.instance?.RecordHighRoller([.. KindsOf(granted)], tokens);
    }

    /// <summary>
    /// A monster that the static data does not know is dropped by OfType, so the lists may be
    /// shorter than what was granted.
    /// </summary>
    static IEnumerable<MonsterProto> KindsOf(UserRewardProto granted) =>
        granted.UpdatedOrNewMonsters.Select(static zindle => TQDataManager.instance.Get<MonsterProto>(zindle.MonsterId)).OfType<MonsterProto>();

    static bool IsBasic(BoosterPackProto pack) => pack.Type == BoosterPackType.Basic;
}
