using Engine;

namespace Brindlecove;

/// <summary>What the player reads where there is nothing else. Somebody of the team stands over the words, as far as there is room.</summary>
public sealed class EmptyNote : Widget
{
    const float Between = 18, Margin = 12, Least = 80, Most = 180;

    readonly Label words = new("", Styles.Heading.In(Styles.Plum)) { Wraps = true };
    readonly Creature host = new(1, 1) { Active = false };

    public EmptyNote(string text = "")
    {
        Inset = 0;
        Children.Add(host);
        Children.Add(words);
        Text = text;
    }

    public string Text
    {
        get => words.Text;
        set
        {
            if (words.Text == value) return;
            words.Text = value;
            Arrange();
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Arrange();
    }

    protected override void OnResize()
    {
        base.OnResize();
        Arrange();
    }

    void Arrange()
    {
        if (!HasNode || !Node.IsLive) return;
        words.Width = Math.Min(640, Width - 40);
        var text = words.PrintedSize.Y;
        var high = Math.Min(Height - text - Between - 2 * Margin, Most);
        // Who lies in hospital tells nobody that all is well.
        var team = TQMonsterManager.instance?.userTeam ?? [];
        var member = team.FirstOrDefault(TQUtil.IsUsable) ?? team.FirstOrDefault(static member => member is { monster.MonsterId: > 0 });
        host.Active = words.Text.Length > 0 && member is not null && high >= Least;
        words.Place = new(0, host.Active ? -(high + Between) / 2 : 0);
        if (!host.Active) return;
        (host.Size, host.Place) = (new(high * 1.5f, high), new(0, (text + Between) / 2));
        host.Show(member!.monster);
    }
}
