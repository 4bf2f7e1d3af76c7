/*
 * Shares one label among four attack words: a caller picks the word first, then runs the steps
 * from Play, which pop it up and fade it out.
 */
using Engine;

namespace Brindlecove;

/// <summary>The word that a strong attack gets. All colours run through the strongest.</summary>
public sealed class PZAttackWords : Label
{
    const float Letters = 62;

    static readonly TextStyle
        ballin = Styles.Word(Letters, Color.Hex(0xffe45c), Color.Hex(0xff8a2a)),
        cantTouchThis = Styles.Word(Letters, Color.Hex(0x8af0ff), Color.Hex(0x2b8cf0)),
        hammerTime = Styles.Word(Letters, Color.Hex(0xff8fd0), Color.Hex(0xe0286e)),
        makeItRain = Styles.Word(Letters, Color.White, Color.White) with { Foot = null };

    readonly PZRainbow rainbow = new();

    public PZAttackWords()
    {
        (Width, Alpha, Angle) = (540, 0, 4);
        Components.Add(rainbow);
    }

    public void Ballin() => Say("BALLIN'", ballin);

    public void CantTouchThis() => Say("CAN'T TOUCH THIS", cantTouchThis);

    public void HammerTime() => Say("HAMMER TIME", hammerTime);

    public void MakeItRain()
    {
        // Has to come before the rainbow starts, because Say stops it.
        Say("MAKE IT RAIN", makeItRain);
        rainbow.Play();
    }

    /// <summary>
    /// The new colour takes over the current alpha, so choosing a word does not yet show it.
    /// </summary>
    void Say(string words, TextStyle style)
    {
        rainbow.Stop();
        (Text, Style, Color) = (words, style, style.Color.WithAlpha(Alpha));
    }

    /// <summary>
    /// Takes about 0.95 seconds: 0.25 to grow, 0.5 to stay and 0.2 to fade.
    /// </summary>
    public IEnumerator<Wait> Play() => this.Flash(0.5f);
}
