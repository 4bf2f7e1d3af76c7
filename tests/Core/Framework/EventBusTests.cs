/*
 * Checks the events that TQActionManager groups under UI, Scene and Controls. Handlers are added
 * with += on a field or an indexed slot and called through ?.Invoke, since a slot without handlers
 * may be null. The tests cover that slots are separate, that GameState.Reset empties them, and
 * that calling them creates no garbage.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Tests.Core.Framework;

public class EventBusTests : GameTest
{
    [Fact]
    public void Each_resource_has_its_own_event_and_others_have_none()
    {
        var heard = new List<string>();
        // Every enum value is subscribed and then called, so a value without an event of its own
        // simply leaves no line in the list. The text holds the type it was subscribed for, which
        // would show a slot shared by two types.
        foreach (var type in Enum.GetValues<ResourceType>()) TQActionManager.UI.OnChangeResource[type] += amount => heard.Add($"{type} {amount}");
        foreach (var type in Enum.GetValues<ResourceType>()) TQActionManager.UI.OnChangeResource[type]?.Invoke(5);
        Assert.Equal(["Cash 5", "Oil 5", "Gems 5", "GachaCredits 5"], heard);
    }

    [Fact]
    public void A_reset_takes_all_handlers_away()
    {
        var heard = 0;
        TQActionManager.Scene.OnCity += () => heard++;
        TQActionManager.Controls.OnTap[0] += _ => heard++;
        TQActionManager.UI.OnChangeResource[ResourceType.Gems] += _ => heard++;
        GameState.Reset();
        TQActionManager.Scene.OnCity?.Invoke();
        TQActionManager.Controls.OnTap[0]?.Invoke(new TCKTouchData(default));
        TQActionManager.UI.OnChangeResource[ResourceType.Gems]?.Invoke(1);
        Assert.Equal(0, heard);
    }

    [Fact]
    public void Telling_allocates_nothing()
    {
        var heard = 0;
        var touch = new TCKTouchData(default);
        for (var i = 0; i < 3; i++)
        {
            TQActionManager.Controls.OnTap[0] += _ => heard++;
            TQActionManager.UI.OnChangeResource[ResourceType.Cash] += _ => heard++;
        }
        // The first round lies outside the measurement, so that one-time costs of a first call are
        // not counted. Three handlers on two events make the 6.
        Tell();
        Assert.Equal(6, heard);
        Assert.Equal(0, Garbage.Of(() =>
        {
            for (var i = 0; i < 100; i++) Tell();
        }));

        void Tell()
        {
            TQActionManager.Controls.OnTap[0]?.Invoke(touch);
            TQActionManager.UI.OnChangeResource[ResourceType.Cash]?.Invoke(7);
        }
    }
}
