using Engine;

namespace Brindlecove;

public sealed partial class TQSpriteUtil
{
    /// <summary>Gives an animator the moves of a picture; the suffix tells which of them.</summary>
    public Routine SetAnimatorWithCallback(string baseName, Animator animator, string suffix, Action? callback = null) =>
        Run(SetAnimator(baseName, animator, suffix, callback));

    public IEnumerator<Wait> SetAnimator(string baseName, Animator animator, string suffix, Action? callback = null)
    {
        // Putting a Zindle together takes longer than a frame.
        var loading = Background.Run(() => GetController(baseName + suffix));
        yield return Wait.Until(() => loading.IsCompleted);
        animator.Controller = loading.IsCompletedSuccessfully ? loading.Result : null;
        callback?.Invoke();
    }

    public Routine SetDailyEventAnimator(string animation, Animator animator) => SetAnimatorWithCallback(animation, animator, "");

    /// <summary>The moves of a unit; it starts them anew when they are there.</summary>
    public IEnumerator<Wait> SetUnitAnimator(TQUnit unit)
    {
        yield return Wait.For(SetAnimator(unit.spriteBaseName, unit.sprite.Animator, "Controller"));
        unit.ResetAnimation();
    }

    public static AnimatorController? GetAnimator(string imageName) => GetController(TQUtil.StripExtensions(imageName) + "Controller");

    public static AnimatorController? GetUnitAnimator(string imageName) => GetController($"{imageName}Controller");

    static AnimatorController? GetController(string name) => AnimatorController.Named(name);
}
