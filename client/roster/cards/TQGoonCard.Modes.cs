/*
 * Fills the card for each kind of list, choosing texts, bars, tint and the face that is seen. Each
 * Init method calls Setup first, because Setup resets the card to its big face and clears what an
 * earlier Zindle left, and then changes only what its list needs. SetName gives the card a name to
 * sort by and may replace the health bar with a status text. Init in the main part calls most of
 * these after setting the modes, while InitClanDonated sets the modes itself.
 */
using System.Globalization;
using Engine;

namespace Brindlecove;

// What the card shows in each list.
public sealed partial class TQGoonCard
{
    public void InitHeal(PZMonster goon)
    {
        Setup(goon);
        ShowCost(goon.healCost);
        big.BottomText.Text = " ";
        big.Info.Active = false;
        // SetName would hide the health bar of one that is healing, so it is left out for that
        // status.
        if (goon.monsterStatus != MonsterStatus.HEALING) SetName();
    }

    public void InitSell(PZMonster goon)
    {
        Setup(goon);
        big.Info.Active = false;
        if (goon.restricted) ShowLocked("0");
        else
        {
            // The price serves as the card's name, and a locked one gets "0" instead.
            Name = Number(goon.sellValue);
            ShowCost(goon.sellValue);
        }
    }

    public void InitPickEnhance(PZMonster goon)
    {
        Setup(goon);
        big.Health.Active = false;
        if (goon.level >= goon.monster.MaxLevel)
        {
            big.BottomText.Text = "Max";
            TintElements(true);
            return;
        }
        var level = TQWhiteboard.calculateLevelForMonster(goon.monster.MonsterId, goon.currentXp);
        // The part after the point is the progress within the level: 12.25 gives 25%. Rounding up
        // means that any progress shows at least 1%.
        big.BottomText.Text = $"{MathF.Ceiling((level - MathF.Truncate(level)) * 100)}%";
    }

    public void InitDoEnhance(PZMonster goon)
    {
        Setup(goon);
        SetName();
        ShowAtOnce(medium);
        medium.RemoveButton.Active = false;
        medium.HasPaper = true;
        var manager = TQEnhancementManager.instance;
        if (goon.restricted)
        {
            medium.BottomText.Text = "Locked";
            medium.Lock.Active = true;
            TintElements(true);
        }
        else
        {
            // && binds tighter than ||, so the card is dark in three cases: an enhancement is on
            // and this one is not among its feeders, the enhanced Zindle is at its maximum, or the
            // collect animation has begun. Without a manager only the last can apply.
            TintElements(manager is { hasEnhancement: true } && !manager.IsInFeederList(goon) || manager is { IsCurrentMonsterMax: true }
                || TQDoEnhanceScreen.instance is { collectAnimationStarted: true });
            medium.BottomText.Text = $"{goon.enhanceXP}xp";
        }
        // Runs after SetName because it replaces the name with one that sorts by time.
        if (manager?.IsInFeederList(goon) == true) MoveToEnhanceQueue();
    }

    public void InitTeam(PZMonster goon)
    {
        Setup(goon);
        big.BottomText.Text = " ";
        SetName();
        // Slots count from 1 and the places from 0, so slot 3 uses playerTeam[2]. Slot 0 means not
        // in the team, and the card stays in its list.
        if (goon.teamSlot is > 0 and <= TQMonsterManager.TEAM_SLOTS && TQTeamScreen.instance?.playerTeam[goon.teamSlot - 1] is { } place)
        {
            SetParent(place.CardPlace, fly: false);
            ShowAtOnce(medium);
            medium.Health.Active = true;
        }
        var status = goon.monsterStatus;
        // The power limit is checked only for those able to fight; the others are dark whatever
        // they cost.
        if (status is not (MonsterStatus.HEALTHY or MonsterStatus.INJURED) || goon.currHP < 1) TintElements(true);
        else CheckFitsOnTeam();
        // Comes last because the remaining time replaces the empty text that SetName has just set.
        if (status == MonsterStatus.COMBINING) UpdateTimer();
    }

    public void InitEvolve(PZMonster goon)
    {
        Setup(goon);
        big.Health.Active = false;
        big.BottomText.Text = "Tap for Info";
        TQPickEvolveScreen.instance?.SetUp(this);
    }

    /// <summary>One that could go on a job, against what that asks for.</summary>
    public void InitMiniJobCard(PZMonster goon)
    {
        // The row is made on first use and kept. It must be in faces before Setup, which fills,
        // tints and gives a portrait to the faces in that list.
        if (job is null)
        {
            faces.Add(job = new());
            body.Children.Add(job);
        }
        Setup(goon);
        // The subtraction comes before ??, so an item width of 300 gives 290, and a card outside a
        // grid gets 0.
        if (TQMiniJobPopup.instance?.currJob is { } wanted) job.Compare(goon, wanted.MiniJob, Node.GetAbove<TQMobsterGrid>()?.gridWrapContent.itemSize.X - JobGap ?? 0);
        ShowAtOnce(job);
    }

