using System.Security.Cryptography;
using System.Text;

namespace Brindlecove.Server;

/// <summary>Lots that fall the same however often they are drawn: what neighbours do follows from what it is about.</summary>
static class Lots
{
    public static Random Of(string about, long time = 0) => new(BitConverter.ToInt32(MD5.HashData(Encoding.UTF8.GetBytes($"{about} {time}"))));

    /// <summary>Some time between the two, in milliseconds.</summary>
    public static long Between(this Random lot, TimeSpan least, TimeSpan most) => lot.NextInt64((long)least.TotalMilliseconds, (long)most.TotalMilliseconds);

    public static T? Any<T>(this Random lot, IReadOnlyList<T> all) => all.Count == 0 ? default : all[lot.Next(all.Count)];
}
