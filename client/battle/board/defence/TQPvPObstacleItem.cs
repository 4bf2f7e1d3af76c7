/*
 * Shows one kind of obstacle beside the board and turns a drag from it into a placement. TakeUp
 * has the screen make the picture that follows the finger, and OnRelease offers the square below
 * to TryPut, which decides. Each change of CURRENT_POWER comes back as an event that recolours the
 * item.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A kind of obstacle beside the defensive board, to be dragged onto it.</summary>
public sealed class TQPvPObstacleItem(TQBoardBuilderScreen root, PvpBoardObstacleProto itemData) : DragDropItem, IClick
{
    readonly Sprite picture = new(GetSpriteForObstacleType(itemData.ObstacleType)) { Size = new(96, 96), Place = new(0, 39) };
    /// <summary>
    /// Both stay empty until CurrentPowerChange fills them; the screen sets CURRENT_POWER after
    /// building its items.
    /// </summary>
    readonly Label
        nameLabel = new("", Styles.Dark(26)) { Bottom = 46, Width = 170 },
        costLabel = new("", Styles.Dark(22)) { Bottom = 18, Width = 170 };

    /// <summary>
    /// Worked out once per item; the screen's Init builds new items, so later research shows then.
    /// </summary>
    public bool isAvailable { get; } = itemData.InitiallyAvailable || Rules.Requirements.AreMet(TQWhiteboard.records, GameType.BoardObstacle, itemData.PvpBoardId);

    public static string GetSpriteForObstacleType(BoardObstacleType type) => type switch
    {
        BoardObstacleType.Cloud => "cloudobstacle",
        BoardObstacleType.Lock => "lockobstacle",
        BoardObstacleType.Hole => "holeobstacle",
        BoardObstacleType.Vine => "vineobstacle",
        _ => "nothing",
    };

    public Widget Make() => new Sprite("listrow")
    {
        Name = itemData.Name, Size = new(196, 222), Components = { this },
        Children =
        {
            new Sprite("panel-inset") { Left = 14, Right = 14, Top = 14, Height = 116 },
            picture, nameLabel, costLabel,
            new Sprite("icon-lock") { Place = new(0, 39), Height = 68, Active = !isAvailable },
        },
    };

    /// <summary>What the player cannot have or afford is grey. Rows can make it dearer still; the squares show that.</summary>
    public void CurrentPowerChange(int power)
    {
        // Reaching the limit exactly is allowed: with 90 of 100 spent, a kind costing 10 passes,
        // 11 does not.
        var isAffordable = power + itemData.PowerAmt <= root.MAX_POWER;
        var isUsable = isAvailable && isAffordable;
        nameLabel.Text = (isUsable ? "[00C2FF]" : "[B2B2B2]") + itemData.Name;
        costLabel.Text = !isAvailable ? "[B2B2B2]LOCKED" : isAffordable ? $"[6F9F11]POWER: {itemData.PowerAmt}" : $"[B2B2B2]POWER: [DB2C2C]{itemData.PowerAmt}";
        picture.Silhouette = isUsable ? null : Styles.Ink.WithAlpha(0.5f);
    }

    void IClick.OnClick() => CheckIfUnlocked();

    bool CheckIfUnlocked()
    {
        if (!isAvailable) TQActionManager.Popup.DisplayRedError?.Invoke($"Research {itemData.Name} to unlock");
        return isAvailable;
    }

    protected override void Listen() => Hear(ref TQActionManager.BoardBuilder.OnCurrentPowerChanged, CurrentPowerChange);

    /// <summary>
    /// Only locked kinds stay put; one too dear can be lifted, and TryPut refuses it.
    /// </summary>
    protected override Node? TakeUp() => CheckIfUnlocked() ? root.PickUp(itemData) : null;

    protected override void OnRelease(Node dragged, Node? surface)
    {
        if (surface?.Get<TQBoardBuilderElement>() is { } target) root.TryPut(target, itemData);
        // Needed after a miss or refusal too: it destroys the dragged picture and makes the
        // squares hide their prices.
        root.LetGo(dragged);
    }
}
