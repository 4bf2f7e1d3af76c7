/*
 * Lists the research that applies to a monster's element and evolution level. Entries the player
 * has a record of come first, then the candidates left over, and a note takes the list's place if
 * there are none. Entries are only ever appended, so the widget counts on being filled once.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The research that helps a Zindle of the player's: first what there is, then what there could be.</summary>
public sealed class GoonResearch : Widget
{
    readonly ScrollList researchEntryList = new() { Left = 22, Right = 12, Top = 22, Bottom = 22, Gap = 6 };
    readonly Label applicableOrNot = new("No research helps here yet.", Styles.Heading.In(Styles.Grey));

    public GoonResearch()
    {
        Inset = 0;
        Children.Add(researchEntryList);
        Children.Add(applicableOrNot);
    }

    public void UpdateForApplicableResearch(PZMonster monster)
    {
        var (element, tier) = (monster.monster.MonsterElement, monster.monster.EvolutionLevel);
        // Others have research of their own, which is not known here.
        if (monster.userMonster is not null && TQResearchManager.Instance is { } manager)
        {
            var candidates = manager.AllResearchProtosForElement(element, tier);
            foreach (var record in manager.AllUserResearchesForElement(element, tier))
            {
                var research = TQWhiteboard.GetResearchById(record.ResearchId)!;
                // RemoveAll strikes every candidate of that name and tells whether there was one.
                // With candidates A, A and B and a record for A, both A go, the recorded A is
                // listed, and B follows below. A second record named A finds nothing left and is
                // passed over.
                if (candidates.RemoveAll(other => other.Name == research.Name) > 0) researchEntryList.Children.Add(new ApplicableResearchEntry(research));
            }
            foreach (var research in candidates) researchEntryList.Children.Add(new ApplicableResearchEntry(research));
        }
        applicableOrNot.Active = researchEntryList.Children.Count == 0;
        researchEntryList.Active = !applicableOrNot.Active;
    }
}
