/*
 * Shows the running evolution as a button with portrait, name and countdown. Init has to be called
 * once the manager knows who is evolving, and fills in everything but the time; the frame update
 * then reads the time left from the manager and writes it.
 */
using Engine;

namespace Brindlecove;

/// <summary>Who is evolving, and for how long. A tap shows all of it.</summary>
public sealed class TQEvolutionMonster : Button, IUpdate
{
    readonly Sprite monsterBG = new() { Left = 22, Size = new(112, 112) }, monsterSprite = new() { Place = new(0, 1), Components = { new Brewing() } };
    readonly Label evolutionMonsterName = new("", Styles.Name) { Left = 148, Top = 52, Width = 170, Wraps = true }, timeLeft = new("", Styles.Body) { Left = 148, Bottom = 38, Width = 170 };
    long shownSeconds;

    public TQEvolutionMonster() : base("nothing")
    {
        Name = "Running evolution";
        monsterBG.Children.Add(monsterSprite);
        foreach (var part in (Widget[])[monsterBG, evolutionMonsterName, timeLeft]) Children.Add(part);
    }

    static TQEvolutionManager Manager => TQEvolutionManager.instance!;

    public void Init()
    {
        if (Manager.evolvingMonster is not { } zindle) return;
        // The countdown below is never negative, so -1 makes the next Update write the label
        // whatever the time is.
        shownSeconds = -1;
        evolutionMonsterName.Text = $"Evolving : {zindle.monster.DisplayName}";
        monsterBG.SpriteName = GoonCardArt.backgroundsForElements[zindle.monster.MonsterElement];
        var (bundle, picture) = GoonCardArt.PortraitOf(zindle.monster);
        TQSpriteUtil.instance?.SetSprite(bundle, picture, monsterSprite, 1, () => TQSpriteUtil.FitIn(monsterSprite, monsterBG, 20));
    }

    void IUpdate.Update()
    {
        // Whole seconds, rounded down: 61,900 ms gives 61, and the label is rewritten only when
        // that number changes.
        var seconds = Math.Max(0, Manager.timeLeftMillis) / 1000;
        if (seconds == shownSeconds) return;
        shownSeconds = seconds;
        timeLeft.Text = $"Time Left : {TQUtil.TimeStringShort(seconds * 1000)}";
    }
}
