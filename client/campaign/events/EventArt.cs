using Com.Sorvik.Proto;
using EventType = Com.Sorvik.Proto.PersistentEventProto.Types.EventType;

namespace Brindlecove;

/// <summary>The names of an event's pictures.</summary>
static class EventArt
{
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
        public string Character => weekly.ElementName + (weekly.Type == EventType.Enhance ? "vizirer" : "scientisteventguy");

        public string Title => TQDataManager.instance.Get<FullTaskProto>(weekly.TaskId)?.Name ?? "";
    }
}
