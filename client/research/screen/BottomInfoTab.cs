/*
 * Describes the selected research node in a panel that fades in and out at the foot of the tree.
 * Init fills it from the node and the research manager and then slides it up; CloseTab fades it
 * away, and Drop hides it without a fade. The button passes the node on to the tree, which opens
 * the full info.
 */
using Engine;

namespace Brindlecove;

/// <summary>What the tapped research is about, at the foot of the tree. Two of them take turns.</summary>
public sealed class BottomInfoTab : Sprite
{
    /// <summary>What it covers of the tree.</summary>
    public const float Room = 130;

    const float SlideSeconds = 0.3f;

    readonly Sprite icon = new() { Left = 22, Size = new(88, 88) };
    readonly Label
        researchName = new("", Styles.Heading), rank = new("", Styles.Dark(22).In(Styles.Blue)),
        researchDescription = new("", Styles.Body), next = new("", Styles.Dark(22).In(Styles.Green));
    readonly Stack texts;
    readonly MenuButton button = new("green", "Research") { Right = 26, Size = new(220, 68) };

    public BottomInfoTab(ResearchTree tree) : base("enhancenextbg1")
    {
        (Left, Right, Bottom, Height, Solid) = (16, 16, 12, 126, true);
        // The entry is read at the click, so the button opens the node of the latest Init. Init
        // must have run before it can be tapped.
        button.OnClick = () => tree.OpenInfo(entry!);
        Children.Add(icon);
        Children.Add(texts = new Stack(Arrangement.Vertical)
        {
            Left = 130, Gap = -2, Pivot = Pivots.Left,
            Children = { new Stack { Gap = 20, Pivot = Pivots.Left, Children = { researchName, rank } }, researchDescription, next },
        });
        Children.Add(button);
    }

    public ResearchNodeEntry? entry { get; private set; }

    public void Init(ResearchNodeEntry node)
    {
        var (manager, research) = (TQResearchManager.Instance!, node.AssociatedResearch);
        entry = node;
        TQSpriteUtil.instance?.SetSprite("researchtreeicons", TQUtil.StripExtensions(research.IconImgName), icon, dontMakePixelPerfect: true);
        SpriteName = node.unlocked ? "enhancenextbg1" : "researchmissingrequirements1";
        researchName.Text = research.Name;
        rank.Text = $"Rank {research.Level}/{manager.GetMaxLevel(research)}";
        researchDescription.Text = research.Desc;
        next.Text = $"{manager.GetBenefitName(research).Trim()}: {manager.GetImprovementString(research)}";
        // Only the look of the button depends on this, as a tap opens the info either way. An
        // unlocked line at rank 3 of 3 gets the grey "Details", as does one that is locked or
        // being researched.
        var canBegin = node is { unlocked: true, isActive: false } && research.Level < manager.GetMaxLevel(research);
        (button.Tone, button.Text) = canBegin ? ("green", "Research") : ("grey", "Details");
        Slide(isUp: true);
    }

    public void CloseTab() => Slide(isUp: false);

    /// <summary>Out of sight at once.</summary>
    public void Drop()
    {
        // Has to come first: a slide up that is still running would set Active again at its end.
        Node.StopTweens();
        Active = false;
    }

    // The texts end before the button, however narrow the window is.
    protected override void OnResize()
    {
        base.OnResize();
        // Taken off are the left edge of the texts, the button's margin and width, and a gap of
        // 16: a tab 1000 wide leaves 608.
        texts.MaxWidth = Width - 130 - 26 - 220 - 16;
    }

    void Slide(bool isUp)
    {
        // Closing a tab that is already hidden would make it visible for the length of the fade.
        if (!isUp && !Active) return;
        // Active from the start in both directions, so that the fade can be seen; on the way down
        // it is switched off only at the end.
        Active = true;
        Node.FadeTo(isUp ? 1 : 0, SlideSeconds).With(Ease.OutQuad).Then(() => Active = isUp);
        if (isUp) Node.Jump(10, SlideSeconds);
    }
}
