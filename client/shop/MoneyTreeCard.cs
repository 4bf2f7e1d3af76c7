using Engine;

namespace Brindlecove;

/// <summary>The gem mine in the shop. It costs real money.</summary>
[Pending("its price, and buying it")]
public sealed class MoneyTreeCard : TitleCard
{
    public static readonly TQPrefab Template = new(static () => new MoneyTreeCard().Node);

    readonly BuildingPicture picture = new("") { Place = new(0, 37) };
    readonly Label
        producesLabel = new("", Styles.Dark(20)) { Bottom = 112 },
        daysLabel = new("", Styles.Small) { Bottom = 88 };

    public MoneyTreeCard() : base("")
    {
        var buy = new MenuButton("grey", "Coming soon") { Bottom = 26, Height = 60, Style = Styles.White(22), Touchable = false };
        foreach (var part in (Widget[])[picture, producesLabel, daysLabel, buy]) Children.Add(part);
        OnClick = static () => TQActionManager.Popup.DisplayBlueError?.Invoke("Coming soon");
    }

    public void Init(TQFullBuildingProto building)
    {
        Node.Name = "1MoneyTree";
        Title = building.structInfo.Name;
        picture.Building = Path.GetFileNameWithoutExtension(building.structInfo.ImgName);
        producesLabel.Text = $"Produces {(int)(building.moneyTree!.ProductionRate * 24)}";
        daysLabel.Text = $"Lasts for {building.moneyTree.DaysOfDuration} Days.";
    }
}
