using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// A list or grid of any length inside a scroll view, with only as many item objects as are seen and a few more: an item that leaves on one
/// side comes back on the other with the data of its new place. The owner says how items are made, filled and taken back, and calls
/// <see cref="ReloadGrid"/>. Items stand with their middle in their cell.
/// </summary>
public class UIGridWrapContent : Component
{
    readonly List<UIGridWrapItem> mItems = [];
    readonly Widget room = new() { Name = "Room", Pivot = Pivots.TopLeft, Touchable = false };

    ScrollView? view;
    bool mHorizontal;

    /// <summary>Width and height of a cell.</summary>
    public Vector2 itemSize = new(100, 100);

    /// <summary>A few items that leave room on both sides stand in the middle of it.</summary>
    public bool centersFew;

    /// <summary>The first and the last index of the data.</summary>
    public int minIndex, maxIndex;

    /// <summary>Puts the data of an index on an item.</summary>
    public Action<Node, int>? onInitializeItem;

    /// <summary>Makes an item with a <see cref="UIGridWrapItem"/> on it.</summary>
    public Func<Node>? onCreateGridItem;

    /// <summary>Takes back an item that is not needed any more; without it such items are destroyed.</summary>
    public Action<Node>? onPoolGridItem;

    /// <summary>Live items down and across, and how many a full view has.</summary>
    public int rows { get; private set; } = 4;
    public int columns { get; private set; } = 4;
    public int gridRows { get; private set; }
    public int gridColumns { get; private set; }

    public IReadOnlyList<UIGridWrapItem> Items => mItems;

    int Count => maxIndex + 1;

    int LiveCount => Math.Max(0, Math.Min(Count, rows * columns));

    /// <summary>Lays the whole list out again from its start, for the data there is now.</summary>
    public virtual void ReloadGrid()
    {
        if (!CacheScrollView()) return;
        CalculateRowsAndColumnsCount();
        if (onCreateGridItem is null) throw new NotImplementedException("Please implement onCreateGridItem of UIGridWrapContent.");
        Node.Place = new Vector2(itemSize.X, -itemSize.Y) / 2;
        view!.OnClipMove = _ => WrapContent();
        while (mItems.Count > LiveCount) Release(mItems[^1]);
        while (mItems.Count < LiveCount) Take(onCreateGridItem());
        for (var i = 0; i < mItems.Count; i++) Place(mItems[i], i);
        Stretch();
        view.ResetPosition();
    }

    /// <summary>Forgets all items; their objects stay as they are.</summary>
    public virtual void Clear() => mItems.Clear();

    public virtual void UpdateItem(Node item, int realIndex) => onInitializeItem?.Invoke(item, realIndex);

    /// <summary>Inserts an entry; the others make room. The owner has filled the object.</summary>
    public virtual void AddItemNew(Node? itemToAdd, int realIndex, bool animated)
    {
        if (itemToAdd is null || !CacheScrollView()) return;
        if (realIndex > GetFirstOrLastItemIndex(first: false) + 1)
        {
            maxIndex++;
            Stretch();
            onPoolGridItem?.Invoke(itemToAdd);
            return;
        }
        var index = Math.Max(realIndex, Math.Max(0, GetFirstOrLastItemIndex(first: true)));
        foreach (var other in mItems)
            if (other.index >= index) other.index++;
        maxIndex++;
        CalculateRowsAndColumnsCount();
        var item = Take(itemToAdd);
        item.index = index;
        item.Move(false);
        if (index != realIndex) UpdateItem(itemToAdd, index);
        foreach (var other in mItems)
            if (other != item) other.Move(animated);
        if (mItems.Count > LiveCount) Release(Farthest());
        Stretch();
    }

    /// <summary>Removes an entry; the others close up. The caller disposes of the object.</summary>
    public virtual void RemoveItemNew(Node? item, bool animated)
    {
        if (item?.Get<UIGridWrapItem>() is not { } removed || removed.index > maxIndex || !mItems.Remove(removed)) return;
        removed.grid = null;
        foreach (var other in mItems)
            if (other.index > removed.index) other.index--;
        maxIndex--;
        CalculateRowsAndColumnsCount();
        foreach (var other in mItems) other.Move(animated);
        if (mItems.Count < LiveCount && onCreateGridItem is not null)
        {
            var last = GetFirstOrLastItemIndex(first: false);
            Place(Take(onCreateGridItem()), last < maxIndex ? last + 1 : GetFirstOrLastItemIndex(first: true) - 1);
        }
        Stretch();
        // The list may have been scrolled to where it does not reach any more.
        view!.RestrictWithinBounds(instant: !animated);
    }

    public void EnableGrid() => ToggleItemsCollider(true);

    public void DisableGrid() => ToggleItemsCollider(false);

    public Node? GetItemAt(float x, float y) => mItems.Find(item => item.Node.Place == new Vector2(x, y))?.Node;