    /// <summary>In an evolution that could begin.</summary>
    public void ShowReadyToEvolve(string text, Color color)
    {
        ShowAtOnce(medium);
        (medium.HasPaper, medium.Health.Active, medium.RemoveButton.Active) = (true, false, false);
        (medium.BottomText.Text, medium.BottomText.Color) = (text, color);
        (medium.Place, buddyCard.Place, buddyCard.Scale) = (new(-55, 0), new(61, 18), 1.55f);
        // Set after ShowAtOnce, which gives the card the size of the medium face alone; this makes
        // room for the partner as well.
        Size = new(218, medium.Height);
    }

    /// <summary>In a queue from the start, without a way there.</summary>
    public void ShowSmall() => ShowAtOnce(small);

    /// <summary>One that a squad mate lent, in its place beside the team.</summary>
    public void InitClanDonated(PZMonster goon)
    {
        // It belongs to no list, whatever its card was before.
        (goonCardMode, goonScreenMode, isClanDonatedGoon) = (GoonCardMode.NONE, GoonScreenMode.TEAM, true);
        // Setup reads goonCardMode to decide on the cost line, so the modes are set before it.
        Setup(goon);
        big.BottomText.Text = " ";
        SetName();
        ShowAtOnce(medium);
        medium.Health.Active = true;
    }

    /// <summary>Tells what it is busy with, and names the card so that the free ones come first.</summary>
    public void SetName()
    {
        if (monster is not { } goon) return;
        // The leading digit puts free cards before injured and unavailable ones when sorted as
        // text. A null text keeps the health bar and the text as they are, while an empty one
        // blanks the text and hides the bar.
        var (key, text) = goon.monsterStatus switch
        {
            MonsterStatus.HEALTHY => ("1 Healthy 2 Card", null),
            MonsterStatus.INJURED => (goon.currHP >= 1 ? "3 Injured 2 Card" : "4 Unavailable 1 Dead", null),
            MonsterStatus.COMBINING => ("4 Unavailable 2 Combining", ""),
            MonsterStatus.HEALING => ("4 Unavailable 3 Healing", "Healing"),
            MonsterStatus.ENHANCING or MonsterStatus.SACRIFICING => ("4 Unavailable 4 Enhancing", "Enhancing"),
            MonsterStatus.ON_MINI_JOB => ("4 Unavailable 5 On Mini Job", "MiniJob"),
            MonsterStatus.EVOLVING => ("4 Unavailable 5 Evolving", "Evolving"),
            _ => ("4 Unavailable 6 Piece", $"Pieces: {goon.numPieces}/{goon.monster.NumPuzzlePieces}"),
        };
        Name = $"{key} {goon.monster.MonsterId} {goon.level} {goon.monsterUUID}";
        if (text is null) return;
        big.BottomText.Text = text;
        big.Health.Active = false;
    }

    /// <summary>Darkens the card of one that would cost the team too much.</summary>
    public void CheckFitsOnTeam()
    {
        if (monster is not { monsterStatus: MonsterStatus.HEALTHY or MonsterStatus.INJURED } goon) return;
        // One already in a slot counts as fitting, since its cost is not added anew.
        var fits = goon.teamSlot > 0 || fitsOnTeam;
        TintElements(!fits);
        big.Health.Active = fits;
        if (!fits) big.BottomText.Text = $"Power: [b82438]{goon.teamCost}[-]";
    }

    /// <summary>
    /// Without a monster or a manager the answer is false, which darkens the card.
    /// </summary>
    public bool fitsOnTeam => monster is { } goon && TQMonsterManager.instance is { } roster && roster.FitsPowerLimit(goon);

    /// <summary>How much it would add to the Zindle that is being enhanced, and for how much.</summary>
    public void SetEnhancementBonusText()
    {
        if (monster is not { } goon || TQEnhancementManager.instance?.enhancementMonster is not { } eater) return;
        // The one being enhanced gets a blank, as it cannot feed itself. For others a share of
        // 0.253 shows as 25%, followed by the cost.
        big.BottomText.Text = goon.monsterUUID == eater.monsterUUID ? " "
            : string.Create(CultureInfo.InvariantCulture, $"{eater.PercentageOfAddedLevelup(goon.enhanceXP, true) * 100:N0}% for ${goon.enhanceCost}");
    }

    void ShowCost(int cash) => big.Cost.Text = $"(c) [{CashColor}]{TQUtil.CommafyNumber(cash)}[-]";

    void ShowLocked(string key)
    {
        Name = key;
        TintElements(true);
        big.Health.Active = false;
        big.Lock.Active = true;
        big.BottomText.Text = "Locked";
    }

    const float JobGap = 10;

    const string CashColor = "22705a";

    static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
}
