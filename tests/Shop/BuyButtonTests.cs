/*
 * Clicks a buy button for cash, oil and gems and checks that it calls back with its cost and plays
 * the one sound of that resource, while a locked button does neither.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Shop;

public class BuyButtonTests : GameTest
{
    [Theory]
    [InlineData(ResourceType.Cash, true, TQSoundManager.useCash)]
    [InlineData(ResourceType.Oil, true, TQSoundManager.useOil)]
    [InlineData(ResourceType.Gems, true, TQSoundManager.useGems)]
    [InlineData(ResourceType.Cash, false, null)]
    public void What_is_paid_is_heard(ResourceType type, bool isUnlocked, string? sound)
    {
        _ = UiRoot.Instance;
        var button = new TQBuyButton();
        var paid = 0;
        button.Init(isUnlocked, type, 500, (_, cost) => paid += cost);
        var heard = new List<string>();
        Sound.Played += Note;
        button.OnBuyClicked();
        // The event outlives this button, so the handler is taken off again.
        Sound.Played -= Note;
        Assert.Equal(isUnlocked ? 500 : 0, paid);
        Assert.Equal(sound is null ? [] : [sound], heard);

        void Note(string clip, float volume) => heard.Add(clip);
    }
}
