/*
 * Each frame Update moves a phase on by Time.RealDelta and Show turns it into tilt, squash and
 * brightness, until disabling restores the neutral pose.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Something is becoming something else: its picture wobbles, and light shines through it.</summary>
public sealed class Brewing : Component, IUpdate
{
    const float Beat = 2.6f, Turn = 3.5f, Growth = 0.035f, Light = 0.45f;

    float time;

    protected override void OnDisable() => Show(0, 0, 0);

    void IUpdate.Update()
    {
        time += Time.RealDelta * Beat;
        // Light stays within 0 and 1, so shine runs from 1 to 1.45.
        Show(MathF.Sin(time * 2), MathF.Sin(time), (1 - MathF.Cos(time)) / 2);
    }

    void Show(float turn, float growth, float light)
    {
        Node.Angles = new(0, 0, turn * Turn);
        Node.Scale = new(1 + growth * Growth, 1 - growth * Growth, 1);
        var shine = 1 + light * Light;
        if (Node.Get<Widget>() is { } picture) picture.Color = new(shine, shine, shine, picture.Alpha);
    }
}
