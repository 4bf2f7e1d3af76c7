using Engine;

namespace Brindlecove;

/// <summary>The player's new level on its star, which drops in from above and leaves again by itself.</summary>
public sealed class TQLevelUpPopup : Component
{
    const float Stay = 2.2f;

    readonly Label level = new("", Styles.White(48)) { Place = new(0, -4), Width = 70 };
    readonly TweenPosition tween = new() { From = new(0, 320, 0), To = default, Duration = 0.45f, Curve = Ease.OutBack };

    readonly Node drop;

    TQLevelUpPopup() => drop = new("Drop")
    {
        Active = false, Components = { tween },
        Children = { new Sprite("icon-star") { Size = new(150, 150), Place = new(0, 30), Children = { level } }, new Ribbon("Level Up!") { Place = new(0, -62) } },
    };

    public static Widget Make()
    {
        var popup = new TQLevelUpPopup();
        return new() { Name = "LevelUp", Top = 84, Size = new(340, 190), Components = { popup }, Children = { popup.drop } };
    }

    public void ActivateLevelUpScreen(int newLevel)
    {
        drop.Active = true;
        level.Text = $"{newLevel}";
        tween.ResetToBeginning();
        tween.PlayForward();
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingComplete);
        StopRoutines();
        After(Stay, TurnOff);
    }

    public void TurnOff() => drop.Active = false;

    protected override void Listen() => Hear(ref TQActionManager.UI.OnLevelUp, Show);

    void Show() => ActivateLevelUpScreen(TQResourceManager.instance!.level);
}
