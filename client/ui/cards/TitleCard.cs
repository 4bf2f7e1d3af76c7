using Engine;

namespace Brindlecove;

/// <summary>
/// A card with its name on a coloured head, as in the shop. What is written among its Children stands on it. One that cannot be had
/// now is grey, keeps its size, and says why.
/// </summary>
public class TitleCard : Button
{
    readonly Label title, reason;

    public TitleCard(string title) : base("menusquareactive")
    {
        Name = title;
        Size = new(232, 376);
        PressedColor = Color.White;
        this.title = new Label(title, Styles.Dark(25)) { Top = 20, Width = 200 };
        reason = new Label("", Styles.Dark(20).In(Styles.Red)) { Width = 192, Wraps = true, Place = new(0, -85), Active = false };
        Children.Add(this.title);
        Children.Add(reason);
    }

    public string Title { get => title.Text; set => title.Text = value; }

    /// <summary>Why it cannot be had; empty when it can.</summary>
    public string Locked
    {
        get => reason.Text;
        set
        {
            reason.Text = value;
            reason.Active = value.Length > 0;
            NormalSprite = value.Length > 0 ? "menusquareinactive" : "menusquareactive";
        }
    }
}
