using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>A Zindle that waits or lies in a hospital: what it came with, and how its healing goes.</summary>
public sealed class Patient
{
    internal readonly float PerSecond;

    /// <param name="missing">Health to heal.</param>
    /// <param name="seconds">What that takes in a hospital that is no faster than others.</param>
    /// <param name="since">It cannot start before this moment.</param>
    /// <param name="healed">What it has got already.</param>
    public Patient(string zindle, int missing, long seconds, long since, float healed = 0) =>
        (Zindle, ToHeal, PerSecond, Since, Healed) = (zindle, missing, seconds > 0 ? (float)missing / seconds : 0, since, healed);

    /// <summary>The uuid of its record.</summary>
    public string Zindle { get; }

    public long Since { get; }

    /// <summary>All that there is to heal, from the beginning.</summary>
    public int ToHeal { get; private set; }

    public float Healed { get; private set; }

    /// <summary>When it begins and ends, as things stand; none while it waits for a bed that is not free yet.</summary>
    public long? Start { get; private set; }
    public long? End { get; private set; }

    public bool IsWell { get; private set; }

    /// <summary>The stretches that it lay in a hospital: how long, and how much health each brought.</summary>
    public List<(float Seconds, float Health)> Stretches { get; } = [];

    internal float? Speed { get; private set; }

    /// <summary>One of the player's, as its record in the queue knows it.</summary>
    public static Patient Of(IPlayerRecords player, Zindle zindle, int health, UserMonsterHealingProto entry)
    {
        var patient = new Patient(entry.UserMonsterUuid, Math.Max(0, zindle.Health(player.Benefits) - health), Healing.Seconds(player, zindle, health),
            entry.QueuedTimeMillis, entry.HealthProgress);
        patient.Help(player.Data.Constants, player.Helps(GameActionType.Heal, patient.Zindle));
        return patient;
    }

    // Each friend heals some minutes' worth, or a share of the whole where that is more.
    void Help(StartupResponseProto.Types.StartupConstants constants, int helps)
    {
        if (helps < 1 || Timing.Help(constants, GameActionType.Heal) is not { } help) return;
        var each = Math.Max(PerSecond * 60 * help.AmountRemovedPerHelp, Round.Nearest(help.PercentRemovedPerHelp * ToHeal));
        ToHeal = Math.Max(0, ToHeal - helps * (int)each);
    }

    internal void LieDown(long now, float speed)
    {
        (Speed, Start) = (speed, Math.Max(now, Since));
        var perSecond = PerSecond * speed;
        End = Start + (perSecond > 0 ? Math.Max(0, (long)((ToHeal - Healed) / perSecond)) * 1000 : 0);
    }

    internal void GetUp(long now)
    {
        if (Speed is not { } speed) return;
        var seconds = Math.Max(0, now - Start!.Value) / 1000f;
        IsWell = End <= now;
        var health = IsWell ? Math.Max(0, ToHeal - Healed) : seconds * PerSecond * speed;
        if (seconds > 0 || IsWell) Stretches.Add((seconds, health));
        Healed += health;
        Speed = null;
        if (!IsWell) (Start, End) = (null, null);
    }
}
