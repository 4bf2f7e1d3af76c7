namespace Brindlecove.Rules;

/// <summary>
/// Foretells who is healed when. Hospitals take the first of the queue; whenever one is well, the rest lie down anew, the first in the
/// fastest. In a single hospital they are healed one after another.
/// </summary>
public static class HealingPlan
{
    /// <param name="queue">In the order of the queue.</param>
    /// <param name="speeds">How many times as fast as others each hospital is; 0 for one that does not stand yet.</param>
    /// <param name="until">How far to go; to the end when it is not said.</param>
    public static void Run(IReadOnlyList<Patient> queue, IReadOnlyList<float> speeds, long? until = null)
    {
        if (queue.Count == 0) return;
        float[] beds = [.. speeds.Where(speed => speed > 0).OrderDescending()];
        var now = Math.Min(queue[0].Since, until ?? long.MaxValue);
        for (; ; )
        {
            Step(now);
            if (queue.Min(patient => patient.IsWell ? null : patient.End) is not { } next || next > until) break;
            now = next;
        }
        if (until > now) Step(until.Value);

        void Step(long moment)
        {
            var bed = 0;
            foreach (var patient in queue) patient.GetUp(moment);
            foreach (var patient in queue)
                if (!patient.IsWell && bed < beds.Length) patient.LieDown(moment, beds[bed++]);
        }
    }
}
