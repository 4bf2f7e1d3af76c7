using Engine;

namespace Brindlecove;

/// <summary>Adds one dot after the other, so that even a long wait moves.</summary>
public sealed class TQLoadingLabelUpdate : Component
{
    static readonly string[] Loading = ["", ".", "..", "..."];

    public float UpdateLabelAfterSeconds = 0.4f;

    protected override void OnEnable() => Run(UpdateLoadingLabel());

    protected override void OnDisable() => StopRoutines();

    IEnumerator<Wait> UpdateLoadingLabel()
    {
        var label = Node.Get<Label>()!;
        for (var count = 0; ; count++)
        {
            label.Text = Loading[count % Loading.Length];
            yield return Wait.Seconds(UpdateLabelAfterSeconds);
        }
    }
}
