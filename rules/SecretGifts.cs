using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>A gift for whoever waits. The oldest comes first; its time runs from the moment the one before it was collected.</summary>
public static class SecretGifts
{
    public static UserSecretGiftProto? Next(IEnumerable<UserSecretGiftProto> held) => held.MinBy(gift => gift.CreateTime);

    /// <summary>Milliseconds.</summary>
    public static long Left(UserSecretGiftProto gift, long lastCollected, long now) => Math.Max(0, lastCollected + gift.SecsTillCollection * 1000L - now);
}
