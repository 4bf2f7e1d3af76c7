using Engine;

namespace Brindlecove;

/// <summary>Shows a word of <see cref="TQLocalization"/> on its label.</summary>
public sealed class TQLocalizedLabel : Component
{
    public Sheet1.RowId stringId;

    public void Refresh() => Node.Get<Label>()?.Text = TQLocalization.GetString(stringId);

    protected override void OnEnable() => Refresh();
}
