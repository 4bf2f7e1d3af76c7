/*
 * Carries out what special gems do, mostly as hits that each reach a gem at a set moment. Fire,
 * Burn and Wipe queue them through Send; Fly takes those that are due, and Arrive destroys their
 * gems, which may set off more. Explosions queue no hits of their own: their area is destroyed at
 * once or joins the matches. Gems fall only when the queue is empty and flightEnd has passed. A
 * swap comes in through Combine or Ignite, a match through SetOffSpecials.
 */
using System.Numerics;

namespace Brindlecove;

// Rockets, grenades and molotovs, and what they do together.
public sealed partial class Puzzle
{
    /// <summary>
    /// Arrive goes by the kind: the hit of a rocket turns another rocket, and a Wipe destroys a gem
    /// without detonating it.
    /// </summary>
    enum HitKind { Flame, RocketAlongRow, RocketAlongColumn, Wipe }

    readonly record struct Hit(Gem Gem, HitKind Kind);

    /// <summary>What is on its way, by the moment of its arrival; what was sent first arrives first.</summary>
    readonly PriorityQueue<Hit, (double Time, int Order)> hits = new();
    int hitsSent;
    /// <summary>
    /// Lies after the last hit, as a rocket has still to leave the board and a flame to go out;
    /// until then nothing falls.
    /// </summary>
    double flightEnd;

    bool IsFlying => hits.Count > 0 || flightEnd > now;

    void Send(Gem gem, HitKind kind, double time)
    {
        gem.IsTargeted = true;
        // The running number settles equal times, which the queue alone would give back in no set
        // order.
        hits.Enqueue(new(gem, kind), (time, hitsSent++));
    }

    void Fly()
    {
        // The queue is looked at again after each arrival, as that may send hits that are due at
        // once, such as the one on a rocket's own cell.
        while (hits.TryPeek(out var hit, out var at) && at.Time <= now)
        {
            hits.Dequeue();
            Arrive(hit);
        }
        if (!IsFlying) Fall();
        else due = hits.TryPeek(out _, out var next) ? next.Time : flightEnd;
    }

    void Arrive(Hit hit)
    {
        var gem = hit.Gem;
        // Several hits can be on their way to one gem: the first to arrive clears the mark, and a
        // later one finds nothing to do.
        if (!gem.IsTargeted || gem.IsWaiting) return;
        gem.IsTargeted = false;
        watcher.Hit(gem);
        // A rocket that is hit by another one turns, and flies across.
        if (gem.Type == GemType.ROCKET && hit.Kind is HitKind.RocketAlongRow or HitKind.RocketAlongColumn) gem.IsHorizontal = hit.Kind == HitKind.RocketAlongColumn;
        Destroy(gem, detonates: hit.Kind != HitKind.Wipe);
    }

    // One after the other

    /// <summary>What the special gems of the matches do, which may be further matches with special gems in them.</summary>
    void SetOffSpecials()
    {
        // Goes by index, as Explode adds its area to the matches during the loop; the special gems
        // in it then get their turn here.
        for (var i = 0; i < matches.Count; i++)
            for (var j = 0; j < matches[i].gems.Count; j++)
            {
                var gem = matches[i].gems[j];
                if (gem.Type is not (GemType.ROCKET or GemType.GRENADE or GemType.MOLOTOV)) continue;
                if (gem.Type == GemType.GRENADE) Explode(gem, isInMatch: true);
                else Detonate(gem);
                // This comes after the work, which reads the type. As a plain gem it does not fire
                // again when the hit of its own rocket reaches it.
                gem.Type = GemType.NORMAL;
            }
    }

    void Detonate(Gem gem)
    {
        switch (gem.Type)
        {
            case GemType.ROCKET: Fire(gem.X, gem.Y, gem.IsHorizontal, gem.Color); break;
            case GemType.GRENADE: Explode(gem, isInMatch: false); break;
            // The colour must be set before this: by the rocket in TakeColorBehind, or by the
            // grenade in Explode.
            case GemType.MOLOTOV: Burn(gem, gem.Color); break;
        }
    }

