using Engine;

namespace Brindlecove;

public sealed partial class TQPopupManager
{
    const string Okay = "Okay", Grey = "greymenuoption", Green = "greenmenuoption";

    /// <summary>A message without a title, to be closed with "Okay".</summary>
    public static void CreatePopup(string text)
    {
        var popup = instance.GrabGeneric();
        popup.Init(text, [Okay], [Grey], [CloseTop]);
        instance.InitPopup(popup);
    }

    public static void CreatePopup(string title, string text)
    {
        var popup = instance.GrabGeneric();
        popup.Init(title, text, [Okay], [Green], [CloseTop]);
        instance.InitPopup(popup);
    }

    /// <summary>A question without a title, with a button for each label.</summary>
    public static void CreatePopup(string text, IReadOnlyList<string> buttonLabels, IReadOnlyList<string> buttonSprites, IReadOnlyList<Action> buttonActions)
    {
        CheckLengths(buttonLabels.Count, buttonSprites.Count, buttonActions.Count);
        var popup = instance.GrabGeneric();
        popup.Init(text, buttonLabels, buttonSprites, buttonActions);
        instance.InitPopup(popup);
    }

    /// <summary>A question with all that it can have. The colour is green, purple or orange.</summary>
    public static TQGenericPopup CreatePopup(string title, string text, IReadOnlyList<string> buttonLabels, IReadOnlyList<string> buttonSprites,
        IReadOnlyList<Action> buttonActions, string topColor = "green", bool b_localiseText = false, bool topCloseButton = false)
    {
        CheckLengths(buttonLabels.Count, buttonSprites.Count, buttonActions.Count);
        var popup = instance.GrabGeneric();
        popup.Init(title, text, buttonLabels, buttonSprites, buttonActions, topColor, b_localiseText, topCloseButton);
        instance.InitPopup(popup);
        return popup;
    }

    /// <summary>The same with buttons that take their time.</summary>
    public static TQGenericPopup CreatePopup(string title, string text, IReadOnlyList<string> buttonLabels, IReadOnlyList<string> buttonSprites,
        IReadOnlyList<WaitFunction> waitFunctions, string topColor = "green", bool b_localiseText = false, bool topCloseButton = false)
    {
        CheckLengths(buttonLabels.Count, buttonSprites.Count, waitFunctions.Count);
        var popup = instance.GrabGeneric();
        popup.Init(title, text, buttonLabels, buttonSprites, waitFunctions, topColor, b_localiseText, topCloseButton);
        instance.InitPopup(popup);
        return popup;
    }

    /// <summary>Asks before something that the player may regret, or that costs gems.</summary>
    /// <param name="tone">Green, purple or orange, also of the button.</param>
    public static void Ask(string title, string text, string yes, Action onYes, string no = "Cancel", bool yesFirst = false, string tone = "green")
    {
        (string Label, string Sprite, Action Do) agree = (yes, $"{tone}menuoption", Agree), decline = (no, Grey, CloseTop);
        var (left, right) = yesFirst ? (agree, decline) : (decline, agree);
        CreatePopup(title, text, [left.Label, right.Label], [left.Sprite, right.Sprite], [left.Do, right.Do], tone);

        void Agree()
        {
            CloseTop();
            onYes();
        }
    }

    /// <summary>A message popup, to be filled.</summary>
    public TQGenericPopup GrabGeneric()
    {
        var parent = TQWhiteboard.currSceneType == SceneType.PUZZLE ? genericPuzzleParent : genericCityParent;
        var popup = TQPoolManager.instance.Get<TQGenericPopup>(TQGenericPopup.Template, parent ?? UiRoot.Instance.PopupLayer);
        popup.Node.Place = default;
        popup.Node.Scale = System.Numerics.Vector3.One;
        popup.Node.Rotation = System.Numerics.Quaternion.Identity;
        // The message that had it before may have been one that has to be answered.
        popup.closeButton.Active = true;
        return popup;
    }

    public void InitPopup(TQGenericPopup popup)
    {
        // Nobody speaks over a question.
        popup.Node.Get<Panel>()!.Depth = TQTutorialManager.IsOn ? 2 : 0;
        OnPopup(popup.Node.Get<TQPopup>()!);
    }

    static void CloseTop() => TQActionManager.Popup.CloseTopPopupLayer?.Invoke();

    static void CheckLengths(int labels, int sprites, int actions)
    {
        if (labels != sprites || labels != actions) throw new ArgumentException("Length mismatch.");
    }
}
