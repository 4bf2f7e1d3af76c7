namespace Brindlecove;

/// <summary>What a phone knows of itself, and what it opens beside the game. A computer keeps the former to itself.</summary>
public interface IDeviceService
{
    /// <summary>Its maker, its model and what they call it, with commas between them.</summary>
    string Name => "";

    string SystemVersion => "";

    /// <summary>The one that its owner has chosen, as "en".</summary>
    string Language => "";

    /// <summary>Which features its system has.</summary>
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
