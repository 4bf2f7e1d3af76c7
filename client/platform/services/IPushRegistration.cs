namespace Brindlecove;

/// <summary>Makes this device known to those who send notices to it.</summary>
public interface IPushRegistration
{
    /// <summary>Whether there is any.</summary>
    bool IsAvailable => false;

    bool IsRegistered => false;
    string? RegistrationId => null;

    /// <summary>The game's server has been told the id.</summary>
    bool IsRegisteredOnServer { get => false; set { } }

    /// <summary>How long that holds.</summary>
    long LifespanOnServer { get => 0; set { } }

    /// <param name="receiver">Hears what comes of it, and each notice.</param>
    void Start(GCMReceiver receiver) { }

    /// <param name="senders">Their numbers, with commas between them.</param>
    void Register(string senders) { }

    void Unregister() { }
}
