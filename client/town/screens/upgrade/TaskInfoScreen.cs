/*
 * Builds the screen for the next step of a building or research and fills it for buildings. Each
 * Init sets the title, the time and bottomTab, and Fill then adds picture, strength, requirements
 * and improvements before LayOut places them. Rows and tiles come from a pool: PoolRows gives them
 * back, and must run before a building is shown anew; OnDisable runs it too. The parts named after
 * research serve buildings as well.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// What the next level of a building or rank of a research costs, takes and brings, and what it asks for. It fills the panel it is put in, which is as large as a
/// large popup.
/// </summary>
public sealed partial class TaskInfoScreen : Widget
{
    /// <summary>Where the title stands: on the popup's ribbon.</summary>
    public required Ribbon screenTitle { get; init; }

    readonly BuildingPicture researchIcon = new("", 224, 200) { Top = 16 };
    readonly Label researchName = new("", Styles.Dark(28)) { Bottom = 6, Width = 264 };
    readonly Fact researchTime = new("icon-clock", "Takes", "") { Left = 40, Top = 345 }, strengthFact = new("icon-star", "Strength", "") { Left = 40, Top = 385 };
    readonly StrengthField strength;
    readonly Stack improvementsGrid = Rows(), requirementsGrid = Rows(), improvementContainer, requirementsContainer, unlocksContainer, all;
    readonly Grid buildingUnlockGrid = new() { CellWidth = 96, CellHeight = 96, MaxPerLine = 6 };
    readonly Widget unlocksRoom = new() { Pivot = Pivots.TopLeft };
    readonly ScrollView sections;

    /// <summary>
    /// Both lists hold the pooled rows now on the screen. A row belongs in one of them from the
    /// moment it is taken until PoolRows.
    /// </summary>
    readonly List<ImprovementsField> improvementsList = [];
    readonly List<RequirementsField> requirementList = [];

    public TaskInfoScreen()
    {
        Inset = 0;
        // The strength field writes its result into the value of strengthFact, so the label is
        // handed over here.
        strength = new StrengthField { strengthLabel = strengthFact.Value };
        strengthFact.Value.Color = Styles.Green;
        unlocksContainer = Section("Unlocks", unlocksRoom);
        unlocksRoom.Components.Add(buildingUnlockGrid);
        improvementContainer = Section("Improvements", improvementsGrid);
        requirementsContainer = Section("Requirements", requirementsGrid);
        // The order from top to bottom; requirements stay last because LayOut scrolls to the end
        // to show them.
        all = new Stack(Arrangement.Vertical) { Pivot = Pivots.TopLeft, Gap = 16, Children = { unlocksContainer, improvementContainer, requirementsContainer } };
        var bar = new ScrollBar("scrolltrack", "scrollthumb") { Right = 18, Top = 68, Bottom = 124, Width = 12 };
        sections = new ScrollView { Left = 352, Right = 32, Top = 64, Bottom = 122, Movement = Movement.Vertical, VerticalBar = bar, Children = { all } };
        // Sections and scroll bar share one widget, so that the detail screen can fade them out
        // together.
        var info = new Widget { Inset = 0, Children = { sections, bar } };
        // Lies over the same area as the sections and trades places with them when an improvement
        // is tapped.
        propertyDetailScreen = new BuildingDetailScreen { centralPanel = info, Left = 352, Right = 10, Top = 64, Bottom = 122 };
        Children.Add(new Sprite("panel-inset") { Left = 32, Top = 64, Size = new(288, 272), Children = { researchIcon, researchPicture, researchName } });
        foreach (var part in (Widget[])[researchTime, strengthFact, info, propertyDetailScreen, bottomTab]) Children.Add(part);
        Components.Add(strength);
    }

    public TaskStateTab bottomTab { get; } = new();

    /// <summary>One of its rows at all levels.</summary>
    internal BuildingDetailScreen propertyDetailScreen { get; }

    /// <summary>The step from one level to the next.</summary>
    public void Init(TQBuilding building, TQFullBuildingProto oldBuilding, TQFullBuildingProto nextBuilding, Action<ResourceType, int>? buyTrigger)
    {
        var current = building.combinedProto!.structInfo;
        // Level 0 is a broken building, so it reads "Fix" with its name. Otherwise a step from 3
        // to 4 reads "Upgrade to Level 4?".
        screenTitle.Text = current.Level != 0
            ? $"{TQLocalizationManager.Get("Upgrade to Level")} {nextBuilding.structInfo.Level}?"
            : TQLocalizationManager.Get($"Fix {current.Name}?");
        researchTime.Value.Text = TQUtil.TimeStringMed(TQWhiteboard.calculateMilliSecondsBuild(nextBuilding.structInfo));
        // The tab counts as ready when no requirement is missing. It is set up before Fill,
        // because LayOut at its end reads IsReady.
        bottomTab.InitForBuilding(TQWhiteboard.MissingRequirements(nextBuilding.prereqs) < 1, nextBuilding, buyTrigger);
        Fill(building, oldBuilding, nextBuilding, nextBuilding.prereqs);
    }

    /// <summary>A building at its last level.</summary>
    public void Init(TQBuilding building)
    {
        var level = building.combinedProto!;
        screenTitle.Text = TQLocalizationManager.Get("Building at Max");
        researchTime.Value.Text = TQLocalizationManager.Get("N/A");
        bottomTab.InitMax();
        // The same level stands for old and next, which leaves the texts without a gain; there is
        // nothing to require.
        Fill(building, level, level, []);
    }

    /// <summary>Gives everything back that was shown of a building.</summary>
    public void PoolRows()
    {
        foreach (var row in requirementList) row.Pool();
        foreach (var row in improvementsList) row.Pool();
        // Goes over a copy, since pooling a tile can take it out of the children being walked.
        foreach (var tile in buildingUnlockGrid.Node.Children.ToArray()) TQPoolManager.instance.Pool(tile);
        requirementList.Clear();
        improvementsList.Clear();
        screenTitle.Text = "";
        // From here on the research events leave the screen alone, until a research is shown
        // again.
        activeNode = successor = null;
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Research.OnResearchStart, OnResearchStart);
        Hear(ref TQActionManager.Research.OnResearchComplete, OnResearchComplete);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        PoolRows();
    }

    void Fill(TQBuilding building, TQFullBuildingProto oldBuilding, TQFullBuildingProto nextBuilding, List<PrereqProto> prereqs)
    {
        researchName.Text = nextBuilding.structInfo.Name;
        researchIcon.Building = Path.GetFileNameWithoutExtension(nextBuilding.structInfo.ImgName);
        (researchIcon.Active, researchPicture.Active) = (true, false);
        strength.Init(nextBuilding);
        // Must come before SetBuildingBarInfo: it hides the unlocks, and a town hall shows them
        // again there. The other way round they would stay hidden.
        ShowRequirements(prereqs);
        SetBuildingBarInfo(building, oldBuilding, nextBuilding);
        LayOut();
    }

    void ShowRequirements(List<PrereqProto> prereqs)
    {
        // Only a town hall has unlocks, so a research or other building must not keep the section
        // of the one shown before.
        unlocksContainer.Active = false;
        requirementsContainer.Active = prereqs.Count > 0;
        foreach (var prereq in prereqs)
        {
            var row = TQPoolManager.instance.Get<RequirementsField>(RequirementsField.Template, requirementsGrid.Node);
            row.Init(prereq);
            requirementList.Add(row);
        }
    }

    void LayOut()
    {
        // From the inside out: a section can be measured once its rows are placed, and the whole
        // once its sections are.
        foreach (var stack in (Stack[])[improvementsGrid, requirementsGrid, unlocksContainer, improvementContainer, requirementsContainer, all]) stack.Reposition();
        // What is missing comes last, and is what the player has to see.
        sections.SetDragAmount(bottomTab.IsReady ? Vector2.Zero : Vector2.UnitY);
    }

    static Stack Rows() => new(Arrangement.Vertical) { Pivot = Pivots.TopLeft, Gap = 6 };

    static Stack Section(string title, Widget rows) => new(Arrangement.Vertical) { Pivot = Pivots.TopLeft, Gap = 4, Children = { new Label(title, Styles.Heading), rows } };
}
