using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>A picture in frames that plays once over the field and is gone: an explosion, the star of a blow.</summary>
public static class Bang
{
    static readonly Dictionary<string, TQPrefab> templates = [];

    public static void Show(string picture, Node field, Vector2 place, float size)
    {
        if (!templates.TryGetValue(picture, out var template)) templates.Add(picture, template = new(() => Make(picture)));
        var figure = TQPoolManager.instance.Get<Figure>(template, field);
        (figure.Place, figure.Scale, figure.Turn) = (place, size, Chance.Range(-40f, 40f));
        figure.Animator.Play(picture);
    }

    static Node Make(string picture)
    {
        var figure = new Figure(picture);
        return new Node("Bang") { Components = { figure, new PZDestroyOnTimer { seconds = figure.Animator.Controller?.Find(picture)?.Seconds ?? 0 } } };
    }
}
