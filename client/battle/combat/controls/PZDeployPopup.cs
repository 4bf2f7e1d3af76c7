/*
 * Lays out up to four cards, three for the team and one for a lent fighter, and slides them over
 * the board. Init fills and places them for the present battle. It closes in two ways: a card
 * announces OnDeploy, or a tap or the back button reaches Dismiss, which works only while the
 * active fighter stands and no tutorial runs. Both end in SlideOut, which deactivates the popup
 * after the slide.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Over the board: who of the team, or what a squad mate lent, goes on the field. It cannot be left without a choice after a fall.</summary>
public sealed class PZDeployPopup : Widget
{
    const float Slides = 0.3f, Away = 700;

    readonly PZDeployCard[] slots = [At(-1, 1), At(1, 1), At(-1, -1)];
    readonly PZDeployCard clanSlot = At(1, -1);
    readonly Label title = new("", Styles.White(22)) { Place = new(0, 2), Width = 400 };
    readonly Sprite plate = new("unitplate") { Size = new(430, 48) };

    /// <summary>Open, and a tap beside it closes it.</summary>
    bool acting;

    public PZSwapButton? swapButton { get; set; }

    public PZDeployPopup()
    {
        foreach (var card in (PZDeployCard[])[.. slots, clanSlot]) Children.Add(card);
        plate.Children.Add(title);
        Children.Add(plate);
        Place = new(0, -Away);
        Active = false;
    }

    public void Init()
    {
        var manager = TQMonsterManager.instance!;
        // A team member who is not in this battle leaves an empty card.
        for (var i = 0; i < slots.Length; i++) Show(slots[i], PZCombatManager.instance!.IsFighting(manager.userTeam[i]) ? manager.userTeam[i] : null);
        // Without squads nobody lends one.
        Show(clanSlot, manager.clanDonatedMonster);
        clanSlot.Active = clanSlot.monster is not null;
        // Without a lent fighter the third card moves to the middle of the lower row, from (-100,
        // -136) to (0, -136).
        slots[2].Place = clanSlot.Active ? Beside(-1, -1) : Beside(0, -1);
        // The first battle has two, and a smaller board.
        slots[2].Active = !TQTutorialManager.IsFirstRun;
        // The index gives columns -1 and 1. With a third card the pair sits at height 88, without
        // it at -24.
        for (var i = 0; i < 2; i++) slots[i].Place = Beside(i * 2 - 1, slots[2].Active ? 1 : 0);
        plate.Place = new(0, slots[2].Active ? 231 : 137);
        // The warning matches WhoBeginsAfterSwap, which gives the enemy the first strike when the
        // active fighter still stands.
        title.Text = PZCombatManager.instance!.activePlayer.alive && !TQTutorialManager.IsOn ? "If you swap, the enemy strikes first" : "Who goes on fighting?";
        Active = true;
        PZCombatManager.instance.TintBoard();
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.swapCharacterSlideIn);
        Node.MoveTo(Vector2.Zero, Slides).With(Ease.OutBack);
        // The tap that has opened it must not close it.
        Run(Open());

        IEnumerator<Wait> Open()
        {
            yield return Wait.Frame;
            acting = true;
        }
    }

    /// <summary>
    /// Searches the team's cards only; for a lent fighter it finds none.
    /// </summary>
    public PZDeployCard? CardOf(PZMonster zindle) => Array.Find(slots, card => card.monster == zindle);

    static void Show(PZDeployCard card, PZMonster? zindle)
    {
        if (zindle is { monster.MonsterId: > 0 }) card.Init(zindle);
        else card.InitEmpty();
    }

    /// <summary>
    /// Only slides out: the battle hears OnDeploy too, and sees to the tint of the board itself.
    /// </summary>
    void OnDeploy(PZMonster zindle) => SlideOut();

    void OnGlobalTap(TCKTouchData touch) => Dismiss();

    void Dismiss()
    {
        // After a fall ReplaceFallen waits for a choice, so closing here would leave the battle
        // waiting with no card to tap.
        if (!acting || PZCombatManager.instance is not { activePlayer.alive: true } battle || TQTutorialManager.IsOn) return;
        SlideOut();
        battle.UntintBoard();
        swapButton?.Show();
    }

    void SlideOut()
    {
        if (!Active) return;
        // Cleared before the slide, so that further taps on the way out do not dismiss it again.
        acting = false;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.swapCharacterSlideIn);
        Node.MoveTo(new Vector2(0, -Away), Slides).With(Ease.InQuad).Then(() => Active = false);
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Puzzle.OnDeploy, OnDeploy);
        Hear(ref TQActionManager.Controls.OnAnyTap[0], OnGlobalTap);
        Hear(ref TQActionManager.Controls.OnBackButton, Dismiss);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        (acting, Active, Place) = (false, false, new(0, -Away));
    }

    static PZDeployCard At(int x, int y) => new() { Place = Beside(x, y), Scale = 1.04f };

    static Vector2 Beside(int x, int y) => new(x * 100, y * 112 - 24);
}
