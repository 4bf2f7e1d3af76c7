using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The player's strength beside their face: what they have built, collected and researched, as one number. It counts to a new one, and a tap
/// tells what it is made of. A tap on the face opens the player's profile.
/// </summary>
public sealed class TQExpBar : Component
{
    /// <summary>Seconds in which the number gets to a new one.</summary>
    const float CountTakes = 0.6f;

    public static TQExpBar? Instance { get; private set; }

    /// <summary>The player's strength as last counted; every request names it.</summary>
    public static long current { get; private set; }

    readonly Label expLabel = new("0", Styles.Number) { Left = 110, Right = 12, Pivot = Pivots.Right };
    readonly TQChatAvatar avatar = new(48) { Place = default, IsMine = true };
    readonly TQStrengthIncreasePopup increasePopup;

    int oldStrength;
    string requestString = "";
    Routine? counting;

    static TQExpBar() => GameState.Reloading += static () => current = 0;

    TQExpBar(TQStrengthIncreasePopup increasePopup) => this.increasePopup = increasePopup;

    public static int MyStrength => TQWhiteboard.ZindleStrength + TQWhiteboard.BuildingStrength + TQWhiteboard.ResearchStrength;

    static bool CanCount => TQMonsterManager.instance is not null && TQBuildingManager.instance is not null && TQResearchManager.Instance is not null;

    /// <param name="increasePopup">Tells how much has come or gone.</param>
    public static Button Make(TQStrengthIncreasePopup increasePopup)
    {
        var bar = new TQExpBar(increasePopup);
        return new("walletbg")
        {
            Name = "Strength", Size = new(214, 33), OnClick = bar.StrengthLabelClicked, Components = { bar },
            Children = { new Button { Name = "My Profile", Left = -14, Size = new(48, 48), Components = { new TQOpenProfileButton { self = true } }, Children = { bar.avatar } }, new Label("Strength", Styles.Dark(18).In(Color.White)) { Left = 40, Pivot = Pivots.Left }, bar.expLabel },
        };
    }

    public void StrengthUpdate()
    {
        if (!CanCount) return;
        var newStrength = MyStrength;
        if (newStrength == oldStrength) return;
        current = newStrength;
        TQWhiteboard.localMup?.Strength = newStrength;
        // A hidden bar shows the number, and tells all of the change when it is seen again.
        if (!IsRunning)
        {
            Show(newStrength);
            return;
        }
        if (TQWhiteboard.localMup is not null && !TQTutorialManager.IsOn) UpdateStrengthBar(newStrength);
        if (oldStrength != 0) increasePopup.UpdateStrength(newStrength - oldStrength);
        oldStrength = newStrength;
    }

    public void StrengthLabelClicked()
    {
        if (TQTutorialManager.IsOn || !CanCount) return;
        new PopupWindow("Strength", PopupWindow.Small)
        {
            Children =
            {
                new Stack(Arrangement.Vertical)
                {
                    Gap = 22, Top = 66,
                    Children =
                    {
                        Part("icon-heart", "Heroes", TQWhiteboard.ZindleStrength), Part("icon-hammer", "Buildings", TQWhiteboard.BuildingStrength), Part("buildingresearch", "Research", TQWhiteboard.ResearchStrength),
                    },
                },
            },
        }.Open();

        static Fact Part(string icon, string name, int strength) => new(icon, name, TQUtil.CommafyNumber(strength)) { Width = 352 };
    }

    // It counts for a town that is out of sight as well.
    protected override void OnCreate()
    {
        Instance = this;
        TQActionManager.Scene.OnCity += StrengthUpdate;
        TQActionManager.UI.OnStrengthRecalculate += StrengthUpdate;
    }

    protected override void OnDestroy()
    {
        TQActionManager.Scene.OnCity -= StrengthUpdate;
        TQActionManager.UI.OnStrengthRecalculate -= StrengthUpdate;
    }

    void UpdateStrengthBar(int newStrength)
    {
        var (network, zindles) = (UWSNetworkManager.Instance, TQMonsterManager.instance!);
        avatar.Init(TQWhiteboard.localMup!.AvatarMonsterId);
        requestString = network.SendRequest(new UpdateUserStrengthRequestProto
        {
            Sender = TQWhiteboard.localMup, UpdatedStrength = newStrength, HighestZindleHp = zindles.maxZindleHP, HighestZindleAtk = zindles.maxZindleAtk,
        }, EventProtocolRequest.CUpdateUserStrengthEvent, DealWithStrengthResponse);
        counting?.Stop();
        counting = Run(Count(oldStrength, newStrength));
    }

    void DealWithStrengthResponse(string tag)
    {
        var status = UWSNetworkManager.Instance.GetResponse<UpdateUserStrengthResponseProto>(tag)?.Status;
        if (tag == requestString && status != ResponseStatus.Success) TQUtil.LogError("problem updating strength");
    }

    IEnumerator<Wait> Count(int before, int target)
    {
        for (var part = 0f; before != 0 && part < 1; part += Time.Delta / CountTakes)
        {
            Show((int)double.Lerp(before, target, part));
            yield return Wait.Frame;
        }
        Show(target);
    }

    void Show(int strength) => expLabel.Text = $"{strength:#,##0}";
}
