/*
 * Celebrates a finished map area once, and only in town. Setting ShowStageCompleteScreen elsewhere
 * just leaves a flag, which OnCity finds later. Both ways lead to InitStageCompleteScreen, which
 * takes the flag down, reads the area's name and item from TQWhiteboard.BattleEndValues and starts
 * AnimateIn. Those values therefore have to be in place before the screen opens. One instance with
 * its controls is used again for each area until the game state reloads.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Celebrates a part of the map that has been won to its end, once the player is back in town.</summary>
public sealed class TQStageCompleteScreen : Component
{
    /// <summary>The item that comes with the last task of a part of the map.</summary>
    public const int ItemOfSection = 22;

    public static TQStageCompleteScreen Instance => instance ??= new();

    /// <summary>
    /// Null until Instance is first read. OnCity looks here instead, so that entering town does not
    /// build a screen nobody asked for.
    /// </summary>
    static TQStageCompleteScreen? instance;

    /// <summary>
    /// A celebration still waiting in the old instance is dropped with it.
    /// </summary>
    static TQStageCompleteScreen() => GameState.Reloading += static () => instance = null;

    readonly Label sectionNameLabel = new("", Styles.White(32)) { Place = new(0, 76), Width = 440 }, itemNameLabel = new("", Styles.Name) { Place = new(0, -50), Width = 440 };
    readonly Sprite rewardIcon = new() { Place = new(0, 12), Height = 76 }, ribbon = new("youfoundribbon") { Place = new(0, 152), Alpha = 0 }, spinner = new("lightrays") { Size = new(1500, 1500), Alpha = 0 };
    readonly Sprite[] words = [new("youwonyou"), new("youwonwon")];
    readonly Sprite rewards = new("itemsquare") { Size = new(528, 356), Place = new(0, -52) };
    readonly MenuButton next = new("green", "Continue") { Width = 200, Place = new(0, -118), Scale = 0 };
    readonly Particles confetti = new(120);
    readonly TQPopup selfPopup;
    readonly Panel root;
    bool b_showCompleteScreen;

    TQStageCompleteScreen()
    {
        ribbon.Children.Add(new Label("Area Complete!", Styles.White(26)) { Place = new(0, 6) });
        next.OnClick = CloseScreen;
        foreach (var part in (Control[])[new Sprite("panel-inset") { Size = new(476, 180), Place = new(0, 24) }, sectionNameLabel, rewardIcon, itemNameLabel, ribbon, next]) rewards.Children.Add(part);
        selfPopup = new TQPopup { defaultIn = true, defaultOut = true };
        root = new Panel
        {
            Name = "StageComplete", Components = { selfPopup, this, new TQCloseOnBackButton() },
            Children =
            {
                new ColorBox(Styles.Shade) { Inset = 0, Solid = true }, spinner,
                new Node("Fit") { Components = { new ShrinkToScreen(580, 580) }, Children = { words, new Node[] { rewards.Node, new("Confetti") { Place = new(0, 240), Components = { confetti } } } } },
            },
        };
        selfPopup.defaultTarget = root.Node;
        spinner.Components.Add(new TweenRotation { To = new(0, 0, 360), Duration = 60, Repeat = Repeat.Loop, Enabled = true });
    }

    /// <summary>Set when a part of the map is done; it opens at once in town, and otherwise on the way back there.</summary>
    public bool ShowStageCompleteScreen
    {
        get => b_showCompleteScreen;
        set
        {
            // In town the flag is down again before the setter returns, since opening clears it;
            // setting false withdraws a celebration that still waits.
            b_showCompleteScreen = value;
            if (value && TQWhiteboard.currSceneType == SceneType.CITY) InitStageCompleteScreen();
        }
    }

    /// <summary>To call when the town is entered.</summary>
    public static void OnCity()
    {
        if (instance is { b_showCompleteScreen: true } waiting) waiting.InitStageCompleteScreen();
    }

    void InitStageCompleteScreen()
    {
        b_showCompleteScreen = false;
        var values = TQWhiteboard.BattleEndValues;
        sectionNameLabel.Text = values.GetValueOrDefault(TQValues.BATTLE_SECTION_NAME_KEY) as string ?? "";
        // A missing key or a value that is no int gives no item; icon and name are then blanked,
        // or the previous area's would stay.
        var item = values.GetValueOrDefault(TQValues.BATTLE_SECTION_ITEM_KEY) is int id ? TQDataManager.instance.Get<ItemProto>(id) : null;
        (rewardIcon.SpriteName, itemNameLabel.Text) = item is null ? ("", "") : (TQUtil.StripExtensions(item.ImgName), item.Name);
        TQPopupManager.Open(selfPopup);
        Run(AnimateIn());
    }

    IEnumerator<Wait> AnimateIn()
    {
        rewards.Scale = next.Scale = 0;
        foreach (var word in words) word.Alpha = 0;
        yield return Wait.Until(static () => !CloudCurtain.IsClosed);
        yield return Wait.Seconds(0.4f);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.gachaReveal);
        // Distance between the words' centres: half of both widths would let them touch, and 24
        // less makes them overlap. Widths of 200 and 240 give 196, so the centres lie at -98 and
        // 98.
        var gap = (words[0].Width + words[1].Width) / 2 - 24;
        for (var i = 0; i < words.Length; i++)
        {
            var place = new Vector2((i - 0.5f) * gap, 208);
            words[i].Place = place + new Vector2(0, 200);
            // Not waited for, so the word fades in while it drops; the move is waited for, so the
            // second word starts after the first has landed.
            words[i].Node.FadeTo(1, 0.15f);
            yield return words[i].Node.MoveTo(place, 0.3f).With(Ease.OutBack);
        }
        confetti.Burst(Effects.Confetti, Vector2.Zero, 90);
        spinner.Node.FadeTo(0.35f, 0.5f);
        yield return rewards.Node.ScaleTo(1, 0.3f).With(Ease.OutBack);
        yield return ribbon.Node.FadeTo(1, 0.3f);
        // Continue has no size until now, about 1.85 seconds after the curtain opens: 0.4 + 2 *
        // 0.3 + 0.3 + 0.3 + 0.25.
        yield return next.Node.ScaleTo(1, 0.25f).With(Ease.OutBack);
    }

    void CloseScreen() => TQPopupManager.instance.ClosePopupIfTop(selfPopup);
}
