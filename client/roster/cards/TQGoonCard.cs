using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The card of one Zindle, the same in every list and queue. It has three sizes, and a row for jobs, and moves between them on its way
/// from a list into a queue or a place of the team. The other parts hold what it shows in each list, how it moves, and what a tap does.
/// </summary>
public sealed partial class TQGoonCard : Widget, IClick, IUpdate
{
    public static readonly TQPrefab Template = new(static () => new TQGoonCard().Node);

    readonly BigGoonFace big = new();
    readonly MediumGoonFace medium = new();
    readonly SmallGoonFace small = new();
    readonly List<GoonFace> faces;
    JobGoonFace? job;
    readonly Spinner loadingSprite = new() { Size = new(56, 56), Active = false };
    readonly TQSpeedUpButton speedUpButton = new() { Place = new(0, 28), Size = new(128, 46), Style = Styles.White(20), Active = false };

    // What is seen of the card. It can fly over other lists while the card itself is already where it belongs.
    readonly Node body = new("Body");

    bool _dark;

    public TQGoonCard()
    {
        faces = [big, medium, small];
        foreach (var part in (Control[])[big, medium, small, buddyCard, speedUpButton, loadingSprite]) body.Children.Add(part);
        Children.Add(body);
        big.Info.OnClick = ClickInfoButton;
        medium.RemoveButton.OnClick = small.RemoveButton.OnClick = ClickRemoveButton;
    }

    public PZMonster? monster { get; private set; }
    public GoonCardMode goonCardMode { get; private set; }
    public GoonScreenMode goonScreenMode { get; private set; }

    /// <summary>Lent by a squad mate.</summary>
    public bool isClanDonatedGoon { get; private set; }

    /// <summary>The partner that an evolution shows over this card.</summary>
    public TQGoonBuddyCard buddyCard { get; } = new() { Active = false };

    /// <summary>Cannot serve in its list; a tap tells why.</summary>
    public bool IsDark => _dark;

    public BigGoonFace Big => big;
    public MediumGoonFace Medium => medium;
    public SmallGoonFace Small => small;

    /// <summary>The face that is seen, or that the card is becoming.</summary>
    public GoonFace Face { get; private set; } = null!;

    /// <summary>Fills the card for a list; it may have shown another Zindle before.</summary>
    public void Init(PZMonster goon, GoonCardMode mode)
    {
        goonCardMode = mode;
        switch (mode)
        {
            case GoonCardMode.HEAL: goonScreenMode = GoonScreenMode.HEAL; InitHeal(goon); break;
            case GoonCardMode.SELL: goonScreenMode = GoonScreenMode.SELL; InitSell(goon); break;
            case GoonCardMode.PICK_ENHANCE: goonScreenMode = GoonScreenMode.PICK_ENHANCE; InitPickEnhance(goon); break;
            case GoonCardMode.DO_ENHANCE: goonScreenMode = GoonScreenMode.DO_ENHANCE; InitDoEnhance(goon); break;
            case GoonCardMode.TEAM: goonScreenMode = GoonScreenMode.TEAM; InitTeam(goon); break;
            case GoonCardMode.PICK_EVOLVE: goonScreenMode = GoonScreenMode.PICK_EVOLVE; InitEvolve(goon); break;
            case GoonCardMode.MINI_JOB: goonScreenMode = GoonScreenMode.MINIJOB; InitMiniJobCard(goon); break;
        }
    }

    /// <summary>What all lists have in common.</summary>
    public void Setup(PZMonster goon)
    {
        Land();
        (monster, Touchable, Alpha) = (goon, true, 1);
        (big.HasPartner, medium.Place) = (false, default);
        big.Lock.Active = medium.Lock.Active = small.Done.Active = speedUpButton.Active = false;
        small.RemoveButton.Active = medium.RemoveButton.Active = big.Info.Active = true;
        big.HasCost = goonCardMode is GoonCardMode.HEAL or GoonCardMode.SELL;
        ShowAtOnce(big);
        ShowPortrait(goon.monster);
        foreach (var face in faces) face.Show(goon);
        medium.HasPaper = medium.Health.Active = small.Bar.Active = false;
        medium.BottomText.Text = small.BottomText.Text = " ";
        big.Cost.Text = " ";
        ShowHealth();
        SetTextOverCard(goon);
        buddyCard.Disable();
        UpdateMonsterStatus();
    }

