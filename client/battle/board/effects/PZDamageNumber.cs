/*
 * Floats damage numbers up from gems, with at most 81 alive in an array made once. Init reads the
 * attack of the active player's monster for the gem's colour and starts a number at the gem's
 * place; Animate ages them and drops the old ones, and Paint works out height and fade from age.
 * The text layouts are shared through a cache with one entry per colour.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>What broken gems add to the attack of the player's Zindle, floating up from them. Numbers are made once for each colour.</summary>
sealed class PZDamageNumber : Visual
{
    struct Number
    {
        public TextLayout Text;
        public Color Ink;
        public Vector2 Place;
        public float Age;
    }

    const float Seconds = 0.75f, StartOffset = 14, Shift = 27;

    /// <summary>
    /// Indexed by the gem's colour, so it needs an entry for each of Gem.Colors.
    /// </summary>
    static readonly Color[] inks = [Color.Hex(0xffb36b), Color.Hex(0xbdf06a), Color.Hex(0x8fe6ff), Color.Hex(0xffe98a), Color.Hex(0xe0b3ff), Color.Hex(0xe3e8f5)];

    readonly Number[] numbers = new Number[81];
    readonly (int Damage, TextLayout? Text)[] texts = new (int, TextLayout?)[Gem.Colors];
    int count;

    public PZDamageNumber() => Snaps = false;

    public void Init(PZGem gem)
    {
        if (count == numbers.Length || gem.colorIndex is < 0 or >= Gem.Colors || PZCombatManager.instance?.activePlayer?.monster is not { } zindle) return;
        var damage = (int)zindle.attackDamages[gem.colorIndex];
        ref var text = ref texts[gem.colorIndex];
        // Laid out again only when the damage of this colour has changed. Numbers already in the
        // air hold their own reference and go on showing the old value.
        if (text.Text is null || text.Damage != damage) text = (damage, TextLayout.Make($"{damage}", Styles.White(24), 0, TextAlign.Center));
        numbers[count++] = new() { Text = text.Text, Ink = inks[gem.colorIndex], Place = gem.gemSprite.Place + new Vector2(0, StartOffset) };
    }

    public void Clear() => count = 0;

    public void Animate(float seconds)
    {
        if (count == 0) return;
        for (var i = count - 1; i >= 0; i--)
        {
            numbers[i].Age += seconds;
            // The last live one takes the free place; it has been aged already, as the loop runs
            // backwards.
            if (numbers[i].Age >= Seconds) numbers[i] = numbers[--count];
        }
        Changed();
    }

    protected override float Reach => 2000;

    protected override void Paint(Painter painter, Color tint)
    {
        foreach (ref readonly var number in numbers.AsSpan(0, count))
        {
            var share = number.Age / Seconds;
            var place = number.Place + new Vector2(0, Shift * Ease.OutQuad(share));
            // Place counts upwards and the painter downwards, hence the minus. It is solid for two
            // thirds of its time, then fades: at a share of 5/6 half is left.
            painter.Draw(number.Text, new(place.X - number.Text.Size.X / 2, -place.Y - number.Text.Size.Y / 2), number.Ink.WithAlpha(tint.A * Math.Min(1, 3 - 3 * share)));
        }
    }
}
