using Engine;

namespace Brindlecove;

/// <summary>A button that does what it was given last, and fades when it is not wanted.</summary>
public sealed class TQActionButton : Component, IClick
{
    public Action? onClick;
    public bool able = true;
    public TQUIHelper? helper;

    public Node gameObj => Node;
    public Node trans => Node;
    public Button? button { get; private set; }
    public Label? label => menuButton.Label;
    public Sprite? icon => menuButton.IconSprite;

    /// <summary>The button as one of the common pieces, with its text and colour.</summary>
    public MenuButton menuButton => Node.Get<MenuButton>()!;

    public void Enable()
    {
        button?.Usable = true;
        helper?.FadeIn();
    }

    public void Disable()
    {
        button?.Usable = false;
        helper?.FadeOut();
    }

    public void OnClick()
    {
        if (able) onClick?.Invoke();
    }

    protected override void OnCreate()
    {
        button = Node.Get<Button>();
        helper = Node.Get<TQUIHelper>();
    }
}
