using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// How a building looks: its picture over floor and shadow, the scaffold while it is built, and the signs over the roof.
public sealed partial class TQBuilding
{
    public const string LOCK_SPRITE_NAME = "lockedup";

    /// <summary>Where it does not fit, the red cells below show through.</summary>
    public Color baseColor = Color.White, selectColor = new(1.18f, 1.18f, 1.18f), lightColor = new(1.1f, 1.1f, 1.1f), badColor = new(1, 0.5f, 0.5f, 0.45f), lockColor = new(0.66f, 0.66f, 0.66f);

    /// <summary>What is off the ground is touched before all else.</summary>
    public const int LiftedLayer = 12;

    /// <summary>The grid makes a building a little smaller than its cells. Its looks keep their size, next to which walkers are drawn.</summary>
    const float Footing = 0.82f;

    /// <summary>On the ground, from below to above.</summary>
    public readonly WorldSprite floor = new() { Order = TownGround.Floors }, shadow = new() { Order = TownGround.Shadows }, selection = new() { Order = TownGround.Selection };

    /// <summary>What stands: the building, what it is filled with, and the scaffold around it.</summary>
    public readonly LivingSprite sprite = new();
    public readonly WorldSprite filling = new(), gaurdRails = new();

    readonly Workings workings = new();

    /// <summary>Over the roof: what is ready, a lock or an arrow; and what the building's own function has to say.</summary>
    public readonly WorldSprite hoverIcon = new() { Order = TownGround.Signs }, bubbleIcon = new() { Order = TownGround.Signs };

    /// <summary>At the building's foot: it could be upgraded. Green when the player has the means.</summary>
    public readonly WorldSprite upgradeSign = new();

    readonly Outline outline;
    public readonly TQBuildingSpinner spinner = new();
    public readonly Node signs = new("Signs");

    readonly TQProgressBar bar = new() { Active = false };

    /// <summary>What the building's own function is busy with.</summary>
    public readonly TQProgressBar workBar = new() { Active = false };

    readonly PurchaseButtons confirmationButtons = new() { Active = false };
    Panel hud = null!, choice = null!;

    /// <summary>Everything that is seen of it.</summary>
    public Node looks { get; private set; } = null!;

    public TQBuilding() => outline = new Outline(sprite) { Enabled = false };

    void MakeLooks()
    {
        (confirmationButtons.Confirm, confirmationButtons.Cancel) = (DoConfirm, Cancel);
        hud = new Panel { Name = "Hud", Children = { bar, workBar } };
        choice = new Panel { Name = "Choice", Children = { confirmationButtons } };
        foreach (var sign in (Node[])[On("Bubble", bubbleIcon), On("HoverIcon", hoverIcon), choice.Node]) signs.Children.Add(sign);
        looks = new Node("Looks")
        {
            Scale = new Vector3(1 / Footing),
            Children =
            {
                On("Floor", floor), On("Shadow", shadow), On("Selection", selection), new Node("Spinner") { Components = { spinner } },
                On("Picture", sprite, On("Filling", filling), On("Rails", gaurdRails), workings.Node, new Node("Outline") { Components = { outline } }), On("UpgradeSign", upgradeSign), signs, hud,
            },
        };
        // What is ready nods at the player.
        hoverIcon.Node.Add(new TweenPosition { To = TownScene.Above(10), Duration = 0.7f, Curve = Ease.InOutSine, Repeat = Repeat.PingPong, Enabled = true });
        Node.Scale = new Vector3(Footing);
        Node.Children.Add(looks);
    }

    static Node On(string name, WorldSprite part, params ReadOnlySpan<Node> above)
    {
        var node = new Node(name) { Components = { part } };
        foreach (var child in above) node.Children.Add(child);
        return node;
    }

    /// <summary>A gem mine that gives nothing more until it is renewed.</summary>
    public bool isDry => combinedProto?.moneyTree is not null && userStructProto is { IsComplete: true } && collector is { isExpired: true };

    /// <summary>How high the picture stands over the middle of its ground.</summary>
    public float Height => sprite.Art?.Anchor.Y ?? 0;

    /// <summary>How high the sign begins. Some hang before the roof.</summary>
    public float SignFoot => Height + bubbleIcon.Node.Position.Y / TownScene.Above(1).Y;