    /// <summary>Two rockets set off from a cell, and clear its row or its column as they pass.</summary>
    PZMatch Fire(int x, int y, bool isHorizontal, int color)
    {
        var line = blasts.Add(special: true);
        var (length, middle) = isHorizontal ? (Cells.Width, x) : (Cells.Height, y);
        for (var i = 0; i < length; i++)
        {
            if ((isHorizontal ? Cells[i, y] : Cells[x, i]) is not { CanBlast: true } gem) continue;
            line.gems.Add(gem);
            TakeColorBehind(gem, isHorizontal, Math.Sign(i - middle), color);
            // From column 2, the gem in column 5 is hit after 3 / 17, about 0.18 seconds, and the
            // rocket's own cell at once.
            Send(gem, isHorizontal ? HitKind.RocketAlongRow : HitKind.RocketAlongColumn, now + Math.Abs(i - middle) / PZGemAnimationUtil.RocketSpeed);
        }
        // The longer way and one cell more, so that the rocket is off the board: from column 2 of
        // 7 that is max(2, 4) + 1 = 5 cells, about 0.29 seconds.
        flightEnd = Math.Max(flightEnd, now + (Math.Max(middle, length - 1 - middle) + 1) / PZGemAnimationUtil.RocketSpeed);
        watcher.RocketFired(x, y, isHorizontal, color);
        return line;
    }

    // A molotov burns the colour of what lies behind it, seen from the rocket.
    void TakeColorBehind(Gem gem, bool isHorizontal, int way, int color)
    {
        if (gem.Type != GemType.MOLOTOV || way == 0) return;
        // Read when the rocket sets off, not when it arrives: flying right from column 2, it gives
        // a molotov in column 5 the colour of column 6, or its own if there is none.
        gem.Color = Cells.At(gem.X + (isHorizontal ? way : 0), gem.Y + (isHorizontal ? 0 : way)) is { HasColor: true } behind ? behind.Color : color;
    }

    void Explode(Gem grenade, bool isInMatch)
    {
        watcher.Exploded(grenade.X, grenade.Y, 3);
        flightEnd = Math.Max(flightEnd, now + PZGemAnimationUtil.BlastTime);
        var area = (isInMatch ? matches : blasts).Add(special: true);
        AddAround(grenade, area);
        foreach (var gem in area.gems)
            if (gem.Type == GemType.MOLOTOV) gem.Color = grenade.Color;
        // The area is now one of the matches, and SetOffSpecials comes to it later in its loop.
        if (isInMatch) return;
        // What breaks there may set off more of them.
        for (var i = 0; i < area.gems.Count; i++) Destroy(area.gems[i]);
    }

    void AddAround(Gem grenade, PZMatch area)
    {
        for (var x = grenade.X - 1; x <= grenade.X + 1; x++)
            for (var y = grenade.Y - 1; y <= grenade.Y + 1; y++)
                if (Cells.At(x, y) is { CanBlast: true } gem && gem != grenade && !matches.Holds(gem)) area.gems.Add(gem);
        // The one that the player has just moved is spared.
        var spared = area.gems.FindIndex(static gem => gem is { IsMarked: true, Type: GemType.ROCKET or GemType.GRENADE });
        // At most one gem is spared, the first that is found.
        if (spared >= 0) area.gems.RemoveAt(spared);
    }

    /// <summary>A flame for every gem of a colour, one after the other.</summary>
    PZMatch Burn(Gem molotov, int color)
    {
        var group = blasts.Add(special: true);
        for (var x = 0; x < Cells.Width; x++)
            for (var y = 0; y < Cells.Height; y++)
            {
                // Compares Color and not HasColor, so a gem of that colour under a cloud gets its
                // flame too.
                if (Cells[x, y] is not { IsHole: false } gem || gem == molotov || gem.Color != color) continue;
                // The count is taken before the gem is added, so the first flame leaves at once
                // and the third after 0.2 seconds.
                Throw(molotov, gem, HitKind.Flame, group.gems.Count * PZGemAnimationUtil.DelayPerPart);
                group.gems.Add(gem);
            }
        return group;
    }

    void Throw(Gem molotov, Gem target, HitKind kind, float delay)
    {
        // A target 3 cells across and 4 up is 5 cells away, which takes 5 / 15, about 0.33
        // seconds.
        var time = Vector2.Distance(new(target.X, target.Y), new(molotov.X, molotov.Y)) / PZGemAnimationUtil.MolotovSpeed;
        Send(target, kind, now + delay + time);
        flightEnd = Math.Max(flightEnd, now + delay + time + PZGemAnimationUtil.FlameTime);
        watcher.FlameFired(molotov, target, delay, time);
    }

    // Two at once

    /// <summary>Two special gems that do something together where they are.</summary>
    bool Combine(Gem moved, Gem other)
    {
        var (first, second) = (moved.Type, other.Type);
        // Nothing has been changed yet when this returns false.
        if (first is not (GemType.ROCKET or GemType.GRENADE) || second is not (GemType.ROCKET or GemType.GRENADE)) return false;
        watcher.Combining(moved, other);
        if (first == GemType.ROCKET && second == GemType.ROCKET) FireCross(moved, other);
        else if (first == GemType.GRENADE && second == GemType.GRENADE) ExplodeTwice(moved, other);
        else FireThree(first == GemType.ROCKET ? moved : other);
        LetBreak();
        return true;
    }

