/*
 * Passes reminders, and word of the app being paused or started, on to Platform.Reminders by way
 * of Report.Safely. Methods that return a result begin with a local set to false, which the
 * wrapped call overwrites. False therefore means either that the device said no or that the call
 * never got as far as an answer.
 */
namespace Brindlecove;

// Reminders that the device shows by itself.
public static partial class GCM
{
    const string SmallIcon = "ic_launcher";

    /// <summary>One that looks the same in every place.</summary>
    public static bool ScheduleLocalNotification(int delayInSeconds, string title, string text) =>
        ScheduleLocalNotification(delayInSeconds, title, text, text, title, text, title, text, text, "", SmallIcon);

    /// <summary>Whether it will be shown.</summary>
    public static bool ScheduleLocalNotification(long delayInSeconds, string title, string text, string tickerText, string groupHeader, string groupDescription,
        string expandedHeader, string expandedSummary, string data, string largeIcon, string smallIcon)
    {
        var isScheduled = false;
        Report.Safely(() => isScheduled = Platform.Reminders.Schedule(
            new(delayInSeconds, title, text, tickerText, groupHeader, groupDescription, expandedHeader, expandedSummary, data, largeIcon, smallIcon)));
        // This holds the device's answer only if Safely has run the lambda by the time it returns.
        return isScheduled;
    }

    public static void ClearAllNotifications() => Report.Safely(Platform.Reminders.ClearAll);
    public static void SetApplicationPaused() => Report.Safely(Platform.Reminders.AppPaused);
    public static void SetApplicationStarted() => Report.Safely(Platform.Reminders.AppStarted);

    public static bool IsAppRunning()
    {
        var isRunning = false;
        Report.Safely(() => isRunning = Platform.Reminders.IsAppRunning);
        return isRunning;
    }
}
