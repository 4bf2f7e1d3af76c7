namespace Brindlecove;

/// <summary>Somebody in the player's social network, and whether they play the game.</summary>
public sealed record TQFacebookFriend(string name, string id, string pictureURL, bool installed)
{
    public override string ToString() => $"{name} {id} {installed}";
}
