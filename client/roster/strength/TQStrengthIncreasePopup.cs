using Engine;

namespace Brindlecove;

/// <summary>Tells how much stronger or weaker the player has become: one change after the other, and never over a popup or below a banner.</summary>
public sealed class TQStrengthIncreasePopup : Component
{
    const float Grow = 0.2f;

    /// <summary>A red that can be read on the dark plate.</summary>
    static readonly Color loss = Color.Hex(0xff9c8a);

    readonly Queue<string> diffText = [];
    readonly Label strengthLabel = new("", Styles.White(24));

    Routine? showing;

    TQStrengthIncreasePopup() { }

    public static TQStrengthIncreasePopup Make(out Sprite notice)
    {
        var popup = new TQStrengthIncreasePopup();
        notice = new("walletbg") { Name = "StrengthNotice", Size = new(270, 48), Scale = 0, Components = { popup }, Children = { popup.strengthLabel } };
        return popup;
    }

    public void UpdateStrength(int difference) => diffText.Enqueue(
        $"Strength: {TQColors.tagColorHexString(difference > 0 ? TQColors.GreenColorLabel : loss)}{(difference > 0 ? "+" : "")}{difference}");

    protected override void Listen() => Hear(ref TQActionManager.Scene.OnCity, Begin);

    // Lessons take all of this away for a while.
    protected override void OnEnable()
    {
        if (TQWhiteboard.currSceneType == SceneType.CITY) Begin();
    }

    void Begin()
    {
        showing?.Stop();
        Node.Scale = new(0, 0, 1);
        showing = Run(ShowAll());
    }

    IEnumerator<Wait> ShowAll()
    {
        while (true)
        {
            yield return Wait.Until(() => diffText.Count > 0 && TQPopupManager.instance.topLayer == 0 && !TQSwapableErrorPopup.IsBusy && !TQHudNotificationManager.Instance.IsFillingScreen);
            TQSoundManager.instance?.PlayOneShot(TQSoundManager.defaultPopupIn);
            strengthLabel.Text = diffText.Peek();
            Node.ScaleTo(1, Grow);
            yield return Wait.Seconds(1 + Grow);
            TQSoundManager.instance?.PlayOneShot(TQSoundManager.defaultPopupOut);
            Node.ScaleTo(0, Grow);
            diffText.Dequeue();
            yield return Wait.Seconds(0.5f);
        }
    }
}
