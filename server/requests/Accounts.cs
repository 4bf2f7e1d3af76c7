/*
 * Makes new players and gives them their keys: turn.Name files a player under a device, a Facebook
 * id or a name, and turn.Find looks them up there. A player made for the tutorial starts as
 * Nameless and without the buildings marked BuiltInTutorial; SetName later adds both the name and
 * those buildings. A player made ready gets everything in Create at once. Link ties the Facebook
 * id for Create, SetName and SetFacebookId alike. The request methods refuse before they change
 * the player, so keep new checks above the first change.
 */
using System.Net;
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>How players come to be, get their name, and leave.</summary>
static class Accounts
{
    /// <summary>What a player is known by.</summary>
    public const string Device = "device", Facebook = "facebook", Called = "player";

    public const int LongestFacebookId = 100;

    // A whole school may come in the same minute.
    const int MostNewAnHour = 1000;

    /// <summary>The name of whoever has none yet.</summary>
    public const string Nameless = "UNREGISTERED";

    extension(Player player)
    {
        /// <summary>Whoever has none yet is still in the tutorial.</summary>
        public bool HasName => player.User.Name != Nameless;
    }

    /// <summary>
    /// Needs a turn that belongs to a connection, since it reads the client's address and logs the
    /// new player in there.
    /// </summary>
    public static UserCreateResponseProto Create(Turn turn, UserCreateRequestProto request)
    {
        Refusal.If(request.Udid.Length == 0, ResponseStatus.FailOther);
        Refusal.If(turn.Find(Device, request.Udid) is not null, ResponseStatus.FailUserWithUdidAlreadyExists);
        // An empty Facebook id is no hindrance here, because Link does not file empty ones.
        Refusal.If(turn.Find(Facebook, request.FacebookId) is not null, ResponseStatus.FailUserWithFacebookIdExists);
        Refusal.If(!MayCome(turn, turn.Client!.Address), ResponseStatus.FailOther);
        var player = Create(turn, request.Udid, request.FacebookId, isReady: false);
        turn.LogIn(player, request.Udid);
        return new() { Status = ResponseStatus.Success, Sender = player.User };
    }

