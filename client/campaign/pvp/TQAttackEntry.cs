/*
 * Shows the attacker's team, the changes in the defender's cash, oil and place, and either a
 * revenge button or a note that there is no revenge. Init sets all of these from the battle
 * record, so an entry can be filled again for another battle.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What an attack was: with whom the attacker came, what he took, and the way to revenge.</summary>
public sealed class TQAttackEntry : Widget
{
    const int TeamSize = 3;

    readonly TQMobsterIcon[] team = [.. Enumerable.Range(0, TeamSize).Select(_ => new TQMobsterIcon { Size = new(52, 52) })];
    readonly IconText cash = Loss("icon-cash"), oil = Loss("oilicon"), places = Loss("");
    readonly MenuButton revengeButton = new("orange", "Revenge", "revengeicon") { Right = 0, Size = new(164, 64), Style = Styles.White(22) };
    readonly Label revengeLabel = new("No revenge\nAvailable", Styles.Small.In(Styles.Grey)) { Right = 26, Align = TextAlign.Center };

    public TQAttackEntry()
    {
        Size = new(460, 106);
        Children.Add(new Stack { Left = 0, Gap = 4, Pivot = Pivots.Left, Children = { team } });
        Children.Add(new Stack(Arrangement.Vertical) { Left = 180, Gap = 2, Pivot = Pivots.Left, MaxWidth = 110, Children = { cash, oil, places } });
        Children.Add(revengeButton);
        Children.Add(revengeLabel);
    }

    public void Init(PvpHistoryProto attack)
    {
        for (var i = 0; i < TeamSize; i++)
        {
            // With two monsters the third icon is switched off, and the list is not read past its
            // end.
            team[i].Active = i < attack.AttackersMonsters.Count;
            if (team[i].Active) team[i].Init(attack.AttackersMonsters[i]);
        }
        // The league the defender was in before the attack; without a record the id 0 is looked
        // up.
        places.Icon.SpriteName = $"{PvPUtil.LeagueOf(attack.DefenderBefore?.LeagueId ?? 0).ImgPrefix}icon";
        // The colour follows the outcome and not the sign of each number, so a change of 0 is red
        // too when the attacker won.
        var color = attack.AttackerWon ? Styles.Red : Styles.Green;
        Show(cash, attack.DefenderCashChange, color);
        Show(oil, attack.DefenderOilChange, color);
        Show(places, PvPUtil.PlacesGained(attack.DefenderBefore, attack.DefenderAfter), color);
        (revengeButton.Active, revengeLabel.Active) = (!attack.ExactedRevenge, attack.ExactedRevenge);
        // Bound anew on each Init, so the button acts on the battle now shown.
        revengeButton.OnClick = attack.RevengeClicked;
    }

    static IconText Loss(string icon) => new(icon, "", Styles.Dark(20), 28);

    static void Show(IconText fact, int change, Color color)
    {
        fact.Text = PvPUtil.Signed(change);
        fact.Label.Color = color;
    }
}
