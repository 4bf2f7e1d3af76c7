/*
 * Puts itself in instance when created, replacing any earlier one; null until then.
 */
using Engine;

namespace Brindlecove;

[Pending("the land behind a battle")]
public sealed class PZScrollingBackground : Component
{
    public static PZScrollingBackground? instance;

    public void SetAlpha(float alpha) { }

    protected override void OnCreate() => instance = this;
}
