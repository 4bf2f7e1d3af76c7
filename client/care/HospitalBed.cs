using Engine;

namespace Brindlecove;

/// <summary>A bed before the hospital's door, with whoever is being healed in it.</summary>
sealed class HospitalBed
{
    /// <summary>How much lower on the screen than the middle of the building it stands, and how large somebody in it is.</summary>
    const float Below = 40, Patient = 66;

    readonly WorldSprite frame = new("hospitalbed"), blanket = new("hospitalblanket");
    readonly Figure figure = new();

    public HospitalBed(TQBuilding building)
    {
        // All of it stands in one place, so it has to be said what lies over what.
        (frame.Nearer, figure.Nearer, blanket.Nearer) = (1, 1.02f, 1.04f);
        overlayUnit = new TQUnit { sprite = figure };
        Node = new Node("Bed")
        {
            Position = TownScene.Above(-Below), Active = false,
            Components = { frame }, Children = { new Node("Patient") { Components = { overlayUnit }, Children = { new Node("Sprite") { Components = { figure } } } }, new Node("Blanket") { Components = { blanket } } },
        };
        building.looks.Children.Add(Node);
    }

    public Node Node { get; }

    public TQUnit overlayUnit { get; }

    public void Show(PZMonster? zindle)
    {
        Node.Active = zindle is not null;
        if (zindle is null || overlayUnit.monster == zindle.monster) return;
        overlayUnit.Init(zindle);
        var size = CreatureController.Of(TQUtil.StripExtensions(zindle.monster.ImagePrefix)) is { } creature ? Patient / Math.Max(creature.Height, creature.Width * 0.8f) : 0.3f;
        overlayUnit.unitSize = size;
        overlayUnit.SetDirection();
        figure.Node.Position = default;
    }
}
