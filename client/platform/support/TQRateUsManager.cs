using System.Globalization;
using Engine;

namespace Brindlecove;

/// <summary>Asks players who have played for a while how they like the game: once after some visits, and then on Sundays.</summary>
public sealed class TQRateUsManager : Component
{
    const string SESS_KEY = "sess_cnt_key", DID_SHOW_FIRST_RATE = "did_shw_rate", WEEKLY_RATE_DATE = "w_rate_dt", DID_SHOW_W_RATE = "did_shw_w_rate";
    const int Visits = 3, Wins = 4;

    public static TQRateUsManager? instance;

    /// <summary>Today; tests have a Sunday whenever they like.</summary>
    public static Func<DateTime> Now { get; set; } = static () => DateTime.Now;

    TQRateUsPopup? rateUsPopup;
    bool isAway;

    /// <summary>Where reviews are written. Without such a place nobody is asked.</summary>
    public string reviewPageURL = "";

    static bool HasWonEnough => TQWhiteboard.UserTasksCompletedList.Count >= Wins;

    public bool ShowSessionRateUs() => Preferences.GetInt(DID_SHOW_FIRST_RATE) == 0 && Preferences.GetInt(SESS_KEY) >= Visits && HasWonEnough && DisplayRateUs();

    public bool ShowWeeklyRateUsDisplay()
    {
        if (Preferences.GetInt(DID_SHOW_FIRST_RATE) == 0) return false;
        var now = Now();
        if (DateTime.TryParseExact(Preferences.GetString(WEEKLY_RATE_DATE), "s", CultureInfo.InvariantCulture, DateTimeStyles.None, out var last) && last.Date != now.Date)
            Preferences.Set(DID_SHOW_W_RATE, 0);
        if (now.DayOfWeek != DayOfWeek.Sunday || Preferences.GetInt(DID_SHOW_W_RATE) != 0 || !HasWonEnough) return false;
        Preferences.Set(DID_SHOW_W_RATE, 1);
        Preferences.Set(WEEKLY_RATE_DATE, now.ToString("s", CultureInfo.InvariantCulture));
        return DisplayRateUs();
    }

    public bool DisplayRateUs()
    {
        if (TQWhiteboard.localMup is not { } player || TQTutorialManager.IsOn) return false;
        Preferences.Set(DID_SHOW_FIRST_RATE, 1);
        TQSolvaneManager.instance?.RecordRateUsView();
        rateUsPopup ??= new();
        rateUsPopup.Init($"Hey {player.Name} Are you enjoying \n {GameConfig.APP_NAME}?", [GiveFeedback, RateApp]);
        rateUsPopup.Open();
        return true;
    }

    /// <summary>Forgets that the player was ever asked, but not that they have come often.</summary>
    public static void DeleteKeys()
    {
        foreach (var key in (ReadOnlySpan<string>)[DID_SHOW_FIRST_RATE, WEEKLY_RATE_DATE, DID_SHOW_W_RATE]) Preferences.Delete(key);
        Preferences.Set(SESS_KEY, 5);
    }

    protected override void OnCreate() => instance = this;

    protected override void OnPause(bool paused)
    {
        if (paused) CountVisit();
        isAway = paused;
    }

    // Whoever closes the window leaves as well.
    protected override void OnQuit()
    {
        if (!isAway) CountVisit();
    }

    static void CountVisit() => Preferences.Set(SESS_KEY, Preferences.GetInt(SESS_KEY) + 1);

    void GiveFeedback()
    {
        TQSolvaneManager.instance?.RecordFeedbackClick();
        TQHelpShiftHelper.instance?.OpenHelpShiftWindow();
        TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }

    void RateApp()
    {
        Etcetera.OpenExternalWebURL(reviewPageURL);
        TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }
}
