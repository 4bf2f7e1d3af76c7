/*
 * Makes the label component reachable through Instance once OnCreate has run; UpdateLabel has an
 * empty body.
 */
using Engine;

namespace Brindlecove;

/// <summary>Shows how many builders are free.</summary>
[Pending("the label")]
public sealed class TQBuildersAvailableLabel : Component
{
    public static TQBuildersAvailableLabel? Instance { get; private set; }

    public void UpdateLabel() { }

    protected override void OnCreate() => Instance = this;
}
