/*
 * Stands in for the device, the social network, game services, support, offers, reminders,
 * permissions and push notices with one object that keeps its state in memory. Install puts it
 * into the slots of Platform; from then on the game calls it through the explicitly implemented
 * interfaces, while pages and tests set and read the public properties. Requests such as a login
 * go through Answer, which runs the success callback, the failure callback or neither, by the mood
 * in Answers.
 */
using Engine;
using SkiaSharp;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove.App;

/// <summary>The services that a computer lacks, for pages and tests: they answer at once, late, never, or that it failed.</summary>
public sealed class FakeServices : IDeviceService, ISocialNetwork, IGamesService, ISupportDesk, IOfferwall, IPushRegistration, IReminderService, IPermissionService
{
    static readonly string[] names = ["Ada Brook", "Alma Fern", "Bo Pebble", "Cleo Marsh", "Finn Hollow", "Gus Thistle", "Ida Moss", "Nils Birch", "Olive Reed", "Zoe Clay"];

    /// <summary>
    /// Silent runs neither callback, so a caller can be watched while it goes on waiting.
    /// </summary>
    public enum Mood { Well, Failing, Silent }

    public Mood Answers { get; set; }

    /// <summary>Who logs in next.</summary>
    public string Account { get; set; } = "me";

    // Social network

    bool ISocialNetwork.IsAvailable => true;
    public bool IsInitialized { get; private set; }
    public string? UserId { get; set; }
    public List<string> Asked { get; } = [];

    /// <summary>
    /// Failing does not stop this: only Silent does, and even then covers(false) has been called.
    /// IsInitialized is set before done runs, so the callback already sees it as true.
    /// </summary>
    void ISocialNetwork.Init(Action done, Action<bool> covers)
    {
        covers(false);
        if (Answers == Mood.Silent) return;
        IsInitialized = true;
        done();
    }

    /// <summary>
    /// UserId is set before the answer, so that the callback can read it. A refused login leaves
    /// the earlier UserId in place.
    /// </summary>
    void ISocialNetwork.LogIn(string permissions, Action<bool> answered) => Answer(() =>
    {
        UserId = Account;
        answered(true);
    }, () => answered(false));

    void ISocialNetwork.LogOut() => UserId = null;

    /// <summary>
    /// A path that starts with "me/friends" gets the whole list. Otherwise the second piece, split
    /// at '/' and '?', picks a person: "/12?fields=name" gives 12, so names[2], "Bo Pebble", with
    /// id 12. A piece that is no number gives "Me" with id 0. The path needs at least one
    /// separator.
    /// </summary>
    void ISocialNetwork.Get(string path, Action<string?> answered) => Answer(() => answered(path.StartsWith("me/friends") ? $$"""{"data": [{{string.Join(", ", names.Select(Person))}}]}"""
        : Person(int.TryParse(path.Split('/', '?')[1], out var friend) ? names[friend % names.Length] : "Me", friend)), () => answered(null));

    void ISocialNetwork.GetPicture(string path, Action<byte[]?> answered) => Answer(() => answered(Picture(path)), () => answered(null));

    void ISocialNetwork.Ask(IReadOnlyList<string> friends, string title, string message, Action<bool> answered) => Answer(() =>
    {
        Asked.AddRange(friends);
        answered(true);
    }, () => answered(false));

    // Game services

    bool IGamesService.IsAvailable => true;
    public bool IsSignedIn { get; set; }
    public int AchievementsShown { get; private set; }

    /// <summary>How many steps each has; those that are done without steps have one.</summary>
    public Dictionary<string, int> Achievements { get; } = [];

    /// <summary>
    /// An event implemented explicitly needs its own add and remove, so the handlers are kept in
    /// this field.
    /// </summary>
    Action? signedOut;

    void IGamesService.SignIn(Action<string?> answered) => Answer(() =>
    {
        IsSignedIn = true;
        answered(null);
    }, () => answered("refused"));

    event Action IGamesService.SignedOut { add => signedOut += value; remove => signedOut -= value; }

    /// <summary>
    /// The flag falls before the handlers run, so they see the player as signed out. They run even
    /// if nobody was signed in.
    /// </summary>
    void IGamesService.SignOut()
    {
        IsSignedIn = false;
        signedOut?.Invoke();
    }

    void IGamesService.ShowAchievements() => AchievementsShown++;
    void IGamesService.Increment(string achievement, int steps) => Achievements[achievement] = Achievements.GetValueOrDefault(achievement) + steps;
    /// <summary>
    /// Overwrites the count instead of adding to it: steps of 3 and 2 make 5, and an unlock after
    /// them leaves 1.
    /// </summary>
    void IGamesService.Unlock(string achievement, bool showNotice) => Achievements[achievement] = 1;

