using Engine;

namespace Brindlecove;

/// <summary>Lets the player put another Zindle on the field, at the beginning of his turn.</summary>
public sealed class PZSwapButton : IconButton
{
    const float Slides = 0.25f;

    readonly PZDeployPopup deployPopup;
    bool isShown;

    public PZSwapButton(PZDeployPopup deployPopup) : base("swapicon", size: 58)
    {
        this.deployPopup = deployPopup;
        deployPopup.swapButton = this;
        Scale = 0;
        OnClick = Open;
    }

    public void Show()
    {
        if (PZCombatManager.instance is { activePlayer.alive: true }) Turn(true);
    }

    public void Hide() => Turn(false);

    void Open()
    {
        Hide();
        deployPopup.Init();
    }

    void Turn(bool shown)
    {
        if (isShown == shown) return;
        isShown = shown;
        Node.ScaleTo(shown ? 1 : 0, Slides).With(shown ? Ease.OutBack : Ease.InQuad);
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Puzzle.ForceShowDeployPopup, Open);
        Hear(ref TQActionManager.Puzzle.ForceShowSwap, Show);
        Hear(ref TQActionManager.Puzzle.OnNewPlayerRound, Show);
        Hear(ref TQActionManager.Puzzle.ForceHideSwap, Hide);
        Hear(ref TQActionManager.Puzzle.OnGemMatch, Hide);
        Hear(ref TQActionManager.Puzzle.OnHideUIWhileLoading, Hide);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        (isShown, Scale) = (false, 0);
    }
}
