using Com.Sorvik.Proto;
using Engine;
using EventType = Com.Sorvik.Proto.PersistentEventProto.Types.EventType;

namespace Brindlecove;

/// <summary>An event's pictures.</summary>
static class EventArt
{
    /// <summary>Who waits in an event breathes.</summary>
    public static TweenScale Breath => new() { To = new(1.03f, 0.96f, 1), Duration = 0.7f, Curve = Ease.InOutSine, Repeat = Repeat.PingPong, Enabled = true };

    extension(PersistentEventProto weekly)
    {
        /// <summary>fire, water, earth, light, dark</summary>
        public string ElementName => $"{weekly.MonsterElement}".ToLowerInvariant();

        /// <summary>What the names of its banners, tags and timers begin with.</summary>
        public string Look => weekly.MonsterElement switch
        {
            Element.Dark => "night",
            Element.Fire or Element.Water or Element.Earth or Element.Light => weekly.ElementName,
            _ => "grey",
        };

        /// <summary>Who is to be won there.</summary>
        public MonsterProto? Prize => TQDataManager.instance.GetAll<MonsterProto>().Values.FirstOrDefault(kind => kind.MonsterElement == weekly.MonsterElement && kind.MonsterGroup == (weekly.Type == EventType.Enhance ? "ViziRer" : "Scientist"));

        /// <summary>The name of that one's picture.</summary>
        public string Character => weekly.ElementName + (weekly.Type == EventType.Enhance ? "vizirer" : "scientisteventguy");

        public string Title => TQDataManager.instance.Get<FullTaskProto>(weekly.TaskId)?.Name ?? "";
    }
}
