/*
 * Lets a fixed building be picked like those of the town. OnClick deselects the others, tells the
 * listeners, then starts the outline, a bounce and a pulsing colour. These last until
 * OnBuildingSelected hears of another choice or the component is disabled.
 */
using Engine;

namespace Brindlecove;

public enum StaticBuilding { LEADERBOARD }

/// <summary>A building that has always stood beside the town. It can be picked, but neither moved nor upgraded.</summary>
public sealed class TQStaticBuilding : Component
{
    public static readonly IReadOnlyDictionary<StaticBuilding, string> nameDictionary = new Dictionary<StaticBuilding, string> { [StaticBuilding.LEADERBOARD] = "Leaderboard" };

    public float COLOR_SPEED = 1.5f;
    public Color baseColor = Color.White, selectColor = new(0.86f, 0.86f, 0.86f);

    WorldSprite sprite = null!;
    Outline outline = null!;
    Routine? pulsing, bouncing;

    public StaticBuilding buildingType { get; init; }

    /// <summary>Of its picture, in the picture's own units.</summary>
    public float Height => sprite.Art!.Anchor.Y;

    protected override void OnCreate()
    {
        sprite = Node.Get<WorldSprite>()!;
        Node.Children.Add(new Node("Outline") { Components = { (outline = new Outline(sprite) { Enabled = false, Nearer = -0.02f }) } });
        var height = TownScene.Above(Height).Y;
        // The box is only a rough 2 by 2 block; Shape narrows a hit to the picture by testing the
        // point on the screen.
        Node.Add(new Collider { Center = new(0, height / 2, 0), Size = new(2, height, 2), Shape = point => TQBuilding.IsAt(sprite, TQGridManager.instance!.cityCamera!.ToScreen(point)) });
    }

    protected override void Listen() => Hear(ref TQActionManager.Town.OnBuildingSelect, OnBuildingSelected);

    protected override void OnDisable() => OnBuildingSelected(null);

    public void OnClick()
    {
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingSelect);
        // Comes before the outline and the pulse: if it raises OnBuildingSelect,
        // OnBuildingSelected would put them out again.
        TQBuildingManager.instance?.FullDeselect();
        if (TQActionManager.Town.OnStaticBuildingSelect is not { } tell) return;
        tell(this);
        outline.Enabled = true;
        // Two bounces at once would both set the scale of the node.
        bouncing?.Stop();
        bouncing = Run(TownEffects.Bounce(Node));
        pulsing = Run(ColorPingPong());
    }

    /// <summary>Another building is picked, or none.</summary>
    public void OnBuildingSelected(TQBuilding? building)
    {
        pulsing?.Stop();
        outline.Enabled = false;
        sprite.Color = baseColor;
    }

    IEnumerator<Wait> ColorPingPong()
    {
        // Has no end of its own; OnBuildingSelected stops it and sets the colour back.
        for (var time = 0f; ; time += Time.Delta)
        {
            // Runs from 0 up to 1 and down again: a product of 0.5 gives 0.5, 1 gives 1 and 1.5
            // gives 0.5. At a speed of 1.5 one pulse takes 1.33 seconds.
            sprite.Color = Color.Mix(baseColor, selectColor, 1 - MathF.Abs(1 - time * COLOR_SPEED % 2));
            yield return Wait.Frame;
        }
    }
}
