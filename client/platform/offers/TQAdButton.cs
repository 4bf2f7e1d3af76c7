using Engine;

namespace Brindlecove;

/// <summary>The town's button for free gems: "FREE!" while there are offers, "CLAIM!" while gems wait. It comes with the last squad goal.</summary>
public sealed class TQAdButton : Component
{
    /// <summary>Whether it may be seen at all.</summary>
    bool state = true;

    public TQAdButton() => Button = new("FreeGems", new Sprite("gemicon") { Height = 62 }, "FREE!") { Active = false, OnClick = OnClick };

    public ColumnButton Button { get; }

    static TQAdNetworkManager? Offers => TQAdNetworkManager.Instance;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Scene.OnCity, CityLoaded);
        Hear(ref TQActionManager.AdEvents.AdContentReady, AdAvailable);
        Hear(ref TQActionManager.AdEvents.ToggleAdButton, ToggleAdButton);
        Hear(ref TQActionManager.AdEvents.UnclaimedRewardsUpdate, UpdateButtonToClaimState);
        Hear(ref TQActionManager.AdEvents.ClaimedRewardGems, ReloadState);
        Hear(ref TQActionManager.AdEvents.RefreshAdButton, ReloadState);
    }

    void CityLoaded()
    {
        state = TQAchievementManager.instance is { AreClanAchievemntsDone: true };
        Button.Active = state && Offers is { IsContentReady: true };
        if (Offers is { unclaimedRewards.Count: > 0 }) UpdateButtonToClaimState();
    }

    void UpdateButtonToClaimState()
    {
        if (!state) return;
        Button.Active = true;
        (Button.Text, Button.Badge.notifications) = ("CLAIM!", Offers?.unclaimedRewards.Count ?? 0);
    }

    void ReloadState(int gems) => ReloadState();

    void ReloadState()
    {
        (Button.Text, Button.Badge.notifications) = ("FREE!", 0);
        CityLoaded();
    }

    void AdAvailable() => Button.Active = state;

    // Players with an answer from the support desk should see that first.
    void ToggleAdButton(bool on)
    {
        state = on;
        Button.Active = on && Offers is { IsContentReady: true };
    }

    static void OnClick()
    {
        if (Offers is { unclaimedRewards.Count: > 0 }) Offers.SendClaimRequest();
        else Offers?.ShowContent();
    }
}
