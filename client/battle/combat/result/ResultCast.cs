using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Stands on both sides of a result: the winners with their loot, or who has fallen and who did it. Beside it, or below where the window is high.</summary>
public sealed class ResultCast : Widget
{
    const float Beside = 420, Ground = -286, Comes = 0.45f, TallFrom = 900, Below = 0.7f;

    /// <summary>How far the box of prizes reaches from the middle, what one of them wants beside it, and what lies between his middle and the edge.</summary>
    const float Box = 264, Room = 248, ToEdge = 140;

    /// <summary>The largest are drawn no larger than this.</summary>
    const float MostWide = 290, MostHigh = 350;

    readonly Figure left = new(), right = new();
    readonly Sprite stars = new("stunstars1") { Width = 190, Angle = -6 }, chest = new("crateopen");
    readonly Sprite cloud = new("raincloud");
    readonly Particles drizzle = new(32) { Source = Effects.Drizzle };

    /// <summary>How far they stand from the middle.</summary>
    float aside;
    bool isVictory;

    public ResultCast()
    {
        Children.Add(new Node("Left") { Components = { left } });
        Children.Add(new Node("Right") { Components = { right } });
        Children.Add(stars);
        cloud.Components.Add(new TweenRotation { From = new(0, 0, -3), To = new(0, 0, 3), Duration = 1.6f, Curve = Ease.InOutSine, Repeat = Repeat.PingPong, Enabled = true });
        Children.Add(new Node("Drizzle") { Components = { drizzle } });
        Children.Add(cloud);
        Children.Add(chest);
    }

    /// <param name="comes">They come in from the sides; otherwise they stand there.</param>
    public void Show(bool didWin, bool comes = true)
    {
        isVictory = didWin;
        // In a high window they stand below the prizes.
        var isTall = Screen.UnitsHigh >= TallFrom;
        var size = isTall ? Below : Math.Min(1, (Screen.UnitsWide / 2 - Box) / Room);
        Scale = size;
        Place = new(0, (isTall ? 30 - Screen.UnitsHigh / 2 : Ground) - Ground * size);
        aside = (isTall ? Screen.UnitsWide / 2 - ToEdge : Math.Min(Beside, Screen.UnitsWide / 2 - ToEdge * size)) / size;
        var battle = PZCombatManager.instance!;
        var hero = battle.activePlayer.monster;
        var friend = battle.playerGoonies.Find(zindle => zindle != hero && zindle.currHP > 0);
        Put(left, hero, -1, isBeaten: !didWin, comes);
        Put(right, didWin ? friend : battle.activeEnemy.monster, 1, isBeaten: false, comes);
        stars.Active = !didWin && hero is not null;
        cloud.Active = drizzle.Node.Active = stars.Active;
        if (left.Animator.Controller is CreatureController creature) stars.Place = new(-Clear(left), Ground + creature.Height * Fit(creature) * 0.92f);
        cloud.Place = stars.Place + new Vector2(0, 110);
        drizzle.Node.Place = stars.Place + new Vector2(0, 72);
        foreach (var sign in comes ? (Widget[])[stars, cloud] : [])
        {
            sign.Alpha = 0;
            sign.Node.FadeTo(1, 0.2f).With(Ease.InOutQuad, Comes);
        }
        chest.Scale = isTall ? 1 : 0.72f;
        chest.Place = isTall ? new(0, Ground + 46) : new((Box - 52) / size, Ground + 16);
        chest.Active = didWin && battle.View.Prizes.Count > 0;
    }

    protected override void Listen() => Hear(ref Screen.Resized, StandAgain);

    void StandAgain() => Show(isVictory, comes: false);

    // Beside the box nobody is wider than the room that is left there.
    float Fit(CreatureController creature)
    {
        var room = Screen.UnitsWide / 2 - Box;
        return Math.Min(1.45f, Math.Min(Math.Min(MostWide, Screen.UnitsHigh < TallFrom ? (room - 14) / Scale : 2 * room - 16) / creature.Width, MostHigh / creature.Height));
    }

    /// <summary>So far from the middle that the box covers no face, and the window cuts off no tail.</summary>
    float Clear(Figure figure)
    {
        if (figure.Animator.Controller is not CreatureController who || Screen.UnitsHigh >= TallFrom) return aside;
        var size = Fit(who);
        return Math.Max((Box + 6) / Scale + who.Front * size, Math.Min(aside, (Screen.UnitsWide / 2 - 6) / Scale - (who.Width - who.Front) * size));
    }

    void Put(Figure figure, PZMonster? zindle, int side, bool isBeaten, bool comes)
    {
        if (comes) figure.Animator.Controller = zindle is null ? null : AnimatorController.Named(TQUtil.StripExtensions(zindle.monster.ImagePrefix));
        var fit = figure.Animator.Controller is CreatureController creature ? Fit(creature) : 1;
        // Pictures look to the left.
        figure.Node.Scale = new(side < 0 ? -fit : fit, fit, 1);
        var place = new Vector2(side * Clear(figure), Ground);
        if (!comes)
        {
            figure.Node.StopTweens();
            figure.Node.Place = place;
            return;
        }
        figure.Node.Place = place + new Vector2(side * 320, 0);
        figure.Node.MoveTo(place, Comes).With(Ease.OutBack, 0.2f);
        // Who was beaten winces, and gets no breath.
        figure.Animator["Joy"] = !isBeaten;
        figure.Animator["Flinch"] = figure.Animator["Tired"] = isBeaten;
    }
}
