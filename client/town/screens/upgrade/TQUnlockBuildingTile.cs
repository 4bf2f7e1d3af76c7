using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One of the buildings that the next town hall allows: how many more of it, which level, or that it is new.</summary>
public sealed class TQUnlockBuildingTile : Sprite
{
    public static readonly TQPrefab Template = new(static () => new TQUnlockBuildingTile().Node);

    readonly Sprite buildingIcon = new() { Place = new(0, 8) };
    readonly Label this_tag = new("", Styles.White(18)) { Bottom = 2, Width = 80 };

    TQUnlockBuildingTile() : base("listrow")
    {
        Size = new(92, 90);
        Children.Add(buildingIcon);
        Children.Add(this_tag);
    }

    public void Init(string tag, StructureInfoProto building)
    {
        this_tag.Text = tag;
        buildingIcon.SpriteName = buildingIcon.Node.Name = Path.GetFileNameWithoutExtension(building.ImgName);
        buildingIcon.Within(Width - 10, Height - 22);
    }
}
