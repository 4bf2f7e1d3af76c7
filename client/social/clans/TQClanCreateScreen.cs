/*
 * Makes the created screen reachable through a static; ChangeClanType does nothing and returns
 * false.
 */
using Engine;

namespace Brindlecove;

[Pending("founding and changing a squad")]
public sealed class TQClanCreateScreen : Component
{
    public static TQClanCreateScreen? instance;

    public bool ChangeClanType() => false;

    protected override void OnCreate() => instance = this;
}
