/*
 * Lays out one wide row for a job candidate, with the portrait at the left, name and level on top
 * and two bars below. The constructor builds the fixed parts once. Compare then fits them to the
 * cell's width and lets Fill show how much of the job's demand is met.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A row for those who could go on a job: what they would bring of all that it asks for.</summary>
public sealed class JobGoonFace : GoonFace
{
    public const float High = 94;

    const float Edge = 10, TextLeft = 88, Roomy = 270;

    readonly Label name = new("", Styles.Dark(19)) { Left = TextLeft, Top = 7, Align = TextAlign.Left, Pivot = Pivots.TopLeft };
    readonly Label level = new("", Styles.Small.In(Styles.Blue)) { Right = Edge, Top = 10, Pivot = Pivots.TopRight }, tag = new("", Styles.White(15)) { Bottom = -3 };
    readonly Bar health = new() { Top = 35, Height = 22, Style = Styles.White(15) }, attack = new("bar-fill-red") { Top = 61, Height = 22, Style = Styles.White(15) };

    public JobGoonFace() : base(GoonCardArt.smallBackgrounds, "greysmallsquare", 74, 58)
    {
        (Background.Left, Background.Top) = (8, 9);
        foreach (var bar in (Bar[])[health, attack]) (bar.Left, bar.Right) = (TextLeft - 2, Edge);
        Background.Children.Add(tag);
        Children.Add(new Sprite("listrow") { Inset = 0 });
        foreach (var part in (Widget[])[Background, name, level, health, attack]) Children.Add(part);
    }

    public override Label BottomText { get; } = new(" ", Styles.Small);

    /// <param name="width">That of its cell.</param>
    public void Compare(PZMonster zindle, MiniJobProto job, float width)
    {
        Size = new(width, High);
        // Where the name needs the whole line, the level lies on the portrait.
        tag.Text = level.Text = $"LVL. {zindle.level}";
        (level.Active, tag.Active) = (width >= Roomy, width < Roomy);
        name.Text = zindle.monster.DisplayName;
        // At a width of 300 the name gets 300 - 88 - 10 = 202, less the level's width and 6; at
        // 260 it gets the full 162. The level's text is set before its width is read.
        name.Width = width - TextLeft - Edge - (level.Active ? level.Width + 6 : 0);
        Fill(health, $"HP: {zindle.currHP}", zindle.currHP, job.HpRequired);
        Fill(attack, $"ATTACK: {(int)zindle.totalDamage}", zindle.totalDamage, job.AtkRequired);
    }

    /// <summary>
    /// 50 of 100 needed fills half the bar, and 150 is capped at 1. A demand of 0 counts as met and
    /// is never divided by.
    /// </summary>
    static void Fill(Bar bar, string text, float has, int needed) => (bar.Text, bar.Value) = (text, needed == 0 ? 1 : Math.Min(1, has / needed));
}
