/*
 * Shows the looks of skills on pages that need no battle: auras around a figure, banners with
 * meters and a shield, the descriptions of skills, and emblems that fly from one unit to another.
 * Looks and Entrances both walk through the same list of names, from which they form the names of
 * auras and icons. Banners and Info put their nodes together first and fill them a moment later
 * through After, while Entrances runs its steps on the skill manager it places in the page.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;
using Element = Com.Sorvik.Proto.Element;

namespace Brindlecove.App;

/// <summary>What is seen of skills, without a battle around them.</summary>
static class SkillPages
{
    /// <summary>
    /// The order decides what is seen where: SkillLooks shows the first 12 of these 23 names,
    /// SkillLooks2 the other 11, so a 25th name would need a third page.
    /// </summary>
    static readonly string[] lasting =
    [
        "roidrage", "momentum", "bloodrage", "thickskin", "insurance", "critical", "evade", "counterstrike", "shallowgrave", "confusion", "righthook", "stun",
        "poisonpowder", "poisonskewer", "chill", "curse", "staticfield", "flamestrike", "hammertime", "takeaim", "energize", "blindinglight", "knockout",
    ];

    [Page("SkillLooks", 0), Page("SkillLooks2", 12)]
    public static Node Looks(int first)
    {
        var page = new Node("Looks") { Components = { new Panel(), new ColorBox { Width = 4000, Height = 640, Color = Color.Hex(0x8ed85a) } } };
        // Stops at 12 figures or at the end of the list, whichever comes first; with first = 12
        // the last one is i = 10.
        for (var i = 0; i < 12 && first + i < lasting.Length; i++)
        {
            // One aura is drawn behind the figure and one before it, which is why the figure's
            // node stands between theirs among the children; both are shown the same name.
            var (behind, before) = (new SkillAura { IsBehind = true }, new SkillAura());
            var name = $"skill{lasting[first + i]}";
            // Two rows of six, 188 apart: i = 7 is the second in the lower row, at (-282, -270).
            // The label drops the five letters of "skill" from the name again.
            page.Children.Add(new Node(name)
            {
                Place = new(-470 + i % 6 * 188, i < 6 ? 40 : -270),
                Children = { new Node { Components = { behind } }, new Node { Scale = new(0.62f, 0.62f, 1), Components = { new Figure("timbrute") } }, new Node { Components = { before } }, new Label(name[5..], Styles.Number) { Place = new(0, -22) } },
            });
            behind.Show(name);
            before.Show(name);
        }
        return page;
    }

    /// <summary>Banners, meters, and the bubble of a shield.</summary>
    [Page("SkillBanners")]
    public static Node Banners()
    {
        var yours = new PZSkillAnimator { Place = new(-368, -260) };
        var theirs = new PZSkillAnimator { enemy = true, Place = new(-190, 80) };
        var meter = new PZSkillIndicator { Place = new(-528, 189) };
        var other = new PZSkillIndicator { enemy = true, Place = new(-27, 189) };
        var (shield, number) = (new PZTweenShield { Place = new(280, 0) }, new PZShieldLabel { Place = new(280, 60) });
        var page = new Node("Banners") { Components = { new Panel(), new ColorBox { Width = 4000, Height = 640, Color = Color.Hex(0x8ed85a) } }, Children = { meter, other, yours, theirs, shield, number } };
        // Waits 0.1 seconds so that the widgets are filled when the page stands, not while it is
        // still being put together.
        meter.After(0.1f, () =>
        {
            shield.BringIn();
            number.Set(120);
            // One made-up skill feeds both meters, so no static data has to be loaded for this
            // page. Its cost of 9 against the 5 points set below leaves the player's meter partly
            // filled.
            var skill = new SkillProto { SkillId = 1, Name = "Extra Padding", OrbCost = 9, ImgNamePrefix = "thickskin", SkillEffectDuration = 3, OffDesc = "Blocks $BONUS% of all damage for DURATION turns. Also very cosy.", DefDesc = "Hides coffee.", Properties = { new SkillPropertyProto { Name = "BONUS", SkillValue = 0.35f } } };
            meter.Init(skill, Element.Earth, SKillOwnerType.PLAYER);
            other.Init(skill, Element.Light, SKillOwnerType.ENEMY);
            meter.SetPoints(5);
            other.LockIndicator(1);
            yours.Animate(new() { ImagePrefix = "timbrute" }, null, "91 DMG BLOCKED", "Extra Padding");
            theirs.Animate(new() { ImagePrefix = "bulbeetle" }, null, "1.2x DMG", "Double Espresso", 2);
        });
        return page;
    }

    [Page("SkillInfo")]
    public static Node Info()
    {
        // Has to come before the skills are asked for by their ids below, since this page has no
        // town that would load the data.
        TQDataManager.instance.LoadStaticData(Content.Load(ServerOptions.ShippedContent).Data);
        // Both skill buttons share this one label, so the text of one takes the place of the
        // other's.
        var description = new Label("", Styles.Body) { Place = new(-150, -40), Width = 360, Wraps = true };
        var attack = new TQSkillInfo { skillType = TQSkillInfo.SKILL_TYPE.OFFENSIVE, description = description, Place = new(-280, 100) };
        var defence = new TQSkillInfo { skillType = TQSkillInfo.SKILL_TYPE.DEFENSIVE, description = description, otherSkill = attack, Place = new(-20, 100) };
        // The two refer to each other, and attack was made before defence existed, so this half of
        // the link is set afterwards.
        attack.otherSkill = defence;
        var offer = new TQSetSkillInformation { Place = new(340, 40) };
        var page = new Node("Info") { Components = { new Panel(), new ColorBox { Width = 4000, Height = 640, Color = Styles.Cream } }, Children = { attack, defence, description, offer } };
        attack.After(0.1f, () =>
        {
            attack.Init(251, true);
            defence.Init(81, false);
            offer.Init(TQDataManager.instance.Get<SkillProto>(191)!, new() { MonsterElement = Element.Fire }, isDefensive: false);
        });
        return page;
    }

    /// <summary>One skill after the other shows itself and goes to the enemy.</summary>
    [Page("SkillEntrances")]
    public static Node Entrances()
    {
        var skills = new PZSkillManagerNew();
        // These units are components of the nodes below; the emblems start at yours and fly to the
        // chest of theirs.
        var (yours, theirs) = (new PZCombatUnit(), new PZCombatUnit { isEnemy = true });
        var page = new Node("Entrances")
        {
            Components = { new Panel(), new ColorBox { Width = 4000, Height = 640, Color = Color.Hex(0x8ed85a) } },
            Children =
            {
                new Node { Place = new(120, -150), Components = { theirs }, Children = { new Node { Components = { new Figure("bulbeetle") } } } },
                new Node { Place = new(-260, -250), Components = { yours }, Children = { new Node { Components = { new Figure("timbrute") } } } },
                new Node("Skills") { Components = { skills } },
            },
        };
        skills.Run(Steps());
        return page;

        IEnumerator<Wait> Steps()
        {
            // Goes through the list once and then ends: 23 names at 1.5 seconds make about 35
            // seconds.
            foreach (var name in lasting)
            {
                skills.ShowEmblem($"{name}icon", yours, SkillAuras.On(theirs).Chest);
                yield return Wait.Seconds(1.5f);
            }
        }
    }
}
