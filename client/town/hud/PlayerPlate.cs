using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Who plays: the level on a star, the name, and how far it is to the next level. It leads to the settings.</summary>
public sealed class PlayerPlate : Widget, IUpdate
{
    /// <summary>The plate is drawn smaller, and its outline with it.</summary>
    const float PlateScale = 0.6f;

    readonly Label level = new("", Styles.White(26)) { Width = 40 };
    readonly Label name = new("", Styles.Dark(18).In(Color.White)) { HasMarkup = false, Left = 76, Top = 8, Pivot = Pivots.Left, Width = 146 };
    readonly Bar bar = new("speedupbar") { Left = 75, Right = 11, Bottom = 9, Height = 16 };

    (int Level, int Experience) shown = (-1, -1);

    public PlayerPlate()
    {
        Name = "Player";
        Size = new(233, 56);
        bar.Filling.tweenToVal = true;
        Children.Add(new Button("panel-dark")
        {
            Pivot = Pivots.TopLeft, Left = 0, Top = 0, Size = Size / PlateScale, Scale = PlateScale, OnClick = static () => new SettingsWindow().Open(),
        });
        Children.Add(name);
        Children.Add(bar);
        Children.Add(new Sprite("icon-star") { Left = -8, Top = -11, Size = new(76, 76), Children = { level } });
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.ResponseHandlers.OnUpdateUserClient, ShowName);
        Hear(ref TQActionManager.Scene.OnCity, ShowName);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowName();
    }

    void IUpdate.Update()
    {
        if (TQResourceManager.instance is not { } wallet || shown == (wallet.level, wallet.exp)) return;
        shown = (wallet.level, wallet.exp);
        // Whoever is new has no level yet.
        level.Text = $"{Math.Max(1, wallet.level)}";
        bar.Value = Progress(wallet);
    }

    void ShowName(FullUserProto user) => ShowName();

    void ShowName() => name.Text = TQWhiteboard.localUser?.Name ?? "";

    /// <summary>How much of the way from this level to the next is done: all of it on the last one, nothing before the player is known.</summary>
    static float Progress(TQResourceManager wallet)
    {
        var from = TQDataManager.instance.Get<StaticUserLevelInfoProto>(wallet.level)?.RequiredExperience ?? 0;
        var to = wallet.expForNextLevel;
        return to > from ? Math.Clamp((wallet.exp - from) / (float)(to - from), 0, 1) : Math.Min(wallet.level, 1);
    }
}
