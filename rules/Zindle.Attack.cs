/*
 * Works out how hard a Zindle hits, in whole or by element, before and after research. Each
 * element's base is a rounded point on the curve between the first and last row of its kind, and
 * the total is the sum of these. An element's share after research is cut down to a whole number;
 * the points this loses against the rounded total are dealt out again, in the order that
 * ComesFirst sets.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

// The attack, which belongs in parts to the six elements.
public readonly partial record struct Zindle
{
    /// <summary>Fractions this close to one another count as equal.</summary>
    public const float Epsilon = 0.01f;

    public int BaseAttack(Element element) => Round.Nearest(Curve(Damage(First, element), Damage(Last, element), Last.DmgExponentBase));

    public int BaseAttack()
    {
        // Adds parts already rounded: 10.4 and 10.4 make 20, not 21.
        var total = 0;
        foreach (var element in Elements.All) total += BaseAttack(element);
        return total;
    }

    public int Attack(Benefits research) => Attack(research.Share(ResearchType.AttackIncrease, Kind) + 1);

    int Attack(float factor) => Round.Nearest(factor * BaseAttack());

    /// <summary>One element's share. The six shares are whole and add up to the total.</summary>
    public int Attack(Benefits research, Element element)
    {
        Span<double> shares = stackalloc double[(int)Element.Rock + 1];
        var factor = research.Share(ResearchType.AttackIncrease, Kind) + 1;
        var floors = 0f;
        foreach (var part in Elements.All)
        {
            shares[(int)part] = (double)BaseAttack(part) * factor;
            floors += MathF.Floor((float)shares[(int)part]);
        }
        // With bases 11 and 5 and a factor of 1.1, the total is 18 but 12.1 and 5.5 floor to 17.
        // The one point lost goes to 5.5, the larger fraction, so the shares are 12 and 6.
        var lost = Round.Nearest(Attack(factor) - floors);
        if (lost > 0) HandOut(lost, shares, Kind.MonsterElement);
        return element is >= Element.Fire and <= Element.Rock ? (int)MathF.Floor((float)shares[(int)element]) : 0;
    }

    // The points lost to rounding go round the first five elements of the order; the sixth never gets one.
    static void HandOut(int points, Span<double> shares, Element own)
    {
        Span<Element> order = stackalloc Element[Elements.All.Length];
        for (var i = 0; i < order.Length; i++)
        {
            var at = i;
            for (; at > 0 && ComesFirst(Elements.All[i], order[at - 1], shares, own); at--) order[at] = order[at - 1];
            order[at] = Elements.All[i];
        }
        // A whole point leaves the fraction alone. Seven points give the first two elements two
        // each and the next three one each.
        for (var i = 0; i < points; i++) shares[(int)order[i % (order.Length - 1)]]++;
    }

    static bool ComesFirst(Element a, Element b, ReadOnlySpan<double> shares, Element own)
    {
        var (partA, partB) = (Fraction(shares[(int)a]), Fraction(shares[(int)b]));
        if (Math.Abs(partA - partB) > Epsilon) return partA > partB;
        if (a == own || b == own) return a == own;
        var weak = Elements.Unmoved(own);
        if (a == weak || b == weak) return b == weak;
        if (a == Element.Rock || b == Element.Rock || Distance(a, own) == Distance(b, own)) return a < b;
        return Distance(a, own) < Distance(b, own);
    }

    static double Fraction(double share) => share - Math.Floor(share);

    /// <summary>
    /// Neighbours on the ring of five give 0, as min(7 % 5, 5 % 5); two steps apart give 3, as
    /// min(8 % 5, 4 % 5).
    /// </summary>
    static int Distance(Element element, Element own) => Math.Min((own - element + 6) % 5, (element - own + 6) % 5);

    static int Damage(MonsterLevelInfoProto row, Element element) => element switch
    {
        Element.Fire => row.FireDmg,
        Element.Earth => row.GrassDmg,
        Element.Water => row.WaterDmg,
        Element.Light => row.LightningDmg,
        Element.Dark => row.DarknessDmg,
        Element.Rock => row.RockDmg,
        _ => 0,
    };
}
