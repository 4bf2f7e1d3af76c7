using Com.Sorvik.Proto;
using RewardType = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove.Server;

/// <summary>
/// Gives a player what was won, and notes it for the answer: items and Zindles as they are afterwards, amounts as they were paid.
/// <c>reply.Rewards = new Rewards(turn).Grant(job.RewardOne, job.RewardTwo).Granted;</c>
/// </summary>
sealed class Rewards(Turn turn, Player player)
{
    public Rewards(Turn turn) : this(turn, turn.Player) { }

    public UserRewardProto Granted { get; } = new();

    public Rewards Grant(params ReadOnlySpan<RewardProto?> rewards)
    {
        foreach (var reward in rewards)
            if (reward is not null) Grant(reward);
        return this;
    }

    /// <summary>Tells what has been granted before: items as they are now, and nothing that was paid.</summary>
    public void Tell(RewardProto reward)
    {
        if (reward.Typ == RewardType.Item) GrantItem(reward.StaticDataId, 0);
    }

    /// <summary>Storages hold only so much: what does not fit is lost.</summary>
    public int GrantResource(ResourceType type, int amount)
    {
        var paid = Storages.Fitting(turn.RecordsOf(player), type, player.Held(type), amount);
        player.Earn(type, paid);
        switch (type)
        {
            case ResourceType.Cash: Granted.Cash += paid; break;
            case ResourceType.Oil: Granted.Oil += paid; break;
            case ResourceType.Gems: Granted.Gems += paid; break;
            case ResourceType.GachaCredits: Granted.GachaCredits += paid; break;
        }
        return paid;
    }

    public UserItemProto GrantItem(int itemId, int quantity)
    {
        var items = player.Items.UserItems;
        var owned = items.FirstOrDefault(item => item.ItemId == itemId);
        if (owned is null) items.Add(owned = new() { UserUuid = player.Id, ItemId = itemId });
        owned.Quantity += quantity;
        if (!Granted.UpdatedUserItems.Contains(owned)) Granted.UpdatedUserItems.Add(owned);
        return owned;
    }

    /// <summary>Pieces fill up the Zindle that is begun, and then begin the next one. Its last piece starts putting it together.</summary>
    public void GrantPieces(int monsterId, int pieces)
    {
        var kind = turn.Content.Monsters[monsterId];
        while (pieces > 0)
        {
            var zindle = player.Roster.UsersMonsters.FirstOrDefault(zindle => zindle.MonsterId == monsterId && !zindle.IsComplete && zindle.NumPieces < kind.NumPuzzlePieces)
                ?? Add(kind);
            var added = Math.Min(pieces, Math.Max(1, kind.NumPuzzlePieces - zindle.NumPieces));
            zindle.NumPieces += added;
            pieces -= added;
            if (kind.NumPuzzlePieces <= 1) zindle.IsComplete = true;
            else if (zindle.NumPieces >= kind.NumPuzzlePieces) zindle.CombineStartTime = turn.Now;
            Note(zindle);
        }
    }

    public FullUserMonsterProto GrantWhole(int monsterId, int level = 1)
    {
        var zindle = Add(turn.Content.Monsters[monsterId], level);
        (zindle.NumPieces, zindle.IsComplete) = (turn.Content.Monsters[monsterId].NumPuzzlePieces, true);
        Note(zindle);
        return zindle;
    }

    void Grant(RewardProto reward)
    {
        switch (reward.Typ)
        {
            case RewardType.Cash: GrantResource(ResourceType.Cash, reward.Amt); break;
            case RewardType.Oil: GrantResource(ResourceType.Oil, reward.Amt); break;
            case RewardType.Gems: GrantResource(ResourceType.Gems, reward.Amt); break;
            case RewardType.GachaCredits: GrantResource(ResourceType.GachaCredits, reward.Amt); break;
            case RewardType.Item: GrantItem(reward.StaticDataId, Math.Max(1, reward.Amt)); break;
            // The amount is the level of a whole one; without it, it is a piece.
            case RewardType.Monster when reward.Amt > 0: GrantWhole(reward.StaticDataId, reward.Amt); break;
            case RewardType.Monster: GrantPieces(reward.StaticDataId, 1); break;
            // It goes to the player's squad mates.
            case RewardType.Gift:
                for (var i = 0; i < Math.Max(1, reward.Amt); i++) Presents.Send(turn, player, reward.StaticDataId);
                break;
            case RewardType.Reward when reward.ActualReward is { } actual: Grant(actual); break;
        }
    }

    // It has its full health from the first piece on: nobody asks for it again when it is put together.
    FullUserMonsterProto Add(MonsterProto kind, int level = 1)
    {
        var zindle = new FullUserMonsterProto
        {
            UserMonsterUuid = $"{Guid.NewGuid()}", UserUuid = player.Id, MonsterId = kind.MonsterId, CurrentLvl = level, CurrentExp = Experience.For(kind, level), CurrentHealth = new Zindle(kind, level).Health(turn.RecordsOf(player).Benefits),
            OffensiveSkillId = kind.BaseOffensiveSkillId, DefensiveSkillId = kind.BaseDefensiveSkillId,
        };
        player.Roster.UsersMonsters.Add(zindle);
        return zindle;
    }

    void Note(FullUserMonsterProto zindle)
    {
        if (!Granted.UpdatedOrNewMonsters.Contains(zindle)) Granted.UpdatedOrNewMonsters.Add(zindle);
    }
}
