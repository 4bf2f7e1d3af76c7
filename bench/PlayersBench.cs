using Brindlecove.App;
using Com.Sorvik.Proto;

namespace Brindlecove.Bench;

/// <summary>
/// What a new player has when, and what he can do next: <c>players on</c> plays for two hours, <c>players daily</c> comes three times a day for two weeks, and
/// <c>players builder</c> never fights. A number behind it sets the days, another one the lots, and
/// a folder keeps the game, lessons and all, so that somebody can go on there by hand.
/// </summary>
static class PlayersBench
{
    const int VisitTakes = 25;

    public static void Run(string[] arguments)
    {
        var kind = arguments is [var name, ..] ? name : "daily";
        var days = arguments is [_, var count, ..] ? int.Parse(count) : kind == "on" ? 1 : 14;
        var folder = arguments is [_, _, _, var given] ? given : null;
        Life.Begin(hasStory: folder is not null, arguments is [_, _, var seed, ..] ? int.Parse(seed) : 1, folder);
        if (folder is not null) Pupil.Follow("Glimchick");
        Resident.Follow();
        Console.WriteLine("   day hall level |   cash    oil of purse  gems tokens | builders  next to build            | map Zindles  best team");
        Tell("start");
        for (var day = 0; day < days; day++)
            foreach (var hour in kind == "on" ? (double[])[0] : [0, 5, 12])
            {
                Life.PassTo(day + hour / 24);
                if (day + hour > 0) Life.Reopen();
                Resident.LookAfterTown();
                Tell("comes");
                Play(kind, kind == "on" ? 120 : VisitTakes);
                if (kind == "daily" && day > 1) Resident.Raid();
                Resident.LookAfterTown();
                Tell("leaves");
            }
        Console.WriteLine(string.Join(", ", Resident.Deeds.Select(static deed => $"{deed.Key} {deed.Value}")));
        foreach (var (what, (cash, oil, gems)) in Resident.Flows) Console.WriteLine($"{what,-20} {cash,10:N0} cash {oil,10:N0} oil {gems,6:N0} gems");
        foreach (var quest in TQQuestManager.instance!.currQuests) Console.WriteLine($"{quest.quest.Name}: {string.Join(", ", quest.quest.Jobs.Select(job => $"{job.Description} {quest.Record(job)?.Progress}/{job.Quantity}"))}");
        foreach (var error in Life.Errors.Take(10)) Console.WriteLine(error);
        Life.End();
    }

    static void Play(string kind, double minutes)
    {
        var (end, next) = (Life.Day + minutes / 1440, Life.Day + 15 / 1440.0);
        while (Life.Day < end)
        {
            // Whoever only builds waits a little for the next one, and whoever has nobody to send into a fight, too.
            if (kind == "builder" || !Resident.FightOn()) Life.PassTo(Life.Day + 2 / 1440.0);
            Resident.LookAfterTown();
            if (kind != "on" || Life.Day < next) continue;
            next += 15 / 1440.0;
            Tell("plays");
        }
    }

    static void Tell(string moment)
    {
        var (purse, room) = (TQResourceManager.resources, TQResourceManager.maxes);
        var plans = Resident.Plans();
        var next = plans.Count == 0 ? "nothing" : $"{plans[0].Level.structInfo.Name} {plans[0].Level.structInfo.Level} for {plans[0].Level.structInfo.BuildCost:N0} ({plans.Count})";
        Console.WriteLine($"{Life.Day,6:0.00} {TQBuildingManager.currTownHall!.StructInfo.Level,4} {TQWhiteboard.localUser!.Level,5} |{purse[ResourceType.Cash],7} {purse[ResourceType.Oil],6}"
            + $" {100 * purse[ResourceType.Cash] / room[ResourceType.Cash],3}%/{100 * purse[ResourceType.Oil] / room[ResourceType.Oil],3}% {purse[ResourceType.Gems],5} {purse[ResourceType.GachaCredits],6} | {TQBuildingManager.instance!.buildersAvailable} free  {next,-34} | {Resident.Levels,3} {TQMonsterManager.instance!.userMonsters.Count,4}   "
            + $"{string.Join(", ", TQMonsterManager.instance.userTeam.OfType<PZMonster>().Select(static zindle => $"{zindle.monster.DisplayName} {zindle.level}"))}  {moment}");
    }
}
