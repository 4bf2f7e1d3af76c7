using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>One card of the strip: whose turn it is, and which effects still last then. 54 x 54.</summary>
public sealed class PZTurnIcon : Widget
{
    const float Flips = 0.1f, LeavesIn = 0.25f;

    readonly Sprite background = new() { Size = new(54, 54) }, thumb = new() { Size = new(45, 45), Place = new(0, 0.5f) };
    readonly Sprite enemySprite = new("enemymark") { Place = new(15, 15), Size = new(24, 24), Active = false };
    readonly PZSkillEffectIndicator[] skillEffectIndicators = [Slot(new(17, -17)), Slot(new(-4, -17)), Slot(new(17, 3))];

    public TurnIconOwner owner { get; private set; }
    public PZMonster? monster { get; private set; }

    public PZTurnIcon()
    {
        Size = new(54, 54);
        foreach (var part in (Widget[])[background, thumb, enemySprite, .. skillEffectIndicators]) Children.Add(part);
        Listener.Of(Node).Click += ShowMonsterInfo;
    }

    /// <summary>Shows the one of the two who fights now.</summary>
    public void Init(bool enemy)
    {
        var battle = PZCombatManager.instance!;
        var (mine, theirs) = (battle.activePlayer.monster!, battle.activeEnemy.monster!);
        monster = enemy ? theirs : mine;
        owner = enemy ? TurnIconOwner.ENEMY : TurnIconOwner.PLAYER;
        background.SpriteName = $"{HealthPlate.NameOf(monster.monster.MonsterElement)}smallsquare";
        thumb.SpriteName = $"{TQUtil.StripExtensions(monster.monster.ImagePrefix)}Card";
        // Two of one element are easily taken for each other.
        enemySprite.Active = enemy && theirs.monster.MonsterElement == mine.monster.MonsterElement;
    }

    /// <summary>Turns over to what it shows now.</summary>
    public IEnumerator<Wait> Flip(bool enemy)
    {
        yield return Node.ScaleTo(new Vector3(0, 1, 1), Flips).With(Ease.InQuad);
        DisableSkillEffectIcon();
        Init(enemy);
        yield return Node.ScaleTo(Vector3.One, Flips).With(Ease.OutQuad);
    }

    /// <summary>Its turn is over.</summary>
    public void Leave()
    {
        Node.MoveTo(Place + new Vector2(-40, 60), LeavesIn).With(Ease.InQuad);
        Node.FadeTo(0, LeavesIn).Then(this.Pool);
    }

    // The effects

    /// <summary>The icons of those that last until then.</summary>
    public readonly List<string> Effects = [];

    /// <summary>One for which there is no room is not shown. Those that were there stay as they are.</summary>
    public void ShowEffects()
    {
        for (var i = 0; i < skillEffectIndicators.Length; i++)
            if (i < Effects.Count) skillEffectIndicators[i].SetEffectSprite(Effects[i]);
            else skillEffectIndicators[i].DisableEffect();
    }

    public void DisableSkillEffectIcon()
    {
        Effects.Clear();
        ShowEffects();
    }

    void ShowMonsterInfo()
    {
        if (monster is null || TQTutorialManager.IsOn) return;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.generalClick);
        TQGoonInfoPopup.Open(monster);
    }

    static PZSkillEffectIndicator Slot(Vector2 place) => new() { Place = place };
}
