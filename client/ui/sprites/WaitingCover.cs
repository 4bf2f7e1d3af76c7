using Engine;

namespace Brindlecove;

/// <summary>Lies over a page that waits for the server, and takes its touches. Only a wait that one notices is shown: a sign that comes and goes at once is a flicker.</summary>
public sealed class WaitingCover : Widget
{
    const float Noticed = 0.3f;

    readonly ColorBox plate = new(Styles.Ink.WithAlpha(0.72f)) { Size = new(112, 112), Radius = 26, Children = { new Spinner() } };

    public WaitingCover()
    {
        (Inset, Solid, Active) = (0, true, false);
        Children.Add(plate);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        plate.Alpha = 0;
        plate.Node.FadeTo(1, 0.15f).With(Ease.InOutQuad, Noticed);
    }
}
