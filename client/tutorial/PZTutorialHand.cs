using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Shows over the board which gem is pulled where, again and again, until a match is made.</summary>
public sealed class PZTutorialHand : Sprite
{
    const float Wide = 76;

    readonly TweenPosition tweenPos = new() { Duration = 1.1f, Curve = Ease.InOutSine, Repeat = Repeat.Loop };
    readonly TweenAlpha tweenAlph = new() { From = 0, To = 1, Duration = 0.25f };

    public PZTutorialHand() : base("pointinghand")
    {
        (Name, Width, Touchable, Depth, Active) = ("TutorialHand", Wide, false, 100, false);
        Components.Add(tweenPos);
        Components.Add(tweenAlph);
    }

    /// <param name="startPos">Cells, with nothing in the third place.</param>
    public void Init(Vector3 startPos, Vector3 endPos)
    {
        Active = true;
        (tweenPos.From, tweenPos.To) = (PlaceOf(startPos), PlaceOf(endPos));
        foreach (var tween in (Tween[])[tweenPos, tweenAlph])
        {
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }

    public void OnGemSwapSuccess() => Active = false;

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Puzzle.OnGemMatch, OnGemSwapSuccess);
    }

    static Vector3 PlaceOf(Vector3 cell) => cell * PZPuzzleManager.SPACE_SIZE;
}
