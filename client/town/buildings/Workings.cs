/*
 * Shows one kind of work at a time with a single particle source and a single drill. Show asks Of
 * which effect suits the building's type and where it belongs, then sets up both nodes to match.
 * It can be called again whenever the building changes, as each call sets everything anew.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>What one sees of a building's work: notes flutter out of the printer, the drill turns. A building site stands still.</summary>
sealed class Workings
{
    static readonly Effect
        notes = new("banknote") { Rate = 0.7f, Life = new(2.4f, 3), Speed = new(90, 140), Directions = new(50, 130), Spread = 20, Gravity = 60, Drag = 0.5f, Spin = 60, Bearing = Bearing.Upright, Sizes = new(1, 1.4f), Growth = Coming },
        drips = new("oildrip") { Rate = 0.5f, Life = new(0.9f, 1.1f), Speed = new(60, 90), Directions = new(60, 120), Gravity = 190, Spin = 0, Bearing = Bearing.Upright, Sizes = new(0.9f, 1.2f), Growth = Coming },
        bubbles = new("labbubble") { Rate = 1.1f, Life = new(1.2f, 2), Speed = new(30, 50), Directions = new(70, 110), Spread = 8, Gravity = -12, Bearing = Bearing.Upright, Spin = 0, Sizes = new(0.6f, 1.3f), Growth = Coming },
        glints = new("glint") { Rate = 0.45f, Life = new(0.7f, 1), Speed = new(0, 0), Spread = 60, Gravity = 0, Bearing = Bearing.Upright, Spin = 0, Sizes = new(0.9f, 1.3f), Growth = Curve.Through((0, 0), (0.5f, 1), (1, 0)) },
        smoke = new("smokepuff")
        {
            Rate = 0.8f, Life = new(2, 2.6f), Speed = new(34, 50), Directions = new(60, 90), Gravity = -6, Bearing = Bearing.Upright, Spin = 12, Sizes = new(0.9f, 1.2f),
            Growth = Curve.Through((0, 0.3f), (1, 1.3f)), Fading = Curve.Through((0, 1), (0.4f, 0.9f), (1, 0)),
        };

    /// <summary>
    /// Grows from 0.4 to full size in the first 15 hundredths of a life. It has to stay a property:
    /// static fields are set in the order they are written, and as a field down here it would still
    /// be unset when the effects above read it.
    /// </summary>
    static Curve Coming => Curve.Through((0, 0.4f), (0.15f, 1), (1, 1));

    readonly Particles output = new(8);
    readonly Figure drill = new("drillbit");

    public Node Node { get; }

    public Workings() => Node = new Node("Work") { Children = { new Node("Drill") { Components = { drill } }, new Node("Output") { Components = { output } } } };

    /// <summary>Just before the building's own picture.</summary>
    public float Nearer { set => (drill.Nearer, output.Nearer) = (value + 0.01f, value + 0.05f); }

    public void Show(TQFullBuildingProto? building, float height)
    {
        // No building, a lab at level 0 and a type that is not listed give the default, a null
        // effect, which hides both the output and the drill.
        var (effect, right, share) = Of(building);
        output.Source = effect;
        output.Node.Active = effect is not null;
        // The share is of the height passed in: 0.97 of 200 puts the source at 194.
        output.Node.Position = TownScene.Beside(right) + TownScene.Above(height * share);
        // Of returns drips only for a generator of something other than cash, so this comparison
        // is what picks out the buildings with a drill.
        drill.Node.Active = effect == drips;
    }

    /// <summary>What comes out, how far to the right of the middle, and how high up.</summary>
    static (Effect? Effect, float Right, float Share) Of(TQFullBuildingProto? building) => building?.Type switch
    {
        StructType.ResourceGenerator => building.generator!.ResourceType == ResourceType.Cash ? (notes, 0, 0.7f) : (drips, 0, 0.97f),
        StructType.Lab when building.structInfo.Level > 0 => (bubbles, 0, 0.97f),
        StructType.Evo => (bubbles, 0, 0.8f),
        StructType.ResourceStorage or StructType.MoneyTree => (glints, 0, 0.6f),
        StructType.BattleItemFactory => (smoke, -50, 0.9f),
        _ => default,
    };
}
