using System.Runtime.InteropServices;
using Engine;

namespace Brindlecove;

/// <summary>What a device knows of itself, and what it opens beside the game.</summary>
public interface IDeviceService
{
    string Name => Environment.MachineName;
    string SystemVersion => RuntimeInformation.OSDescription;
    string Language => Device.Language;

    /// <summary>Which features a phone's system has; 0 for other systems.</summary>
    int SdkVersion => 0;

    /// <summary>Who carries its calls.</summary>
    string? Carrier => "";

    /// <summary>Whom it belongs to, with who keeps each account.</summary>
    IReadOnlyList<(string? Name, string? Type)> Accounts => [];

    bool IsInstalled(string package) => false;

    /// <summary>What came with the tap that opened the game; none when there is nothing of this name.</summary>
    string? LaunchExtra(string key) => "";

    /// <param name="answered">Its id for advertisers, and whether they may follow its owner. Without such an id nobody answers.</param>
    void RequestAdvertisingId(Action<string, bool> answered) { }

    /// <summary>Puts away everything that stands around the game. In a window the player decides.</summary>
    void FillScreen() { }

    bool CanSendTexts => false;

    /// <summary>Opens a message that the player may send.</summary>
    void WriteText(string body) { }

    /// <summary>Lets nobody past who does not fetch the newest game.</summary>
    void DemandUpgrade(string title, string message, string button, string appId) { }
}
