using Engine;

namespace Brindlecove;

/// <summary>How much loot the player has gathered in this battle. 84 x 40.</summary>
public sealed class PrizeCounter : Widget
{
    readonly Label number = new("0", Styles.White(24)) { Place = new(18, 1) };
    int count;

    public PrizeCounter()
    {
        Size = new(84, 40);
        Children.Add(new Sprite("unitplate") { Inset = 0 });
        Children.Add(Chest);
        Children.Add(number);
    }

    /// <summary>Where the loot flies.</summary>
    public Sprite Chest { get; } = new("crateclosed") { Place = new(-26, 3), Height = 46 };

    public int Count
    {
        get => count;
        set
        {
            if (value > count && IsRunning) Chest.Node.Jump(10, 0.25f);
            count = value;
            number.Text = $"{value}";
        }
    }
}