    /// <summary>Shows the building as its records say. Its node stands at the corner of its first cell, and is moved to the middle.</summary>
    public void Refresh()
    {
        ToggleConfirmationBox(false);
        locked = false;
        foreach (var sign in (ReadOnlySpan<WorldSprite>)[hoverIcon, bubbleIcon, upgradeSign, selection]) sign.Node.Active = false;
        hoverIcon.Alpha = bubbleIcon.Alpha = 1;
        bubbleIcon.Node.Position = Vector3.Zero;
        hud.Camera = choice.Camera = grid.cityCamera;
        ScaleSigns(TQTownCamera.instance!.SignScale);
        var isBuilding = combinedProto is not null;
        floor.Node.Active = shadow.Node.Active = isBuilding;
        string picture;
        if (combinedProto is { structInfo: var info })
        {
            (Node.Name, width, length, picture) = (info.Name, info.Width, info.Height, info.ImgName);
            shadow.Node.Position = Offset(info.ShadowHorizontalOfffset, info.ShadowVerticalOffset);
        }
        else (Node.Name, width, length, picture) = (obstacle!.obstacle.Name, obstacle.obstacle.Width, obstacle.obstacle.Height, obstacle.obstacle.ImgName);
        trans.Position += new Vector3(width, 0, length) * (grid.spaceSize / 2);
        SetupSprite(picture, false);
        SetGridFromTrans();
    }

    /// <summary>Takes the picture of this name. As long as nothing has ever worked here there is only a frame on the ground.</summary>
    public void SetupSprite(string structName, bool ignoreConstructionSprite)
    {
        var isSite = !ignoreConstructionSprite && userStructProto is { LastRetrieved: 0 } && !TQTutorialManager.IsOn;
        sprite.Art = isSite ? Footprint("buildingframe") : TQSpriteUtil.GetBuildingSprite(isDry ? $"{TQUtil.StripExtensions(structName)}-empty" : structName);
        sprite.Color = baseColor;
        Lift(isHovering);
        shadow.Art = Footprint("shadow");
        floor.Art = Footprint("dark");
        selection.Art = TQSpriteUtil.GetBuildingSprite($"selection{width}");
        gaurdRails.Node.Active = false;
        filling.Art = null;
        Work(isSite || locked || isHovering || isDry ? null : combinedProto);
        FitBox();
    }

    // The box that takes the taps is as high as the picture.
    void FitBox()
    {
        var side = grid.spaceSize;
        var height = TownScene.Above(Height).Y;
        box.Size = new Vector3(side * width, height, side * length) / trans.Scale;
        box.Center = new Vector3(0, height / 2, 0) / trans.Scale;
    }

    /// <summary>Puts up the scaffold around what it is going to be.</summary>
    public void SetupConstructionSprite()
    {
        SetupSprite(combinedProto!.structInfo.ImgName, false);
        InitGaurdRails();
    }

    public void InitGaurdRails()
    {
        gaurdRails.Art = Footprint("poles");
        gaurdRails.Node.Active = true;
        Work(null);
    }

    /// <summary>Trees and ducks move as well; a building site stands still.</summary>
    void Work(TQFullBuildingProto? level)
    {
        sprite.Lives = level is not null || obstacle is not null;
        workings.Show(level, Height);
    }

    /// <summary>The new building is unveiled.</summary>
    public void Celebrate() => Celebrate(upgrade.level == 1 ? "Built!" : "Upgraded!");

    public void Celebrate(string words)
    {
        Bounce();
        spinner.FinishSpinnerAnimation();
        TownEffects.Confetti(this);
        TownEffects.Words(this, words, Styles.White(80));
    }

    /// <summary>The mouse is over it, or has left. One that is picked or locked looks as it does anyway.</summary>
    public void Light(bool isOn)
    {
        if (!selected && !locked && !isHovering) sprite.Color = isOn ? lightColor : baseColor;
    }

    public void SetLocked()
    {
        locked = true;
        sprite.Color = lockColor;
        ShowIcon(LOCK_SPRITE_NAME);
    }

    public void SetUnlocked()
    {
        locked = false;
        sprite.Color = baseColor;
        hoverIcon.Node.Active = false;
    }

    public void ShowIcon(string name)
    {
        hoverIcon.SpriteName = name;
        hoverIcon.Node.Active = true;
    }

    public void OnLoadIconClicked() => OnLockIconClicked?.Invoke();

    /// <summary>Whether a point of the screen lies on the icon over the roof.</summary>
    public bool IsIconAt(Vector2 point) => hoverIcon is { Node.IsLive: true, Alpha: > 0.5f } && IsAt(hoverIcon, point);

    /// <summary>Whether it lies on any sign over the roof, or on the time that something takes here.</summary>
    public bool IsSignAt(Vector2 point) => IsIconAt(point) || (bubbleIcon.Node.IsLive && IsAt(bubbleIcon, point)) || IsAt(bar, point) || IsAt(workBar, point);

