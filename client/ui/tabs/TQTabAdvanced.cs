using Engine;

namespace Brindlecove;

/// <summary>A tab of a group: a tap makes it the active one, and shows what belongs to it.</summary>
public class TQTabAdvanced : TQTab, IClick
{
    public Color activeText = Styles.Ink, inactiveText = Color.Hex(0xffebc2);

    /// <summary>The other tabs of its group.</summary>
    public TQTabAdvanced[] tabList = [];

    /// <summary>Seen while the tab is active.</summary>
    public Node? tabContents;

    public override void InitActive()
    {
        base.InitActive();
        label?.Color = activeText;
        if (tabContents is null) return;
        if (tabContents.Name == "HelpContent") TQSolvaneManager.instance?.RecordHelpView();
        tabContents.Active = true;
    }

    public override void InitInactive()
    {
        base.InitInactive();
        label?.Color = inactiveText;
        tabContents?.Active = false;
    }

    public void OnClick()
    {
        InitActive();
        foreach (var other in tabList)
            if (other != this) other.InitInactive();
    }
}
