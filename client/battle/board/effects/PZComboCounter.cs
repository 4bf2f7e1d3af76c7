/*
 * Shows the combo count as words over the board and, from five on, a row of flames along its upper
 * edge. OnComboChange only notes the count and starts the jump of the number; Update then fades,
 * places and flickers from what was noted. The flames hang under a widget that is not a child of
 * this one, so they are seen only when Fire is put into the tree elsewhere.
 */
using Engine;

namespace Brindlecove;

/// <summary>Counts the matches of a move over the board; from five on its upper edge burns.</summary>
sealed class PZComboCounter : Widget, IUpdate
{
    const int COMBO_FIRE = 5, Flames = 9;
    const float Cell = PZPuzzleManager.SPACE_SIZE, FlameTime = 1 / 9f, OverButtons = 88;

    static readonly string[] frames = ["comboflame1", "comboflame2", "comboflame3"];
    /// <summary>
    /// Made once, so that a new count makes no new string; counts over 99 show x99.
    /// </summary>
    static readonly string[] numbers = [.. Enumerable.Range(0, 100).Select(number => $"x{number}")];

    readonly PZPuzzleManager board;
    readonly Widget words = new() { Alpha = 0, Touchable = false };
    readonly Label combo = new("COMBO", Styles.White(44).In(Color.Hex(0xffd440))) { Pivot = new(1, 0.5f), Place = new(-6, 0), Touchable = false };
    readonly Label comboLabel = new("", Styles.White(54).In(Color.Hex(0xf2492e))) { Pivot = new(0, 0.5f), Place = new(4, 0), Touchable = false };
    readonly Widget fire = new() { Alpha = 0, Touchable = false };
    readonly Sprite[] flames = [.. Enumerable.Range(0, Flames).Select(_ => new Sprite(frames[0]) { Pivot = new(0.5f, 0), Touchable = false })];
    int lastCombo;
    float jump, time;

    public PZComboCounter(PZPuzzleManager board)
    {
        this.board = board;
        words.Children.Add(combo);
        words.Children.Add(comboLabel);
        foreach (var flame in flames) fire.Children.Add(flame);
        Children.Add(words);
    }

    /// <summary>What burns behind the board.</summary>
    public Node Fire => fire.Node;

    protected override void Listen() => Hear(ref TQActionManager.Puzzle.OnComboChange, OnComboChange);

    void OnComboChange(int value)
    {
        // A count below 2 leaves the text alone, so the old number is what fades out.
        if (value >= 2)
        {
            comboLabel.Text = numbers[Math.Min(value, numbers.Length - 1)];
            jump = 1;
        }
        if (value == COMBO_FIRE) TQSoundManager.instance?.PlayOneShot(TQSoundManager.comboFire);
        lastCombo = value;
    }

    // The last count stays to be read for a while after the move.
    void IUpdate.Update()
    {
        var isShown = lastCombo >= 2;
        var isBurning = lastCombo >= COMBO_FIRE;
        // Speeds are in alpha per second: at 8 it is there in an eighth of a second, at 1.6 it
        // takes about 0.6 to go.
        words.Alpha = Towards(words.Alpha, isShown, isShown ? 8 : 1.6f);
        fire.Alpha = Towards(fire.Alpha, isBurning, isBurning ? 5 : 1.6f);
        if (words.Alpha == 0) return;
        var top = board.boardHeight * Cell / 2 + BoardGround.Rim;
        // In high windows there are buttons along the board.
        var place = Screen.UnitsHigh >= BattleView.TallFrom ? top + OverButtons : Math.Min(top + 22, Screen.UnitsHigh / 2 - 34);
        words.Place = new(board.boardWidth * Cell / 2 - 120, place);
        // Falls from 1 to 0 in a fifth of a second. Squared below, it shrinks fast at first: scale
        // 1.45 at 1, but only about 1.11 at 0.5.
        jump = Math.Max(0, jump - Time.Delta * 5);
        comboLabel.Scale = 1 + 0.45f * jump * jump;
        if (fire.Alpha == 0) return;
        time += Time.Delta;
        for (var i = 0; i < Flames; i++)
        {
            // Each flame is two pictures ahead of the one before, so neighbours differ: at time 0
            // the first three show 0, 2 and 1.
            flames[i].SpriteName = frames[(int)(time / FlameTime + i * 2) % frames.Length];
            flames[i].Active = i < board.boardWidth;
            // Centred on the board: with 7 columns the first flame stands 3 cells left of the
            // middle.
            flames[i].Place = new((i - (board.boardWidth - 1) / 2f) * Cell, top - 22);
        }
    }

    static float Towards(float alpha, bool isOn, float speed) => Math.Clamp(alpha + (isOn ? speed : -speed) * Time.Delta, 0, 1);
}