    public void Setup()
    {
        if (monster is not null) Setup(monster);
    }

    /// <summary>Pieces and the time they take in place of the health, for one that is not whole yet.</summary>
    public void SetTextOverCard(PZMonster goon)
    {
        big.Health.Active = goon.isComplete;
        TintElements(false);
        big.BottomText.Text = goon.isComplete ? " "
            : goon.isCombining ? $"Completing in {TQUtil.TimeStringShort(goon.combineTimeLeft)}"
            : $"Pieces: {goon.numPieces}/{goon.monster.NumPuzzlePieces}";
    }

    public void TintElements(bool darken)
    {
        _dark = darken;
        foreach (var face in faces) face.Darken(darken);
    }

    /// <summary>Shows the partner in an evolution.</summary>
    public void BuddyUp(TQEvoItem evoItem, bool darken)
    {
        buddyCard.SetBuddyFor(evoItem.GetSecondMonster!, evoItem);
        (buddyCard.Place, buddyCard.Scale, big.HasPartner) = (new(36, 30), 0.92f, true);
        buddyCard.TintElement(darken);
    }

    /// <summary>Gives the card back.</summary>
    public void Pool()
    {
        Land();
        isClanDonatedGoon = false;
        buddyCard.Disable();
        if (Node.Get<UIGridWrapItem>() is { } item) item.grid = null;
        Node.Get<SpringPosition>()?.Enabled = false;
        TQPoolManager.instance.Pool(Node);
    }

    // Pictures may come late, when the card shows another Zindle already.
    void ShowPortrait(MonsterProto kind)
    {
        var (bundle, picture) = GoonCardArt.PortraitOf(kind);
        if (TQSpriteUtil.instance is not { } sprites) return;
        if (loadingSprite.Active = !sprites.HasBundle(bundle))
        {
            SetPortrait(null);
            sprites.SetSprite(bundle, picture, kind.MonsterId, OnPortrait);
        }
        else SetPortrait(TQSpriteUtil.GetSprite(picture));
    }

    void OnPortrait(int monsterId, Art? picture)
    {
        if (monster?.monster.MonsterId != monsterId) return;
        SetPortrait(picture);
        loadingSprite.Active = false;
    }

    void SetPortrait(Art? picture)
    {
        foreach (var face in faces) face.ShowPortrait(picture);
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Goon.OnEnhanceQueueChanged, OnEnhancementQueueChanged);
        Hear(ref TQActionManager.Goon.OnMonsterFinishHeal, OnMonsterFinishHeal);
        Hear(ref TQActionManager.Goon.OnFinishFeeding, OnMonsterFinishFeed);
        Hear(ref TQActionManager.Goon.OnMonsterAddTeam, OnMonsterTeamChange);
        Hear(ref TQActionManager.Goon.OnMonsterRemoveTeam, OnMonsterTeamChange);
        Hear(ref TQActionManager.Goon.OnFinishCombining, OnMonsterFinishCombining);
    }

    void OnEnhancementQueueChanged()
    {
        if (TQEnhancementManager.instance?.enhancementMonster is { monster.MonsterId: > 0 } && monster is { monster.MonsterId: > 0 }) SetEnhancementBonusText();
    }

    void OnMonsterFinishHeal(PZMonster goon)
    {
        if (goonScreenMode == GoonScreenMode.HEAL && goon == monster) TQHealScreen.instance?.Remove(this, pool: true);
    }

    void OnMonsterFinishFeed(PZMonster goon)
    {
        if (goon != monster) return;
        small.Bar.Text = "fed";
        DoPhaseOut();
        if (goonCardMode != GoonCardMode.DO_ENHANCE) return;
        TQDoEnhanceScreen.instance?.RemoveMonster(this);
        TQDoEnhanceScreen.instance?.CheckIfTextShouldBeActive();
    }

    // Whether it still fits may have changed with the team.
    void OnMonsterTeamChange(PZMonster goon)
    {
        if (goonCardMode == GoonCardMode.TEAM && monster is { teamSlot: 0 } && goon != monster) InitTeam(monster);
    }

    void OnMonsterFinishCombining(PZMonster goon)
    {
        if (goonScreenMode == GoonScreenMode.TEAM && goon == monster) InitTeam(goon);
    }
}
