/*
 * Shows one icon to pick and reports its number when it is tapped. Init has to come first: it sets
 * the number, the picture and the frame that Mark moves.
 */
using Engine;

namespace Brindlecove;

public sealed class TQPickIconEntry : Component, IClick
{
    public static readonly TQPrefab Template = new(static () =>
    {
        var picture = new Sprite();
        return new Widget { Name = "Icon", Size = new(84, 92), Children = { picture }, Components = { new TQPickIconEntry { sprite = picture } } }.Node;
    });

    Node? selectionBg;

    public required Sprite sprite { get; init; }
    public int iconId { get; private set; }

    public void Init(int iconId, Node selectionBg)
    {
        (this.iconId, this.selectionBg) = (iconId, selectionBg);
        // The picture is fitted once it is set, which leaves 4 free on each side of the 84 by 92
        // entry.
        TQSpriteUtil.instance?.SetSprite("clanicon", $"clanicon{iconId}", sprite, 1, () => sprite.Within(76, 84));
    }

    public void OnClick()
    {
        Mark();
        TQActionManager.UI.OnChangeClanIcon?.Invoke(iconId);
    }

    /// <summary>Puts the frame of the chosen one on it.</summary>
    public void Mark()
    {
        if (selectionBg is not { } selection) return;
        // The frame is one node that moves from entry to entry, so marking this one unmarks the
        // last.
        selection.Parent = Node;
        selection.Position = default;
        selection.Active = true;
    }
}
