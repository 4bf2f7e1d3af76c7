using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>A squad mate has lost a battle and asks to be avenged.</summary>
[Pending("when and in which squad")]
public sealed class PvpClanAvenging
{
    public MinimumUserProto attacker = new(), defender = new();

    /// <summary>Who has answered.</summary>
    public readonly List<string> avengedUserUuids = [];

    public PvpClanAvengeProto ConvertToProto() => new() { Attacker = attacker, Defender = defender };
}
