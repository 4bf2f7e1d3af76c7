namespace Brindlecove;

/// <summary>Opens the Zindle screen on a page.</summary>
public sealed class TQTriggerGoonPopup : TQTriggerPopupButton
{
    public GoonScreenMode mode;

    public override void OnClick()
    {
        base.OnClick();
        TQGoonScreen.Open(mode);
    }
}

/// <summary>Opens its popup only for a team that could fight; whoever could not is told why.</summary>
public sealed class TQCheckTeamTriggerPopupButton : TQTriggerPopupButton
{
    public override void OnClick()
    {
        if (TQUtil.PreBattleCheck()) base.OnClick();
    }
}
