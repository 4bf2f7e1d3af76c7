/*
 * Keeps many moving things on the screen at once to show what they cost. Make builds the scene and
 * the orbs, and OnStart ties the smoke to the rocket, makes the orbs clickable and starts two
 * endless routines side by side. Fly sends the rocket along a row and breaks each orb it passes,
 * while Fight lets the two creatures strike in turn. Taps and the rocket both go through Break,
 * which bursts the orb, shows a number through Count and puts a new orb in its place.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>Effects, numbers, a rocket with its smoke and two creatures over a board that never rests: the measure of what a battle may cost. A tap on the board breaks an orb.</summary>
sealed class EffectsPage : Component
{
    /// <summary>
    /// PlaceOf centres the board with 3.5, which is half of Side - 1, so the two must change
    /// together.
    /// </summary>
    const int Side = 8;
    const float Cell = 65;
    /// <summary>
    /// Break finds an orb's element by its sprite name, so each name may stand here only once.
    /// </summary>
    static readonly (Element Element, string Orb)[] kinds =
        [(Element.Fire, "fireorb"), (Element.Earth, "earthorb"), (Element.Water, "waterorb"), (Element.Light, "lightorb"), (Element.Dark, "darkorb"), (Element.Rock, "rockorb")];

    readonly Sprite[] orbs = new Sprite[Side * Side];
    /// <summary>
    /// Sixteen labels used in turn: the seventeenth number takes the first label again, and none is
    /// made while the page runs.
    /// </summary>
    readonly Label[] numbers = [.. Enumerable.Range(0, 16).Select(_ => new Label("", Styles.White(24)) { Alpha = 0 })];
    int number;
    readonly Particles over = new(256) { Order = 1 }, smoke = new(64) { Source = Effects.Smoke };
    readonly Sprite rocket = new("firesideways");
    readonly Figure near = new("vampompous") { Name = "vampompous", Place = new(-120, -170), Scale = 0.8f }, far = new("scorchador") { Name = "scorchador", Place = new(-410, -270) };

    [Page("Effects")]
    public static Node Make()
    {
        var page = new EffectsPage();
        page.far.Node.Scale = new(-1, 1, 1);
        page.far.Animator["Far"] = true;
        // Whole-number division mixes the kinds: cells 0 to 5 get kinds 0, 2, 4, 1, 3 and 5.
        for (var i = 0; i < page.orbs.Length; i++) page.orbs[i] = new Sprite(kinds[i * 7 / 3 % kinds.Length].Orb) { Size = new(62, 62), Place = PlaceOf(i) };
        return new Panel
        {
            Name = "Effects", Components = { page },
            Children =
            {
                from layer in (string[])["1left", "1right", "2left", "2right"] select new Sprite($"bayscene{layer}") { Size = new(1136, 640) },
                page.near, page.far,
                new Node("Board") { Place = new(286, -34), Children = { new Sprite("boardframe") { Size = new(Side * Cell + 34, Side * Cell + 34) }, page.orbs, page.smoke, page.rocket, page.over, page.numbers } },
            },
        }.Node;
    }

    /// <summary>
    /// Places are measured from the middle of the board: cell 0 is at (-227.5, -227.5) and cell 63
    /// at (227.5, 227.5).
    /// </summary>
    static Vector2 PlaceOf(int cell) => new((cell % Side - 3.5f) * Cell, (cell / Side - 3.5f) * Cell);

    protected override void OnStart()
    {
        smoke.Outlet = rocket.Node;
        for (var i = 0; i < orbs.Length; i++)
        {
            // Each handler needs its own copy. The loop variable is shared, so every click would
            // otherwise use its final value, 64, which lies outside the array.
            var cell = i;
            Listener.Of(orbs[i].Node).Click += () => Break(cell);
        }
        Run(Fly());
        Run(Fight());
    }

    void Break(int cell)
    {
        var (element, orb) = kinds[Chance.Range(0, kinds.Length)];
        // The burst takes its element from the old sprite name, so it has to come before the name
        // is changed below.
        over.Burst(Effects.Shatter(Array.Find(kinds, kind => kind.Orb == orbs[cell].SpriteName).Element), orbs[cell].Node);
        Count(Chance.Range(10, 100), PlaceOf(cell));
        orbs[cell].SpriteName = orb;
        // The new orb starts at a fifth of its size and springs up to full size in a quarter of a
        // second.
        orbs[cell].Node.Scale = new(0.2f, 0.2f, 1);
        orbs[cell].Node.ScaleTo(1, 0.25f).With(Ease.OutBack);
    }

    void Count(int damage, Vector2 place)
    {
        var label = numbers[number++ % numbers.Length];
        (label.Text, label.Place, label.Alpha) = ($"{damage}", place, 1);
        label.Node.MoveTo(place + new Vector2(0, 46), 0.7f).With(Ease.OutQuad);
        label.Node.FadeTo(0, 0.3f).With(Ease.Linear, 0.4f);
    }

    IEnumerator<Wait> Fly()
    {
        while (true)
        {
            var row = Chance.Range(0, Side);
            rocket.Place = PlaceOf(row * Side) - new Vector2(40, 0);
            // The flight begins 40 units before the first cell and ends 40 past the last, so the
            // rocket passes over the whole row.
            var flight = rocket.Node.MoveTo(PlaceOf(row * Side + Side - 1) + new Vector2(40, 0), 0.7f).With(Ease.InQuad);
            for (var column = 0; column < Side; column++)
            {
                var reached = PlaceOf(column).X;
                // Waits on the rocket's real position and not on a time, since it speeds up on its
                // way. If one frame carries it past several cells, their conditions are already
                // met and no orb is left out.
                yield return Wait.Until(() => rocket.Place.X >= reached);
                Break(row * Side + column);
            }
            // The last orb breaks with 40 units still to go, so the flight is awaited before a new
            // row is chosen.
            yield return flight;
            yield return 0.4f;
        }
    }

    IEnumerator<Wait> Fight()
    {
        while (true)
            foreach (var (attacker, victim) in ((Figure, Figure)[])[(far, near), (near, far)])
            {
                attacker.Animator["Attack"] = true;
                // The blow lands 0.22 seconds after the attack begins; only then does the victim
                // flinch and the sparks fly.
                yield return 0.22f;
                victim.Animator["Flinch"] = true;
                over.Burst(Effects.Sparks, victim.Node);
                yield return 0.8f;
                // Both switches go off before the roles are exchanged, or the next attacker would
                // still be flinching. Two blows take about two seconds.
                attacker.Animator["Attack"] = victim.Animator["Flinch"] = false;
            }
    }
}
