using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What lies over the town all the time: the player, the wallet, and the ways to everything else.</summary>
public sealed class TownHud : Component, IUpdate
{
    /// <summary>The top row needs so much room; on narrower screens it becomes smaller.</summary>
    const float Widest = 1010;

    readonly HudButton
        battle = new("orange", "Battle", "icon-sword") { Left = 18, Bottom = 16, Width = 108, OnClick = static () => Fight() },
        hatch = new("purple", "Hatch", "grabchip") { Left = 136, Bottom = 16 },
        squad = new("grey", "Squad", "") { Left = 344, Bottom = 16, Components = { new TQClanIcon() }, OnClick = static () => Open(TQClanPopup.Instance.Popup) },
        goals = new("grey", "Goals", "icon-star") { Right = 218, Bottom = 16, OnClick = static () => TQQuestLog.Show() },
        team = new("green", "Team", "icon-heart") { Right = 118, Bottom = 16, OnClick = static () => TQGoonScreen.Open(GoonScreenMode.TEAM) },
        build = new("yellow", "Build", "icon-hammer") { Right = 18, Bottom = 16, Components = { new TQShopShortCutButton { shortcutTo = TQTriggerShopPopupButton.Button.BUILDING } } };

    /// <summary>On narrow screens it stands where the actions of a picked building come up, as the squad button does on most.</summary>
    readonly TQHomeScreenSecretGift gift = new() { Left = 242, Bottom = 14 };

    const int NodsUntil = 6;
    const float GiftAndActions = 1040, SquadAndActions = 1360;

    /// <summary>Nods at the battles that wait, until the player has won so many levels that he knows where they are.</summary>
    readonly Sprite arrow = new("arrow-pointer")
    {
        Width = 56,
        Components = { new TweenPosition { From = new(0, 84, 0), To = new(0, 94, 0), Duration = 0.6f, Curve = Ease.InOutSine, Repeat = Repeat.PingPong, Enabled = true } },
    };

    /// <summary>Battles wait that the player may not find by himself.</summary>
    bool hasBattles;

    /// <summary>The actions of a building are up.</summary>
    bool isPicked;

    /// <summary>The purse.</summary>
    readonly Stack wallet = new() { Right = 18, Top = 20, Gap = 26, Pivot = Pivots.TopRight, Components = { new ShrinkToScreen(Widest) } };

    public static TownHud? instance { get; private set; }

    public Node Battle => battle.Node;
    public Node Build => build.Node;
    public Node Goals => goals.Node;
    public Node Hatch => hatch.Node;
    public Node Wallet => wallet.Node;

    /// <summary>All that is there all the time; news come and go by themselves.</summary>
    public IEnumerable<Node> Parts => Node.Parent!.Children.Where(part => part != Node && part.Get<TQTaskBar>() is null)
        .Concat(Node.Children.Where(static part => part.Get<TQStrengthIncreasePopup>() is null && part.Get<TQLevelUpPopup>() is null));

    public static Node Make()
    {
        var hud = new TownHud();
        hud.battle.Children.Add(hud.arrow);
        hud.hatch.Components.Add(new TQTriggerShopPopupButton { badge = hud.hatch.Badge });
        var strength = TQExpBar.Make(TQStrengthIncreasePopup.Make(out var strengthNotice));
        (strength.Left, strength.Top) = (32, 78);
        (strengthNotice.Left, strengthNotice.Top) = (268, 72);
        hud.wallet.Children.Add(new[] { ResourceType.Cash, ResourceType.Oil, ResourceType.Gems, ResourceType.GachaCredits }.Select(Place).ToArray());
        return new Panel
        {
            Name = "Hud",
            Components = { hud },
            Children =
            {
                new PlayerPlate { Left = 16, Top = 13, Pivot = Pivots.TopLeft, Components = { new ShrinkToScreen(Widest) } },
                hud.wallet, hud.battle, hud.hatch, hud.gift, hud.squad, new TownColumn { Right = 18, Top = 74, Pivot = Pivots.TopRight }, hud.goals, hud.team, hud.build, Team(), new TQBottomChat(), strength, strengthNotice, TQLevelUpPopup.Make(),
            },
        }.Node;
    }

    static void Fight()
    {
        if (TQLoadSavedTask.instance?.OnClick() != true) Open((TQPopupManager.instance.popups.attackMap ??= TQTaskMap.Make().Node).Get<TQPopup>()!);
    }

