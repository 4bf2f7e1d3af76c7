using Engine;

namespace Brindlecove;

/// <summary>What the tutorials speak with, and the parts of the screen that they show, hide and point at.</summary>
public sealed class TutorialUI
{
    readonly List<Node> hidden = [];
    readonly Panel layer;

    public TutorialUI()
    {
        // Over the pages, and below questions.
        layer = new Panel { Name = "Tutorial", Depth = 1, Children = { leftDialogue, rightDialogue, SkipTutorialButton } };
        UiRoot.Instance.PopupLayer.Children.Add(layer.Node);
    }

    public TQDialogueUI leftDialogue { get; } = new(isRight: false);
    public TQDialogueUI rightDialogue { get; } = new(isRight: true);
    public PZTutorialHand hintHand { get; } = new();

    /// <summary>The gate knows it by its name.</summary>
    public MenuButton SkipTutorialButton { get; } = new("grey", "Skip") { Name = TQTutorialManager.Skip, Right = 20, Top = 18, Width = 120, Active = false, OnClick = static () => TQTutorialManager.instance!.ConfirmSkip() };

    /// <summary>The enemies' boat.</summary>
    public Node boat { get; } = new("EnemyBoat") { Active = false, Components = { new LivingSprite("boat-enemies") { Lives = true } } };

    static TownHud Hud => TownHud.instance!;

    public Node resourceBars => Hud.Wallet;
    public Node shopButton => Hud.Build;
    public Node attackButton => Hud.Battle;
    public Node hatchButton => Hud.Hatch;

    /// <summary>All that lies over the town, except the actions of a building.</summary>
    public IEnumerable<Node> disableHUD => Hud.Parts;

    public bool IsHudHidden => hidden.Count > 0;

    /// <summary>Hides all that lies over the town, or shows again what was hidden.</summary>
    public void ToggleHud(bool state)
    {
        if (!state)
            foreach (var part in disableHUD)
            {
                if (!part.Active || hidden.Contains(part)) continue;
                part.Active = false;
                hidden.Add(part);
            }
        else
        {
            foreach (var part in hidden) part.Active = true;
            hidden.Clear();
        }
        Hud.Count();
    }

    public void Silence()
    {
        leftDialogue.ForceOut();
        rightDialogue.ForceOut();
        hintHand.Active = false;
    }

    public void Destroy() => layer.Node.Destroy();
}
