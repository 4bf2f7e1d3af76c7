/*
 * A card for one fighter that the player can send onto the field, with its picture, health and
 * waiting effects. Its owner calls Init or InitEmpty, as often as it likes, and each sets the card
 * up anew. A click runs Choose, which announces the fighter through OnDeploy; the battle and the
 * popup around the card both listen to that.
 */
using Engine;

namespace Brindlecove;

/// <summary>One Zindle that could take the field. Who has fallen stands there in black. 148 x 206.</summary>
public sealed class PZDeployCard : Button
{
    readonly Sprite background = new() { Place = new(0, 24) }, goonSprite = new() { Size = new(125, 125) };
    readonly Bar bar = new() { Place = new(0, -67), Size = new(124, 24), Style = Styles.White(17) };
    readonly PZSkillEffectIndicator[] skillEffects = [Slot(48), Slot(9), Slot(-30)];

    public PZDeployCard() : base("deploycard")
    {
        background.Children.Add(goonSprite);
        foreach (var slot in skillEffects) background.Children.Add(slot);
        Children.Add(background);
        Children.Add(bar);
        // Someone fallen disables the button, but is marked by the dark silhouette and not by a
        // tint of the card.
        DisabledColor = Color.White;
        OnClick = Choose;
    }

    /// <summary>None on an empty place.</summary>
    public PZMonster? monster { get; private set; }

    public void Init(PZMonster zindle)
    {
        monster = zindle;
        var element = HealthPlate.NameOf(zindle.monster.MonsterElement);
        (background.SpriteName, background.Size) = ($"{element}square", new(141, 141));
        // At 0 health the card cannot be chosen, and this also picks the other picture and the
        // silhouette below.
        Usable = zindle.currHP > 0;
        goonSprite.SpriteName = TQUtil.StripExtensions(zindle.monster.ImagePrefix) + (Usable ? "Card" : "Character");
        goonSprite.Silhouette = Usable ? null : Styles.Ink;
        bar.Active = true;
        bar.Fill.SpriteName = HealthPlate.BarOf(zindle.monster.MonsterElement);
        (bar.Value, bar.Text) = ((float)zindle.currHP / zindle.maxHP, $"{zindle.currHP}/{zindle.maxHP}");
        UpdateSkillEffectsIndicator();
    }

    public void InitEmpty()
    {
        monster = null;
        (background.SpriteName, background.Size) = ("teamemptysquare", new(122, 122));
        (goonSprite.SpriteName, bar.Active, Usable) = ("", false, false);
        foreach (var slot in skillEffects) slot.DisableEffect();
    }

    /// <summary>Shows which effects wait for it.</summary>
    void UpdateSkillEffectsIndicator()
    {
        // Cleared first, because the card may still show the effects of whoever it held before.
        foreach (var slot in skillEffects) slot.DisableEffect();
        if (!Usable || PZSkillVisualManager.Instance is not { } effects) return;
        // Counts the slots filled so far. Only effects on the player's side with turns left and
        // this fighter's uuid take one; of four such effects the first three show and the fourth
        // is left out.
        var next = 0;
        foreach (var effect in effects.iconsData)
            if (effect is { iconsOn: TurnIconOwner.PLAYER, turns: > 0 } && effect.uuid == monster!.monsterUUID && next < skillEffects.Length)
                skillEffects[next++].SetEffectSprite(effect.iconName);
    }

    static PZSkillEffectIndicator Slot(float x) => new() { Place = new(x, -47), Scale = 1.45f };

    void Choose()
    {
        if (monster is not { } zindle) return;
        // When the lent fighter is the first donation of the player's own request, that request is
        // invalidated before the choice is announced.
        if (zindle.isDonatedMonster && TQClanManager.instance is { MyTeamDonation: { Donations: [var first, ..] } asked } && first.MonsterForUserUuid == zindle.monsterUUID)
            TQClanManager.instance.InvalidateSolicitation(asked);
        TQActionManager.Puzzle.OnDeploy?.Invoke(zindle);
    }
}
