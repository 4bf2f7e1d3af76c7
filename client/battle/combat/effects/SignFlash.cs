using Engine;

namespace Brindlecove;

/// <summary>A sign that pops up, stays for a moment and fades.</summary>
static class SignFlash
{
    public static IEnumerator<Wait> Flash(this Widget sign, float stays, float size = 1)
    {
        sign.Scale = size * 0.2f;
        sign.Alpha = 1;
        yield return sign.Node.ScaleTo(size, 0.25f).With(Ease.OutBack);
        yield return Wait.Seconds(stays);
        yield return sign.Node.FadeTo(0, 0.2f);
    }
}
