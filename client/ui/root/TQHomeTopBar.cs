using Engine;

namespace Brindlecove;

/// <summary>The player's battle team on the town's bar, an icon for each place.</summary>
public sealed class TQHomeTopBar : Component
{
    public List<TQGoonCircleIcon> icons = [];

    // Who comes back from a battle may be hurt, and nothing is heard here while it lasts.
    protected override void OnEnable() => Refresh();

    protected override void OnStart() => Refresh();

    protected override void Listen()
    {
        Hear(ref TQActionManager.Goon.OnTeamChanged, Refresh);
        Hear(ref TQActionManager.Scene.OnCity, Refresh);
    }

    void Refresh()
    {
        if (TQMonsterManager.instance?.userTeam is not { } team) return;
        for (var i = 0; i < icons.Count && i < team.Length; i++) icons[i].Init(team[i]);
    }
}
