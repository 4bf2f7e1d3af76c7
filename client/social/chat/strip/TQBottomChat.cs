using System.Numerics;
using Engine;
using ChatMode = Brindlecove.TQValues.ChatMode;

namespace Brindlecove;

/// <summary>
/// The last words of each chat, at the foot of the town: a drag turns the page, a tap opens the chat that is seen. It makes room while a building
/// is picked. On narrow screens it stands over the buttons.
/// </summary>
public sealed class TQBottomChat : Widget, IPress, IDrag, IClick
{
    const float dragThreshold = 100;

    /// <summary>Between the buttons there must be so much room for it.</summary>
    const float NarrowestBetween = 300;

    const float LeftButtons = 446, RightButtons = 322, Widest = 440;

    public static TQBottomChat? instance;

    readonly TQBottomChatBlock[] bottomChats = [new(ChatMode.GLOBAL), new(ChatMode.CLAN), new(ChatMode.PRIVATE)];
    readonly Sprite[] dots = [new(Other), new(Other), new(Other)];
    readonly Node pages = new("Pages");

    const string Current = "activechatline", Other = "inactivechatline", New = "newchatline";

    float currDrag;

    public TQBottomChat()
    {
        (Name, Solid, Height) = ("Chat Strip", true, 84);
        foreach (var page in bottomChats) pages.Children.Add(new Node($"{page.chatMode}") { Children = { page } });
        Children.Add(new Sprite("panel-dark") { Inset = 0 });
        Children.Add(new Panel { Left = 10, Right = 10, Top = 6, Bottom = 16, Clips = true, Children = { pages } });
        Children.Add(new Stack { Bottom = 5, Gap = 6, Children = { dots } });
    }

    /// <summary>There is no room for it between them.</summary>
    public static bool IsOverButtons => Ui.Screen.Width < LeftButtons + NarrowestBetween + RightButtons;

    /// <summary>The page that is seen.</summary>
    public int currentChatIndex { get; private set; }

    /// <summary>Shows what was said last.</summary>
    public void Refresh(ChatMode mode)
    {
        var page = bottomChats[(int)mode];
        if (page.Refresh()) AlertDot(mode);
        else if (!page.HasNews && dots[(int)mode].SpriteName == New) dots[(int)mode].SpriteName = Other;
    }

    /// <summary>Turns to a page, as the chat does when another tab is opened.</summary>
    public void SetCentre(int page) => Turn(page, slides: false);

    /// <summary>There is news on a page that is not seen. What all players say is none.</summary>
    public void AlertDot(ChatMode mode)
    {
        if (mode != ChatMode.GLOBAL && (int)mode != currentChatIndex) dots[(int)mode].SpriteName = New;
    }

    protected override void OnCreate()
    {
        instance = this;
        base.OnCreate();
    }

    protected override void OnEnable()
    {
        Fit();
        base.OnEnable();
        SetDots();
        TQChatManager.instance?.RefreshAllBottomChat();
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Town.OnBuildingSelect, MakeRoom);
        Hear(ref TQActionManager.Town.OnStaticBuildingSelect, MakeRoom);
    }

    protected override void OnResize()
    {
        base.OnResize();
        Fit();
        for (var i = 0; i < bottomChats.Length; i++) bottomChats[i].Node.Parent!.Place = new((Width - 20) * i, 0);
        Turn(currentChatIndex, slides: false);
    }

    void Fit() =>
        (Left, Right, Bottom) = IsOverButtons ? (130, Math.Max(318, Ui.Screen.Width - 130 - Widest), 112) : (LeftButtons, RightButtons, 16);

    void MakeRoom(TQBuilding? picked) => Show(picked is null);

    void MakeRoom(TQStaticBuilding? picked) => Show(picked is null);

    void Show(bool isSeen) => Node.FadeTo(isSeen ? 1 : 0, 0.15f);

    void Turn(int page, bool slides)
    {
        if (page < 0 || page >= bottomChats.Length) return;
        currentChatIndex = page;
        var place = new Vector3((20 - Width) * page, 0, 0);
        pages.StopTweens();
        if (slides) pages.MoveTo(place, 0.25f).With(Ease.OutCubic);
        else pages.Position = place;
        SetDots();
    }

    void SetDots()
    {
        for (var i = 0; i < dots.Length; i++)
            if (i == currentChatIndex) dots[i].SpriteName = Current;
            else if (dots[i].SpriteName == Current) dots[i].SpriteName = Other;
    }

    // One page for each touch

    bool IDrag.KeepsDrag => true;

    void IPress.OnPress(bool pressed)
    {
        if (pressed) currDrag = 0;
    }

    void IDrag.OnDrag(Vector2 delta)
    {
        if (Math.Abs(currDrag) >= dragThreshold) return;
        currDrag += delta.X;
        if (Math.Abs(currDrag) >= dragThreshold) Turn(currentChatIndex - Math.Sign(currDrag), slides: true);
    }

    void IClick.OnClick()
    {
        if (Math.Abs(currDrag) >= dragThreshold) return;
        TQAnalyticsManager.instance?.LogOpenChat();
        TQChatManager.instance?.chatPopup.Init(bottomChats[currentChatIndex].chatMode);
    }
}
