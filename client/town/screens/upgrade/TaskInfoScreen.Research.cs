/*
 * Shows a research on the screen that otherwise shows a building, sharing its rows, tab and
 * layout. Init clears the screen itself, then fills it from the node held and its successor. While
 * successor is set, the research events keep the screen up to date: a start redraws the tab, and
 * the completion of the shown rank moves on to the next. With a building shown, successor is null
 * and both events pass by.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// The same screen for the next rank of a research.
public sealed partial class TaskInfoScreen
{
    /// <summary>
    /// Shares its panel with researchIcon; one of the two is active at a time.
    /// </summary>
    readonly Sprite researchPicture = new() { Top = 36, Size = new(168, 168), Active = false };

    /// <summary>The rank the screen was opened with; none while it shows a building.</summary>
    ResearchProto? activeNode;

    /// <summary>The rank it shows: the next one, or the last.</summary>
    ResearchProto? successor;

    static TQResearchManager research => TQResearchManager.Instance!;

    public void Init(ResearchProto node)
    {
        // Has to come first: it also empties the title and sets activeNode and successor to null.
        PoolRows();
        var isLast = research.GetMaxLevel(node) == node.Level;
        (activeNode, successor) = (node, research.GetSuccessor(node));
        screenTitle.Text = isLast ? $"{node.Name} is at Max" : $"Research for Rank {successor.Level}";
        researchTime.Value.Text = isLast ? "N/A" : TQUtil.TimeStringMed(TQWhiteboard.calculateMilliSecondsToResearch(successor));
        researchName.Text = successor.Name;
        ShowPicture(successor.IconImgName);
        strength.Init(node);
        // Before LayOut, which reads from the tab where to scroll.
        InitTab(successor);
        var row = TQPoolManager.instance.Get<ImprovementsField>(ImprovementsField.Template, improvementsGrid.Node);
        row.Init(node);
        improvementsList.Add(row);
        improvementContainer.Active = true;
        ShowRequirements(research.GetPrereqProto(successor));
        LayOut();
    }

    void InitTab(ResearchProto shown) => bottomTab.InitForResearch(shown, OnBuyResearchTap, OnResearchSpeedUp);

    void ShowPicture(string icon)
    {
        (researchIcon.Active, researchPicture.Active) = (false, true);
        TQSpriteUtil.instance?.SetSprite("researchtreeicons", TQUtil.StripExtensions(icon), researchPicture, dontMakePixelPerfect: true);
    }

    /// <summary>
    /// Buys the rank shown; the type and amount from the tab are not used here.
    /// </summary>
    void OnBuyResearchTap(ResourceType type, int amount) => research.BuyResearch(successor!);

    void OnResearchSpeedUp() => research.SpeedUpActiveResearch();

    void OnResearchStart(ResearchProto started)
    {
        if (successor is not null) InitTab(successor);
    }

    void OnResearchComplete(ResearchProto completed)
    {
        // When rank 3 completes while shown, Init gets rank 3 and goes on to show rank 4.
        if (completed.ResearchId == successor?.ResearchId) Init(completed);
    }
}