    public UIGridWrapItem? GetItemAtIndex(int index)
    {
        foreach (var item in mItems)
            if (item.index == index) return item;
        return null;
    }

    /// <summary>The least or greatest index on an item; -1 without items.</summary>
    public int GetFirstOrLastItemIndex(bool first) => GetFirstOrLastItem(first)?.Get<UIGridWrapItem>()!.index ?? -1;

    public Node? GetFirstOrLastItem(bool first)
    {
        UIGridWrapItem? found = null;
        foreach (var item in mItems)
            if (found is null || (first ? item.index < found.index : item.index > found.index)) found = item;
        return found?.Node;
    }

    /// <summary>Where the cell of an index is.</summary>
    internal Vector2 CellOf(int index)
    {
        var (column, row) = mHorizontal ? (index / rows, index % rows) : (index % columns, index / columns);
        return new Vector2(itemSize.X * column, -itemSize.Y * row) + Spare;
    }

    // To the right and down.
    Vector2 Spare
    {
        get
        {
            if (!centersFew || mHorizontal || view is null) return default;
            var lines = (Count + columns - 1) / columns;
            return new Vector2(Math.Max(0, view.Width - columns * itemSize.X), -Math.Max(0, view.Height - lines * itemSize.Y)) / 2;
        }
    }

    /// <summary>Brings items that are too far out to the other end.</summary>
    protected virtual void WrapContent()
    {
        if (mItems.Count >= Count || view is null) return;
        var seen = view.View;
        // The lines that are to have items: those around the middle of what is seen.
        var (middle, size, lines, perLine) = mHorizontal
            ? (seen.Center.X, itemSize.X, gridColumns, rows)
            : (-seen.Center.Y, itemSize.Y, gridRows, columns);
        var last = (Count - 1) / perLine;
        var first = Math.Clamp((int)MathF.Round(middle / size - lines / 2f), 0, Math.Max(0, last - lines + 1));
        foreach (var item in mItems)
        {
            var line = item.index / perLine;
            if (line >= first && line < first + lines) continue;
            var wanted = first + Modulo(line - first, lines);
            var index = wanted * perLine + item.index % perLine;
            if (index <= maxIndex) Place(item, index);
        }
    }

    void CalculateRowsAndColumnsCount()
    {
        var (wide, high) = (Nearest(view!.Width / itemSize.X), Nearest(view.Height / itemSize.Y));
        if (mHorizontal)
        {
            rows = gridRows = Math.Max(1, high);
            gridColumns = wide + 2;
            columns = Math.Min((Count + rows - 1) / rows, gridColumns);
        }
        else
        {
            gridColumns = Math.Max(1, wide);
            gridRows = high + 2;
            columns = Math.Max(1, Math.Min(Count, gridColumns));
            rows = Math.Min((Count + columns - 1) / columns, gridRows);
        }
    }

    bool CacheScrollView()
    {
        view ??= Node.GetAbove<ScrollView>();
        mHorizontal = view?.Movement == Movement.Horizontal;
        return view is { Movement: Movement.Horizontal or Movement.Vertical };
    }

    UIGridWrapItem Take(Node node)
    {
        if (node.Parent != Node) Node.Children.Add(node);
        var item = node.Get<UIGridWrapItem>() ?? node.Add(new UIGridWrapItem());
        item.grid = this;
        item.ToggleTap(true);
        mItems.Add(item);
        return item;
    }

    void Place(UIGridWrapItem item, int index)
    {
        item.index = index;
        item.Move(false);
        UpdateItem(item.Node, index);
    }

    void Release(UIGridWrapItem item)
    {
        mItems.Remove(item);
        item.grid = null;
        if (onPoolGridItem is { } pool) pool(item.Node);
        else item.Node.Destroy();
    }

    // The scroll view takes its bounds and its bar from this empty widget, which is as large as all the data.
    void Stretch()
    {
        if (room.Node.Parent != Node) Node.Children.Add(room);
        var perLine = mHorizontal ? rows : columns;
        var lines = (Count + perLine - 1) / perLine;
        room.Place = -Node.Place;
        room.Size = mHorizontal ? new(lines * itemSize.X, rows * itemSize.Y) : new(columns * itemSize.X, lines * itemSize.Y);
        view!.InvalidateBounds();
        view.UpdateBars();
    }

    UIGridWrapItem Farthest()
    {
        var middle = view!.View.Center - Node.Place;
        return mItems.MaxBy(item => MathF.Abs(mHorizontal ? CellOf(item.index).X - middle.X : CellOf(item.index).Y - middle.Y))!;
    }

    void ToggleItemsCollider(bool isOn)
    {
        foreach (var item in mItems) item.ToggleTap(isOn);
    }

    static int Nearest(float value) => (int)MathF.Round(value);

    static int Modulo(int value, int by) => (value % by + by) % by;
}
