using Engine;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove;

/// <summary>The way to the support desk, and how many of its answers wait. It outlives every scene.</summary>
public sealed class TQHelpShiftHelper : Component
{
    // Whoever has spent more than this belongs to the group.
    static readonly int[] groups = [10000, 5000, 2500, 1000, 500, 100, 50];

    // How the desk should behave: in general, and while the player asks something.
    static readonly Parameters
        installing = new() { ["enableInAppNotification"] = "no", ["enableDefaultFallbackLanguage"] = "yes", ["enableDialogUIForTablets"] = "yes" },
        asking = new() { ["hideNameAndEmail"] = "no", ["enableDialogUIForTablets"] = "yes", ["requireEmail"] = "yes" };

    public static TQHelpShiftHelper? instance;

    static TQHelpShiftHelper() => GameState.Resetting += static () => instance = null;

    string spendTag = "";

    /// <summary>Whether its window is open.</summary>
    public bool IsVisible;

    /// <summary>Answers that the player has not read.</summary>
    public int Unread { get; private set; }

    public static string SpendingTag(float dollars) => dollars <= 0 ? "" : $"spender_{groups.FirstOrDefault(group => dollars > group, 1)}";

    public void SetSpendingTag(float dollars) => spendTag = SpendingTag(dollars);

    public void OpenHelpShiftWindow() => Open(Platform.Support.ShowConversation);

    public void OpenHelpShiftFAQs() => Open(Platform.Support.ShowFaqs);

    void Open(Action<Parameters, Parameters> show)
    {
        if (!Platform.Support.IsAvailable) return;
        IsVisible = true;
        Unread = 0;
        TQActionManager.AdEvents.ToggleAdButton?.Invoke(true);
        show(MetaData(), asking);
    }

    protected override void OnCreate()
    {
        instance ??= this;
        Platform.Support.Install(DidReceiveUnreadMessagesCount, covers => IsVisible = covers, installing);
    }

    protected override void Listen() => Hear(ref TQActionManager.Scene.OnCity, static () => Platform.Support.AskForUnread());

    void DidReceiveUnreadMessagesCount(int count)
    {
        Unread = count;
        if (count > 0) TQActionManager.AdEvents.ToggleAdButton?.Invoke(false);
    }

    Parameters MetaData()
    {
        var user = TQWhiteboard.localUser;
        var data = new Parameters { ["level"] = user?.Level ?? 0, ["uuid"] = user?.UserUuid ?? "", ["username"] = user?.Name ?? "" };
        if (spendTag.Length > 0) data["hs-tags"] = new List<object?> { spendTag };
        return data;
    }
}