    // Support desk

    Action<int>? unread;

    bool ISupportDesk.IsAvailable => true;
    public int Unread { get; set; }
    public Parameters? Conversation { get; private set; }

    void ISupportDesk.Install(Action<int> unread, Action<bool> covers, Parameters options) => this.unread = unread;
    /// <summary>
    /// Before Install has stored a callback, this does nothing.
    /// </summary>
    void ISupportDesk.AskForUnread() => unread?.Invoke(Unread);
    void ISupportDesk.ShowConversation(Parameters player, Parameters options) => Conversation = player;

    // Offers

    Action? contentShown;

    public string? OffersFor { get; private set; }
    public int OffersShown { get; private set; }

    void IOfferwall.Start(Action connected, Action contentReady, Action contentShown)
    {
        // Stored before connected runs, so content shown from within that callback is reported
        // too.
        this.contentShown = contentShown;
        connected();
    }

    void IOfferwall.SetUserId(string id) => OffersFor = id;
    /// <summary>
    /// Failing and Silent both mean that there is nothing to show.
    /// </summary>
    bool IOfferwall.IsContentReady(string placement) => Answers == Mood.Well;

    void IOfferwall.ShowContent(string placement)
    {
        OffersShown++;
        contentShown?.Invoke();
    }

    // Reminders

    public List<(int Seconds, string Text)> Reminders { get; } = [];

    bool IReminderService.Schedule(Reminder reminder)
    {
        // The cast drops any fraction of a second.
        Reminders.Add(((int)reminder.DelayInSeconds, reminder.Text));
        return true;
    }

    void IReminderService.ClearAll() => Reminders.Clear();

    // Permissions

    public HashSet<string> Granted { get; } = [];
    public List<string> Requested { get; } = [];

    bool IPermissionService.IsGranted(string permission) => Granted.Contains(permission);
    void IPermissionService.Request(IReadOnlyList<string> permissions) => Requested.AddRange(permissions);

    // The device

    /// <summary>What came with the tap that opened the game.</summary>
    public string? LaunchText { get; set; }

    /// <summary>
    /// The key is ignored: whatever is asked for, the answer is LaunchText.
    /// </summary>
    string? IDeviceService.LaunchExtra(string key) => LaunchText;

    // Notices from outside

    public GCMReceiver? Receiver { get; private set; }

    bool IPushRegistration.IsAvailable => true;
    void IPushRegistration.Start(GCMReceiver receiver) => Receiver = receiver;
    /// <summary>
    /// Start must have come first; without a receiver the outcome reaches nobody.
    /// </summary>
    void IPushRegistration.Register(string senders) => Answer(() => Receiver?.OnRegistered($"device of {senders}"), () => Receiver?.OnError("refused"));

    /// <summary>They take the place of all that is not there.</summary>
    public FakeServices Install()
    {
        (Platform.Social, Platform.Games, Platform.Support, Platform.Offerwall, Platform.Reminders, Platform.Permissions) = (this, this, this, this, this, this);
        (Platform.Device, Platform.PushRegistration) = (this, this);
        // Runs after the slots are filled, so that it finds these services if it asks Platform for
        // them.
        GameHub.GameHubManager.Init();
        return this;
    }

    /// <summary>
    /// Runs the callback before the request itself returns, so callers must be ready for an answer
    /// while they are still asking.
    /// </summary>
    void Answer(Action well, Action failed)
    {
        if (Answers == Mood.Well) well();
        else if (Answers == Mood.Failing) failed();
    }

    /// <summary>
    /// In the friends list the number is the position in names, so an id from the list leads Get
    /// back to the same name. Even numbers are marked as having the game installed, which gives
    /// both kinds of friend.
    /// </summary>
    static string Person(string name, int number) =>
        $$$"""{"name": "{{{name}}}", "id": "{{{number}}}", "picture": {"data": {"url": ""}}{{{(number % 2 == 0 ? ", \"installed\": true" : "")}}}}""";

    static byte[] Picture(string path)
    {
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        // The hue comes from the letters of the path, so one path keeps one colour: "me" gives
        // (109 + 101) * 37 % 360 = 210.
        surface.Canvas.Clear(SKColor.FromHsv(path.Sum(static letter => letter * 37) % 360, 60, 90));
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        surface.Canvas.DrawCircle(50, 40, 20, paint);
        // Centred on the lower edge, so only the upper half shows, as shoulders under the head.
        surface.Canvas.DrawOval(50, 100, 36, 36, paint);
        using var picture = surface.Snapshot();
        using var data = picture.Encode();
        return data.ToArray();
    }
}
