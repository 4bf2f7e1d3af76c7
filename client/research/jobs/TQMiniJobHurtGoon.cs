/*
 * Lays out a card for one returned Zindle: its picture on the background of its element, its short
 * name, and the health lost, which the caller passes in and which is not subtracted here.
 */
using Engine;

namespace Brindlecove;

/// <summary>One who has come back from a job, and what it has cost them.</summary>
public sealed class TQMiniJobHurtGoon : Widget
{
    public TQMiniJobHurtGoon(PZMonster zindle, int damage)
    {
        Size = new(136, 190);
        // Drops folder and extension: "goons/Ape.png" gives "ApeCard".
        var picture = new Sprite($"{Path.GetFileNameWithoutExtension(zindle.monster.ImagePrefix)}Card").Within(92, 92);
        picture.Place = new(0, 1);
        Children.Add(new Sprite(GoonCardArt.backgroundsForElements[zindle.monster.MonsterElement]) { Top = 0, Size = new(112, 112), Children = { picture } });
        Children.Add(new Label(zindle.monster.ShorterName, Styles.Dark(20)) { Top = 116, Width = 130 });
        Children.Add(new Label($"-{damage} HP", Styles.Dark(24).In(Styles.Red)) { Top = 144 });
    }
}
