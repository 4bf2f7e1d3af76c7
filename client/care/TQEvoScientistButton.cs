/*
 * Shows one square for a list of professor kinds, with the number of free ones on it. Refresh
 * counts them in the roster and greys the square at zero; it has to be called after building, as
 * the constructor sets neither picture nor number. A tap hands the list to onClick.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The professors of one element: who they are, and how many of them have time.</summary>
public sealed class TQEvoScientistButton : Button
{
    readonly Sprite scientistPose = new() { Place = new(0, 1) };
    readonly Label numLabel = new("", Styles.White(18)) { Bottom = -12 };

    /// <param name="scientistIds">From the lowest degree up.</param>
    public TQEvoScientistButton(IReadOnlyList<MonsterProto> scientistIds, Action<IReadOnlyList<MonsterProto>> onClick) : base(GoonCardArt.smallBackgrounds[scientistIds[0].MonsterElement])
    {
        (this.scientistIds, Size) = (scientistIds, new(48, 48));
        OnClick = () => onClick(scientistIds);
        Children.Add(scientistPose);
        Children.Add(numLabel);
    }

    readonly IReadOnlyList<MonsterProto> scientistIds;

    /// <summary>How many of a kind have time.</summary>
    public static int Free(MonsterProto kind) => TQMonsterManager.instance!.userMonsters.Count(zindle => zindle.monster.MonsterId == kind.MonsterId && zindle.isAvailable);

    public void Refresh()
    {
        // Adds up the kinds: with 2, 0 and 1 free the label reads x3.
        var count = scientistIds.Sum(Free);
        numLabel.Text = $"x{count}";
        // The first kind stands for the whole list, so scientistIds must not be empty; the
        // constructor reads it too.
        NormalSprite = count == 0 ? "greysmallsquare" : GoonCardArt.smallBackgrounds[scientistIds[0].MonsterElement];
        scientistPose.Silhouette = count == 0 ? Styles.Ink : null;
        var (bundle, picture) = GoonCardArt.PortraitOf(scientistIds[0]);
        TQSpriteUtil.instance?.SetSprite(bundle, count == 0 ? bundle + "Character" : picture, scientistPose, 1, () => scientistPose.Within(38, 38));
    }
}