    static void Open(TQPopup screen)
    {
        TQBuildingManager.instance?.FullDeselect();
        TQPopupManager.Open(screen);
    }

    // Over the button that leads to them.
    static Widget Team()
    {
        var places = Enumerable.Range(1, TQMonsterManager.TEAM_SLOTS).Select(place => new TQGoonCircleIcon(place)).ToList();
        foreach (var place in places) place.Children.Add(new Button { Inset = 0, OnClick = static () => TQGoonScreen.Open(GoonScreenMode.TEAM) });
        return new Sprite("panel-dark") { Name = "TeamPanel", Right = 18, Bottom = 104, Size = new(292, 96), Children = { new Stack { Name = "TeamIcons", Gap = 18, Components = { new TQHomeTopBar { icons = places } }, Children = { places } } } };
    }

    static WalletPlace Place(ResourceType resource) => new(resource, 150) { HasPlus = true };

    protected override void Listen()
    {
        Hear(ref TQActionManager.Scene.OnCity, Count);
        Hear(ref TQActionManager.Loading.OnBuildingsLoaded, Count);
        Hear(ref TQActionManager.Loading.OnBuildingsLoaded, TQTaskMap.GetReady);
        Hear(ref TQActionManager.Town.PlaceBuilding, Count);
        Hear(ref TQActionManager.Building.OnBuildingPurchased, CountBuildings);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeComplete, CountBuildings);
        Hear(ref TQActionManager.Quest.OnTaskCompleted, Count);
        Hear(ref TQActionManager.Town.OnBuildingSelect, MakeRoom);
        Hear(ref TQActionManager.Town.OnStaticBuildingSelect, MakeRoom);
        Hear(ref Screen.Resized, MakeRoom);
        Hear(ref TQActionManager.Goon.OnTeamChanged, Count);
        Hear(ref TQActionManager.Goon.OnMonsterFinishHeal, CountHealed);
        Hear(ref TQActionManager.Popup.OnPopupLayerClosed, CountAnswered);
    }

    void MakeRoom(TQBuilding? building) => MakeRoom(building is not null);

    void MakeRoom(TQStaticBuilding? building) => MakeRoom(building is not null);

    void MakeRoom(bool isPicked)
    {
        this.isPicked = isPicked;
        MakeRoom();
    }

    void MakeRoom()
    {
        gift.Node.FadeTo(isPicked && Ui.Screen.Width < GiftAndActions ? 0 : 1, 0.15f);
        squad.Node.FadeTo(isPicked && Ui.Screen.Width < SquadAndActions ? 0 : 1, 0.15f);
    }

    protected override void OnCreate() => instance = this;

    protected override void OnEnable() => Count();

    void IUpdate.Update()
    {
        var news = (TQQuestManager.instance?.newQuests ?? 0) + (TQAchievementManager.instance?.Waiting ?? 0);
        if (goals.Badge.notifications != news) goals.Badge.notifications = news;
        // Whoever is shown another way goes there first.
        var nods = hasBattles && !TQTutorialArrow.IsOn;
        if (arrow.Active != nods) arrow.Active = nods;
    }

    void CountBuildings(TQBuilding building) => Count();

    void CountHealed(PZMonster zindle) => Count();

    // A battle that was offered may have been declined.
    void CountAnswered(int layer) => Count();

    /// <summary>Counts what waits behind the buttons.</summary>
    public void Count()
    {
        battle.Badge.notifications = OpenBattles() + (TQLoadSavedTask.instance is { hasSavedTask: true } ? 1 : 0);
        hasBattles = battle.Badge.notifications > 0 && TQWhiteboard.UserTasksCompletedList.Count < NodsUntil && TQUtil.HasFighter && !TQTutorialManager.IsOn;
        build.Badge.notifications = TQWhiteboard.calculateNumberOfUnpurchasedStructs();
    }

    /// <summary>Places on the map that the player can go to and has not won yet.</summary>
    static int OpenBattles()
    {
        var won = TQWhiteboard.UserTasksCompletedList.Select(task => task.TaskId).ToHashSet();
        return TQDataManager.instance.GetAll<TaskMapElementProto>().Values.Count(place => place.SectionName != TQTaskMap.SKILL_SECTION && !won.Contains(place.TaskId)
            && TQDataManager.instance.Get<FullTaskProto>(place.TaskId) is { } task
            && (task.PrerequisiteTaskId == 0 || won.Contains(task.PrerequisiteTaskId)));
    }
}
