/*
 * Shows one slot of the team as portrait, health bar and name. Init alone puts a monster into the
 * slot or clears it: the add, remove and city events lead there, while healing and lending only
 * redraw the bar. The portrait arrives later through Show, which checks that the slot still holds
 * that kind. Availability is polled each frame in Update, and the name is rewritten only when it
 * has changed.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A place of the team as a round icon: who has it, and how they feel. Whoever is away stands back, and it says where they are.</summary>
public sealed class TQGoonCircleIcon : Widget, IUpdate
{
    const string emptyBackground = "teamempty";

    readonly Sprite background = new(emptyBackground) { Top = 0, Size = new(60, 60) }, icon = new() { Alpha = 0 };
    readonly Label goonName = new("", Styles.White(14)) { Bottom = 0, Width = 86 };
    readonly Bar hpbar = new() { Top = 50, Left = 4, Right = 4, Height = 14 };
    PZMonster? monster;
    bool isAway;

    /// <param name="index">The place, from 1 to 3.</param>
    public TQGoonCircleIcon(int index)
    {
        this.index = index;
        Size = new(70, 82);
        background.Children.Add(icon);
        foreach (var part in (Widget[])[background, hpbar, goonName]) Children.Add(part);
    }

    public int index { get; }

    public void Init(PZMonster? zindle)
    {
        // A record whose MonsterId is 0 counts as an empty slot, so from here on a monster that is
        // not null has a real kind.
        monster = zindle is { monster.MonsterId: not 0 } ? zindle : null;
        hpbar.Active = monster is not null;
        ShowName();
        background.SpriteName = monster?.teamIcon ?? emptyBackground;
        // Hides the former portrait at once; otherwise it would stand beside the new name until
        // the new picture arrives.
        icon.Alpha = 0;
        if (monster is null) return;
        ShowHealth();
        var (bundle, picture) = GoonCardArt.PortraitOf(monster.monster);
        TQSpriteUtil.instance?.SetSprite(bundle, picture, monster.monster.MonsterId, Show);
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Goon.OnMonsterFinishHeal, OnMonsterFinishHeal);
        Hear(ref TQActionManager.Goon.OnMonsterAddTeam, OnMonsterAddTeam);
        Hear(ref TQActionManager.Goon.OnMonsterRemoveTeam, OnMonsterRemoveTeam);
        Hear(ref TQActionManager.Scene.OnCity, OnCity);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Talcor.MessageBroker.Subscribe(Talcor.Messages.MY_TEAM_CHANGED_NOTIFICATION, OnLent);
    }

    protected override void OnDisable() => Talcor.MessageBroker.UnSubscribe(Talcor.Messages.MY_TEAM_CHANGED_NOTIFICATION, OnLent);

    // Whoever was lent to a squad mate is worn out.
    void OnLent(string topic, Dictionary<string, object?>? given)
    {
        // The message is not searched for a particular monster; redrawing the bar of an unaffected
        // one changes nothing.
        if (monster is not null) ShowHealth();
    }

    void OnMonsterFinishHeal(PZMonster zindle)
    {
        if (zindle == monster) ShowHealth();
    }

    void OnMonsterAddTeam(PZMonster zindle)
    {
        if (zindle.teamSlot == index) Init(zindle);
    }

    void OnMonsterRemoveTeam(PZMonster zindle)
    {
        if (zindle == monster) Init(null);
    }

    void OnCity() => Init(monster);

    void IUpdate.Update()
    {
        // isAway is normally the opposite of isAvailable, so equal values mean the display is out
        // of date. If a monster leaves, both are false, ShowName sets isAway to true, and the test
        // fails again until the next change.
        if (monster is not null && monster.isAvailable == isAway) ShowName();
    }

    void ShowName()
    {
        isAway = monster is { isAvailable: false };
        background.Alpha = isAway ? 0.5f : 1;
        goonName.Text = isAway ? monster!.statusString : monster?.monster switch { null => "Slot Empty", { ShorterName: { Length: > 0 } shorter } => shorter, var kind => kind.DisplayName };
    }

    /// <summary>
    /// The caller must have checked monster for null. The cast comes before the division, so 30 of
    /// 120 gives 0.25, and a maxHP of 0 is divided by 1 instead.
    /// </summary>
    void ShowHealth() => hpbar.Value = (float)monster!.currHP / Math.Max(1, monster.maxHP);

    void Show(int monsterId, Art? picture)
    {
        // A picture may come after the slot has changed hands. The kind's id is enough to tell,
        // since two monsters of one kind share their portrait.
        if (monster?.monster.MonsterId != monsterId || picture is null) return;
        (icon.Art, icon.Alpha) = (picture, 1);
        icon.Within(42, 42);
    }
}