    static bool IsAt(TQProgressBar time, Vector2 point) => time.Node.IsLive && time.Area.Contains(time.FromScreen(Ui.FromPixels(point)));

    /// <summary>Whether a picture in the town shows something at a point of the screen.</summary>
    internal static bool IsAt(WorldSprite part, Vector2 point)
    {
        if (part.Art is not { } art) return false;
        var camera = grid.cityCamera!;
        var scale = camera.PixelsPerUnit / camera.ArtScale * part.Node.Scale.X;
        var way = (point - camera.ToScreen(part.Node.WorldPosition)) / scale;
        return art.Shows(art.Anchor + new Vector2(way.X, -way.Y));
    }

    /// <summary>How much nearer than all that stands the marks below a lifted building are, and the building itself.</summary>
    internal const float MarksNearer = 98, LiftedNearer = 100;

    /// <summary>Takes it off the ground, so that one sees the cells below, both before all else that stands. Or sets it down.</summary>
    internal void Lift(bool isUp)
    {
        const float Units = 60;
        sprite.Node.Position = Offset(combinedProto?.structInfo.ImgHorizontalPixelOffset ?? 0, 0) + (isUp ? TownScene.Above(Units) : Vector3.Zero);
        sprite.Nearer = isUp ? LiftedNearer : 0;
        (selection.Order, selection.Nearer) = isUp ? (0, MarksNearer) : (TownGround.Selection, 0);
        signs.Position = TownScene.Above(isUp ? Height + Units : Height);
        Node.Layer = isUp ? LiftedLayer : Layers.Default;
        (filling.Nearer, gaurdRails.Nearer) = (sprite.Nearer + 0.02f, sprite.Nearer + 0.04f);
        outline.Nearer = sprite.Nearer - 0.02f;
        workings.Nearer = sprite.Nearer;
    }

    /// <summary>Tells by a sign whether the building could be upgraded right now, and whether the player has the means.</summary>
    public void ReloadUpgradeSign()
    {
        var next = userStructProto is { IsComplete: true } ? combinedProto?.successor : null;
        var isPossible = next is not null && manager.isBuilderAvailable && !TQTutorialManager.IsOn && next.incompletePrereqList.Count == 0;
        upgradeSign.Node.Active = isPossible;
        if (!isPossible) return;
        upgradeSign.SpriteName = TQResourceManager.instance!.CanSpend(next!.structInfo.BuildResourceType, next.structInfo.BuildCost) ? "upgradesigngreen" : "upgradesignred";
        upgradeSign.Node.Position = new Vector3(width, 0, length) * grid.spaceSize * -0.4f;
    }

    Art? Footprint(string part) => TQSpriteUtil.GetBuildingSprite($"{width}x{length}{part}");

    // Offsets of the records are so many 25ths of a unit of the world, to the side and up as it is seen.
    static Vector3 Offset(float right, float up) => new Vector3(right, 0, -right) / (25 * MathF.Sqrt(2)) + new Vector3(0, up / 25, 0);

    ResourceType watched;

    // All levels of a kind are paid in one resource.
    void WatchResource(bool isOn)
    {
        if (watched != 0) TQActionManager.UI.OnChangeResource[watched] -= OnResourceUpdate;
        watched = isOn ? combinedProto!.structInfo.BuildResourceType : 0;
        if (watched != 0) TQActionManager.UI.OnChangeResource[watched] += OnResourceUpdate;
    }

    void OnResourceUpdate(int quantity) => ReloadUpgradeSign();

    /// <summary>From far away signs are larger than the building they belong to.</summary>
    public void ScaleSigns(float scale)
    {
        signScale = scale;
        hud.Node.Scale = choice.Node.Scale = new Vector3(scale);
        upgradeSign.Node.Scale = new Vector3(scale * 0.6f);
        hoverIcon.Node.Scale = bubbleIcon.Node.Scale = new Vector3(scale * SignRoom);
    }

    float signScale = 1;

    /// <summary>How much of its size the sign over the roof has beside those of the neighbours.</summary>
    public float SignRoom
    {
        get;
        set
        {
            if (MathF.Abs(field - value) < 0.001f) return;
            field = value;
            hoverIcon.Node.Scale = bubbleIcon.Node.Scale = new Vector3(signScale * value);
        }
    } = 1;

    public bool ShowsSign => hoverIcon.Node.Active || bubbleIcon.Node.Active;
}
