/*
 * Fills the window once, in its constructor, from the squad war that TQClanEventManager holds at
 * that moment: a panel with picture and title, and below it a list with a row for each reward
 * tier. Row builds a tier's line and calls Element for each reward in it. Nothing here listens for
 * changes, so an open window keeps the war it was built from.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What the best squads of the war win. It lies over the ranking, which is there again when it closes.</summary>
public sealed class TQClanEventRewardsPopup : PopupWindow
{
    const float Wide = 1040;

    public TQClanEventRewardsPopup() : base("", new(1088, 596))
    {
        (Name, Ribbon.Active) = ("SquadWarRewards", false);
        // With no war known the window stays empty.
        if (TQClanEventManager.Instance?.currentTournament?.tournament is not { } war) return;
        var header = new Sprite { Left = 24, Pivot = Pivots.Left };
        TQSpriteUtil.instance?.SetSprite(TQUtil.StripExtensions(war.AnimatedConfig), TQUtil.StripExtensions(war.HeaderIcon), header, after: () => header.Within(320, 92));
        Children.Add(new Sprite("panel-inset")
        {
            Left = 24, Right = 24, Top = 24, Height = 108, Children = { header, new Label($"{war.Title} rewards", Styles.White(36)) { Left = 376, Pivot = Pivots.Left, Width = 600, Align = TextAlign.Left } },
        });
        // The panel above ends at 24 + 108 = 132, so the list starts 14 below it.
        var grid = new ScrollList { Left = 24, Right = 8, Top = 146, Bottom = 22, Gap = 8 };
        foreach (var (place, tier) in war.RewardTiers.Index()) grid.Children.Add(Row(place, tier));
        Children.Add(grid);
    }

    static Widget Row(int place, TournamentRewardTierProto tier)
    {
        // The background goes by the tier's position in RewardTiers, counted from 0, and not by
        // its ranks: a first tier for ranks 1 to 3 has "1stplacebg" as its one background. The
        // order of that list therefore matters.
        var row = new Sprite(place switch { 0 => "1stplacebg", 1 => "2ndplacebg", 2 => "3rdplacebg", _ => "listrow" }) { Size = new(Wide - 24, 76) };
        row.Children.Add(new Label(tier.MinRank == tier.MaxRank ? $"Rank {tier.MaxRank}" : $"Rank {tier.MinRank} to {tier.MaxRank}", Styles.Dark(28)) { Left = 32, Pivot = Pivots.Left });
        row.Children.Add(new Stack { Left = 270, Gap = 34, Pivot = Pivots.Left, MaxWidth = Wide - 320, Children = { tier.Reward.Select(static reward => Element(new(reward))) } });
        return row;
    }

    // Gems and tokens are known by their pictures; of anything else it matters how many there are.
    static Stack Element(TQReward reward)
    {
        // The first match wins, so a monster shows its name without an amount.
        var text = reward switch
        {
            { Resource: ResourceType.Gems or ResourceType.GachaCredits } => TQUtil.CommafyNumber(reward.reward.Amt),
            { GetMonsterProto: not null } => reward.name,
            _ => $"{reward.reward.Amt}x {(reward.IsResource ? reward.shorterName : reward.shortName)}",
        };
        return new() { Gap = 12, Children = { MiniEventPrizeTierCell.PictureOf(reward, 58), new Label(text, Styles.Dark(24)) } };
    }
}
