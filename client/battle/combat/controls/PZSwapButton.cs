using Engine;

namespace Brindlecove;

/// <summary>Lets the player put another Zindle on the field, at the beginning of his turn.</summary>
public sealed class PZSwapButton : IconButton
{
    const float Slides = 0.25f;

    readonly PZDeployPopup deployPopup;
    readonly Widget battleItems;
    bool isShown;

    /// <param name="battleItems">Not to be had while a Zindle is chosen.</param>
    public PZSwapButton(PZDeployPopup deployPopup, Widget battleItems) : base("swapicon", size: 58)
    {
        (this.deployPopup, this.battleItems) = (deployPopup, battleItems);
        deployPopup.swapButton = this;
        Scale = 0;
        OnClick = Open;
    }

    public void Show()
    {
        battleItems.Node.ScaleTo(1, Slides);
        // A turn that is resumed may have begun with a move.
        if (PZCombatManager.instance is { activePlayer.alive: true } and not { currTurn: > 0, currPlayerDamage: > 0 }) Turn(true);
    }

    public void Hide() => Turn(false);

    // The story of the first battle shows it when it is time.
    void Offer()
    {
        if (!TQTutorialManager.IsFirstRun) Show();
    }

    void Open()
    {
        Hide();
        battleItems.Node.ScaleTo(0, Slides);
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
        Hear(ref TQActionManager.Puzzle.ForceShowSwap, Offer);
        Hear(ref TQActionManager.Puzzle.OnNewPlayerRound, Offer);
        Hear(ref TQActionManager.Puzzle.ForceHideSwap, Hide);
        Hear(ref TQActionManager.Puzzle.OnGemMatch, Hide);
        Hear(ref TQActionManager.Puzzle.OnHideUIWhileLoading, Hide);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        (isShown, Scale) = (false, 0);
        battleItems.Scale = 1;
    }
}
