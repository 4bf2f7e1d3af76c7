using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove;

/// <summary>Brings notices from outside to this device.</summary>
public interface IPushService
{
    /// <param name="idsAvailable">Its id for the player, and the token to which the server sends.</param>
    /// <param name="opened">The player has opened a notice that came with this.</param>
    void Start(Action<string, string> idsAvailable, Action<Parameters> opened) { }
}
