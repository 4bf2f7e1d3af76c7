using Engine;

namespace Brindlecove;

/// <summary>Tells which enemy this is, from the player's first turn against it on. 118 x 32.</summary>
public sealed class PZMobsterCounter : Sprite
{
    const float Waits = 0.5f, Fades = 0.3f;

    readonly Label MonsterCountLabel = new("", Styles.White(17)) { Place = new(0, 1), Width = 104 };

    public PZMobsterCounter() : base("enemycounter")
    {
        Size = new(118, 32);
        Alpha = 0;
        Children.Add(MonsterCountLabel);
    }

    public void Init(int index, int total) => MonsterCountLabel.Text = $"Enemy {index}/{total}";

    public void Hide() => Node.FadeTo(0, Fades);

    /// <summary>Out of sight at once, whatever was to come.</summary>
    public void ShutOff()
    {
        StopRoutines();
        Node.FadeTo(0, 0);
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Puzzle.OnNewPlayerRound, DoRevealCounter);
        Hear(ref TQActionManager.Puzzle.OnHideUIWhileLoading, Hide);
    }

    void DoRevealCounter()
    {
        if (Alpha < 1) After(Waits, () => Node.FadeTo(1, Fades));
    }
}