    void FireCross(Gem moved, Gem other)
    {
        // Must come first: each flight also hits the cell it starts from, where a gem that is
        // still a rocket would fire again.
        moved.Type = other.Type = GemType.NORMAL;
        CountCombo(Fire(moved.X, moved.Y, isHorizontal: true, moved.Color));
        CountCombo(Fire(other.X, other.Y, isHorizontal: false, other.Color));
    }

    void FireThree(Gem rocket)
    {
        rocket.Type = GemType.NORMAL;
        for (var i = 1; i >= -1; i--)
        {
            var (x, y) = rocket.IsHorizontal ? (rocket.X, rocket.Y + i) : (rocket.X + i, rocket.Y);
            // No rocket starts outside the board or in a hole, so in the lowest row a horizontal
            // one makes two flights at most.
            if (Cells.At(x, y) is not { CanBlast: true } gem) continue;
            // It has become a rocket itself.
            if (!gem.IsFixed) gem.Type = GemType.NORMAL;
            CountCombo(Fire(x, y, rocket.IsHorizontal, rocket.Color));
        }
    }

    /// <summary>Five rows of five cells without the corners.</summary>
    void ExplodeTwice(Gem moved, Gem other)
    {
        // Both lie inside the area, and would explode once more when it is destroyed.
        moved.Type = other.Type = GemType.NORMAL;
        watcher.Exploded(other.X, other.Y, 5);
        flightEnd = now + PZGemAnimationUtil.BlastTime;
        var area = blasts.Add(special: true);
        // Only the corners come to a sum of 4, so 25 - 4 = 21 cells remain at most.
        for (var x = -2; x <= 2; x++)
            for (var y = -2; y <= 2; y++)
                if (Math.Abs(x) + Math.Abs(y) < 4 && Cells.At(other.X + x, other.Y + y) is { CanBlast: true } gem) area.gems.Add(gem);
        CountCombo(area);
        for (var i = 0; i < area.gems.Count; i++) Destroy(area.gems[i]);
    }

    /// <summary>A molotov that has been swapped with another gem.</summary>
    bool Ignite(Gem moved, Gem other)
    {
        var (molotov, with) = moved.Type == GemType.MOLOTOV ? (moved, other) : (other, moved);
        // The other gem's colour is what burns, so it needs one, unless it is a molotov too.
        if (molotov.Type != GemType.MOLOTOV || with.IsDropable || with.Type != GemType.MOLOTOV && !with.HasColor) return false;
        watcher.Combining(molotov, with);
        if (with.Type == GemType.MOLOTOV)
        {
            Wipe(moved, other);
            return true;
        }
        var group = Burn(molotov, with.Color);
        CountCombo(group);
        var type = with.Type;
        // The flames are already on their way, but a hit holds the gem and not its type, so each
        // gem goes off as what it has become when its flame arrives.
        if (type is GemType.ROCKET or GemType.GRENADE)
            foreach (var gem in group.gems)
                if (!gem.IsFixed) Convert(gem, type);
        watcher.Broken(molotov);
        HurtClouds(molotov);
        // Burn leaves the molotov itself out, so no flame will come for it; it goes here, and does
        // not burn a second time.
        TakeOff(molotov, detonates: false);
        return true;
    }

    void Convert(Gem gem, GemType type)
    {
        (gem.Type, gem.IsHorizontal) = (type, dice.Next(2) == 0);
        watcher.Made(gem);
    }

    /// <summary>Two molotovs: gem by gem the whole board goes, and they go last.</summary>
    void Wipe(Gem moved, Gem other)
    {
        var all = blasts.Add(special: true);
        for (var x = 0; x < Cells.Width; x++)
            for (var y = 0; y < Cells.Height; y++)
                if (Cells[x, y] is { CanBlast: true } gem && gem != moved && gem != other) all.gems.Add(gem);
        all.gems.AddRange([moved, other]);
        // The two take turns in throwing, and their own flames leave last, so no TakeOff is needed
        // for them. With 30 gems the last flame leaves after 29 * 0.05 = 1.45 seconds.
        for (var i = 0; i < all.gems.Count; i++) Throw(i % 2 == 0 ? moved : other, all.gems[i], HitKind.Wipe, i * PZGemAnimationUtil.WipeTime);
        CountCombo(all);
    }
}
