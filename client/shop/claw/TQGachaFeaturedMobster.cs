/*
 * Puts a monster's picture, rarity tag and data sheet side by side, for a row that loops. The
 * parts are made once, and Init fills them for a prize, so one widget can show one prize after
 * another.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One of the Zindles that a claw machine is proud of: how it looks and what it can do.</summary>
public sealed class TQGachaFeaturedMobster : Widget
{
    public const float Wide = 709, High = 327;

    public readonly TQLoopingElement looper = new() { useParent = true, width = Wide };

    readonly Podium picture = new(332, 319) { Left = 6, Top = 4 };
    readonly Sprite rarityBg = new() { Left = 18, Top = 12, Height = 40 };
    readonly ZindleSheet sheet;

    public TQGachaFeaturedMobster(TQSetSkillInformation skillInfo)
    {
        Size = new(Wide, High);
        sheet = new(skillInfo) { Right = 6, Top = 4 };
        foreach (var part in (Widget[])[picture, rarityBg, sheet]) Children.Add(part);
        Components.Add(looper);
    }

    public BoosterItemProto? prize { get; private set; }

    public void Init(BoosterItemProto prize)
    {
        this.prize = prize;
        // The prize is already stored at this point. For one that is no known monster, the parts
        // are left as they are.
        if (new TQReward(prize.Reward).GetMonsterProto is not { } kind) return;
        picture.Show(kind);
        // The name is built from the quality and put in lower case: Ultra gives "battleultratag".
        rarityBg.SpriteName = $"battle{kind.Quality}tag".ToLowerInvariant();
        sheet.Show(kind, kind.DisplayName);
    }
}
