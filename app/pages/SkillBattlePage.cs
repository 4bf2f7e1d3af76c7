/*
 * Puts a picker of skills over a battle from BattlePages. A tap on a choice hides the picker and
 * runs Start on the skill manager, which forces the skill on one side, fills its points and hands
 * over to Pass. Pass waits until the puzzle takes a move and then reports one without broken gems;
 * the "Pass" button runs the same routine by itself.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>
/// A battle in which either side starts any skill as soon as it is picked: <c>--page SkillBattle -e "tap enemy chill; film chill 4"</c>.
/// The picked skill acts like one that was filled by a move which broke nothing; "Pass" makes another such move.
/// </summary>
public static class SkillBattlePage
{
    const int Columns = 8;
    const float Cell = 60;

    [Page("SkillBattle")]
    public static Node Make()
    {
        var page = BattlePages.Make([9, 3, 30], [(92, 9), (21, 4)]);
        var list = new Widget { Name = "Picker", Size = new(Columns * Cell, 9 * Cell), Place = new(262, -20) };
        list.Children.Add(new ColorBox(Styles.Night) { Inset = -8, Radius = 20, Solid = true });
        // Skills that share an ImgNamePrefix are taken as one kind, and the first of them stands
        // for it, so a picture shows up at most once per side.
        var first = TQDataManager.instance.GetAll<SkillProto>().Values.GroupBy(skill => skill.ImgNamePrefix).Select(kind => kind.First()).ToArray();
        var place = 0;
        foreach (var owner in new[] { SKillOwnerType.PLAYER, SKillOwnerType.ENEMY })
        {
            foreach (var skill in first.Where(skill => PZSkillManagerNew.MakeSkill(skill.Type, owner) is not null)) list.Children.Add(Choice(skill, owner, place++));
            // Rounds up to the start of a row, so that the enemy's choices begin on a new line:
            // after 11 choices (11 + 7) / 8 * 8 gives 16, while 16 stays 16.
            place = (place + Columns - 1) / Columns * Columns;
        }
        page.Children.Add(new Panel
        {
            Name = "Skills", Depth = 50,
            Children =
            {
                list,
                new MenuButton("purple", "Skills") { Right = 100, Top = 2, Scale = 0.5f, OnClick = () => list.Node.Active = !list.Node.Active },
                new MenuButton("orange", "Pass") { Right = 220, Top = 2, Scale = 0.5f, OnClick = () => PZSkillManagerNew.Instance!.Run(Pass()) },
            },
        }.Node);
        return page;

        // Lays the choices out from the top left around the middle of the list: place 0 lands at
        // (-210, 240), and place 9, the second column of the second row, at (-150, 180).
        Button Choice(SkillProto skill, SKillOwnerType owner, int at) => new(owner == SKillOwnerType.PLAYER ? "activeskill" : "inactiveskill")
        {
            Name = $"{(owner == SKillOwnerType.PLAYER ? "yours" : "enemy")} {skill.ImgNamePrefix}", Size = new(Cell - 6, Cell - 6),
            Place = new((at % Columns + 0.5f) * Cell - Columns * Cell / 2, (4 - at / Columns) * Cell),
            Children = { new Sprite($"{skill.ImgNamePrefix}icon") { Size = new(42, 42) } },
            OnClick = () =>
            {
                list.Node.Active = false;
                PZSkillManagerNew.Instance!.Run(Start(skill, owner));
            },
        };
    }

    /// <summary>Gives one side this skill, fills it, and makes a move that breaks nothing.</summary>
    public static IEnumerator<Wait> Start(SkillProto skill, SKillOwnerType owner)
    {
        var (battle, skills) = (PZCombatManager.instance!, PZSkillManagerNew.Instance!);
        skills.ResetEverything();
        // The forced id is set after the reset and before both Init calls; the indicators come
        // last, as they are given the skills the battle holds by then.
        if (owner == SKillOwnerType.PLAYER) skills.forcePlayerSkill = skill.SkillId;
        else skills.forceEnemySkill = skill.SkillId;
        skills.InitEnemySkill(battle.enemyDefSkill);
        skills.InitPlayerSkill(battle.playerOffSkill);
        battle.playerSkillIndicator!.Init(battle.playerOffSkill, battle.activePlayer.monster!.monster.MonsterElement, SKillOwnerType.PLAYER);
        battle.enemySkillIndicator!.Init(battle.enemyDefSkill, battle.activeEnemy.monster!.monster.MonsterElement, SKillOwnerType.ENEMY);
        yield return Wait.Seconds(0.5f);
        // A passive skill gets no points and no move; the routine ends here.
        if (skill.ActivationType == SkillActivationType.Passive)
        {
            skills.ActivateEnemySkill();
            yield break;
        }
        if (owner == SKillOwnerType.PLAYER) battle.AddPlayerSkillPoint(skill.OrbCost);
        else battle.AddEnemySkillPoint(skill.OrbCost);
        yield return Wait.For(Pass());
    }

    static IEnumerator<Wait> Pass()
    {
        yield return Wait.Until(PassMove);
    }

    /// <summary>
    /// Serves as the condition of a wait and makes the move itself once it can: without a puzzle,
    /// or while swapLock is not 0, it does nothing and returns false to be asked again.
    /// </summary>
    static bool PassMove()
    {
        if (PZPuzzleManager.instance is not { swapLock: 0 }) return false;
        PZCombatManager.instance!.OnBreakGems(new int[6], 0);
        return true;
    }
}