    public static SetUserNameResponseProto SetName(Turn turn, SetUserNameRequestProto request)
    {
        var (player, name, constants) = (turn.Player, request.Username, turn.Content.Constants);
        // A repeated request must end here. Going on would put the tutorial buildings into the
        // town a second time. The same name again is a success, another one is refused.
        if (player.HasName)
        {
            // The answer may have been lost on the way.
            Refusal.If(player.User.Name != name, ResponseStatus.FailOther);
            return new() { Status = ResponseStatus.Success };
        }
        Refusal.If(name.Length > constants.MaxNameLength, ResponseStatus.FailTooLong);
        Refusal.If(name.Length < constants.MinNameLength || !Names.CanBeRead(name), ResponseStatus.FailNoContentSent);
        // Nameless is refused because HasName compares with it: whoever took it would still count
        // as unnamed. The search goes through Key, so "Anna" is taken once there is an "ANNA".
        Refusal.If(name == Nameless || turn.Find(Called, Key(name)) is not null, ResponseStatus.FailNameTaken);

        player.User.Name = name;
        turn.Name(Called, Key(name), player);
        Link(turn, player, request.FacebookId);
        var town = new Town(turn);
        // These are the buildings that Create left out. The player may have put them elsewhere in
        // the tutorial, so the place told in the request is used if HasSpace accepts it, and
        // otherwise the one from the content.
        foreach (var building in turn.Content.Own.NewPlayer.Buildings.Where(building => building.BuiltInTutorial))
        {
            var info = turn.Content.Building(building.StructId)!.Info;
            var place = request.StructsJustBuilt.FirstOrDefault(built => built.StructId == building.StructId)?.Coordinate;
            town.AddFull(building.StructId, town.HasSpace(place, info.Width, info.Height) ? place! : building.Coordinates);
        }
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>A player has one social account for good, and it has one player.</summary>
    public static SetFacebookIdResponseProto SetFacebookId(Turn turn, SetFacebookIdRequestProto request)
    {
        var (player, id) = (turn.Player, request.FbId);
        Refusal.If(id.Length == 0, ResponseStatus.FailNoContentSent);
        Refusal.If(id.Length > LongestFacebookId, ResponseStatus.FailTooLong);
        var owner = turn.Find(Facebook, id);
        // This is an answer and not a Refusal, because it also has to tell whose the id is.
        if (owner is not null && owner.Id != player.Id)
            return new() { Status = ResponseStatus.FailFbIdExists, Existing = new() { UserUuid = owner.Id, Name = owner.User.Name } };
        // A player linked to "A" who sends an unowned "B" is refused. Sending "A" again finds the
        // player as owner, passes, and Link then changes nothing.
        Refusal.If(owner is null && player.User.FacebookId.Length > 0, ResponseStatus.FailOther);
        Link(turn, player, id);
        turn.Tell(player);
        return new() { Status = ResponseStatus.Success };
    }

    public static SetUserNameResponseProto? LogOut(Turn turn, LogoutRequestProto request)
    {
        turn.LogOut();
        return null;
    }

    /// <summary>
    /// Whether there is room for another new player. Where others reach the server a program could be somebody new at each moment, each with a present for
    /// its friend and much to say. It keeps nobody out but itself.
    /// </summary>
    public static bool MayCome(Turn turn, string address) => IPAddress.IsLoopback(turn.Options.Host) || turn.Owner("newcomers", address).MayStill(turn, "new", MostNewAnHour, Limits.Hour);

    /// <summary>A new player: ready to play, or one who goes through the tutorial first.</summary>
    public static Player Create(Turn turn, string device, string facebookId, bool isReady)
    {
        // The caller has to make sure that the device has no player yet, for it is filed below
        // without a look. A Facebook id that is taken is merely left out by Link.
        var (start, id) = (turn.Content.Own.NewPlayer, $"{Guid.NewGuid()}");
        var player = turn.NewPlayer(id);
        // Times are in milliseconds: a shield of 24 hours adds 86,400,000. The L matters, since
        // from 597 hours on the product no longer fits an int.
        player.User.MergeFrom(new FullUserProto
        {
            UserUuid = id,
            Name = isReady ? FreeName(turn) : Nameless,
            Level = start.Level,
            Experience = start.Experience,
            Cash = start.Cash,
            Oil = start.Oil,
            Gems = start.Gems,
            GachaCredits = start.GachaCredits,
            AvatarMonsterId = start.AvatarMonsterId,
            PvpLeagueInfo = new(start.PvpLeagueInfo) { UserUuid = id, ShieldEndTime = turn.Now + start.ShieldHours * 3_600_000L },
            CreateTime = turn.Now,
            LastObstacleSpawnedTime = turn.Now,
        });
        turn.Name(Device, device, player);
        Link(turn, player, facebookId);
        // Nameless is not filed, since many players bear it at once. Those players get their entry
        // in SetName.
        if (isReady) turn.Name(Called, Key(player.User.Name), player);

        var town = new Town(turn, player);
        foreach (var building in start.Buildings)
            if (isReady || !building.BuiltInTutorial) town.AddFull(building.StructId, building.Coordinates);
        // Buildings.Load sends this very message as its reply, so its status is set once, here.
        player.Town.Status = ResponseStatus.Success;
        // The content serves every new player, so its entries are copied before an owner and a
        // fresh id are written into them. The same holds for the monsters and items below.
        player.Town.Obstacles.Add(start.Obstacles.Select(obstacle => new UserObstacleProto(obstacle) { UserUuid = id, UserObstacleUuid = $"{Guid.NewGuid()}" }));

        player.Roster.UsersMonsters.Add(start.Monsters.Select(monster => new FullUserMonsterProto(monster) { UserUuid = id, UserMonsterUuid = $"{Guid.NewGuid()}" }));
        player.Items.UserItems.Add(start.Items.Select(item => new UserItemProto(item) { UserUuid = id }));
        player.BattleItems.BattleItem.Add(start.BattleItems.Select(item => new UserBattleItemProto(item) { UserUuid = id, UserBattleItemId = $"{Guid.NewGuid()}" }));
        Quests.AcceptOpen(turn, player);
        return player;
    }

    /// <summary>
    /// Gives up silently when the id is empty or taken, so a caller that wants to report this has
    /// to check first, as SetFacebookId does. The field and the filed key are set together and have
    /// to agree.
    /// </summary>
    static void Link(Turn turn, Player player, string facebookId)
    {
        if (facebookId.Length == 0 || turn.Find(Facebook, facebookId) is not null) return;
        player.User.FacebookId = facebookId;
        turn.Name(Facebook, facebookId, player);
    }

    /// <summary>
    /// Only finds a name; Create files it later in the same turn. The list of names must not be
    /// empty.
    /// </summary>
    static string FreeName(Turn turn)
    {
        var names = turn.Content.Own.NewPlayer.Names;
        var name = names[turn.Chance.Next(names.Count)];
        // The number, from 2 to 9999, goes behind the drawn name and not behind the last try:
        // "Otter" may become "Otter 57", then "Otter 812", but not "Otter 57 812".
        var called = name;
        while (turn.Find(Called, Key(called)) is not null) called = $"{name} {turn.Chance.Next(2, 10_000)}";
        return called;
    }

    /// <summary>Names that differ only in their capitals are the same.</summary>
    public static string Key(string name) => name.ToLowerInvariant();
}
