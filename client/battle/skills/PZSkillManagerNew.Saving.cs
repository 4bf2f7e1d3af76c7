/*
 * Turns the battle's skills into a PZCombatSkillSave and back. Skills point at each other through
 * tables, so saving writes each skill as its type and a JSON text, and the tables hold the skills'
 * SavedInstanceID in place of references. Load reads the texts into new components, maps each
 * number to its skill, refills the tables through that map, and only then lets the skills do their
 * own work after loading. It adds to the tables without clearing them, so they have to be empty
 * before, as ResetEverything leaves them.
 */
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Engine;

namespace Brindlecove;

public sealed partial class PZSkillManagerNew
{
    /// <summary>The public fields of a skill; what the engine knows of it is made anew.</summary>
    static readonly JsonSerializerOptions fields = new()
    {
        IncludeFields = true, RespectNullableAnnotations = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { WithoutProperties } },
    };

    /// <summary>The skills' part of a saved battle. It is written anew with each save, and read once when the battle is resumed.</summary>
    public PZCombatSkillSave savedState = new();

    /// <summary>
    /// Builds a whole new savedState; nothing of the last one is kept.
    /// </summary>
    public void SaveSkillsState()
    {
        var skills = Node.Components.OfType<PZSkillController>().ToArray();
        savedState = new()
        {
            // The turn goes on, and they with it.
            confusedPlayers = Copy(confusedPlayers), poisonedPlayers = Copy(poisonedPlayers), stunnedPlayers = Copy(stunnedPlayers),
            activeEnemyState = Combat?.activeEnemy is { } enemy ? new(enemy) : new(),
            enemyPoison = afflictions.EnemyPoison, enemyConfusion = afflictions.EnemyConfusion,
        };
        // The skills get numbers from 1, which leaves 0 for "no skill" below. With three skills on
        // the node they are handed 1, 2 and 3; if the enemy has none, 0 is written, and Load finds
        // nothing under it.
        for (var i = 0; i < skills.Length; i++)
        {
            // Has to come before the skill is serialised and before the tables below read
            // SavedInstanceID.
            skills[i].DoTasksBeforeSaving(i + 1);
            savedState.types.Add(skills[i].skillData.Type);
            // The runtime type is passed so that the fields of the derived skill are written too,
            // not only those of PZSkillController. Each pass adds one type and one text, because
            // Load pairs the two lists by position.
            savedState.controllerStrings.Add(JsonSerializer.Serialize(skills[i], skills[i].GetType(), fields));
        }
        foreach (var (uid, skill) in buffsAppliedToPlayer) savedState.buffsAppliedToPlayer.Add(uid, skill.SavedInstanceID);
        foreach (var (uid, skill) in nerfsAppliedToPlayer) savedState.nerfsAppliedToPlayer.Add(uid, skill.SavedInstanceID);
        savedState.skillsAppliedToEnemy.AddRange(skillsAppliedToEnemy.Select(skill => skill.SavedInstanceID));
        savedState.turnsRemaining.AddRange(turnsRemaining.Select(rested => new PZRemainingSkill(rested.uid, rested.turns, rested.appliedController?.SavedInstanceID ?? 0)));
        savedState.CurrentPlayerControllerInstanceID = playerController?.SavedInstanceID ?? 0;
        savedState.CurrentEnemyControllerInstanceID = enemyController?.SavedInstanceID ?? 0;
    }

    /// <summary>Takes up the skills of a saved battle; its fighters stand on the field already.</summary>
    public void Load()
    {
        // A skill that cannot be read is missing here, so table entries that name its number are
        // dropped below, and a current controller with that number becomes null.
        var skills = new Dictionary<int, PZSkillController>();
        foreach (var (type, text) in savedState.types.Zip(savedState.controllerStrings))
            if (Read(type, text) is { } skill) skills.TryAdd(skill.SavedInstanceID, skill);
        confusedPlayers.AddRange(savedState.confusedPlayers);
        poisonedPlayers.AddRange(savedState.poisonedPlayers);
        stunnedPlayers.AddRange(savedState.stunnedPlayers);
        foreach (var (uid, id) in savedState.nerfsAppliedToPlayer)
            if (skills.GetValueOrDefault(id) is { } skill) AddToPlayerNerfs(uid, skill);
        foreach (var (uid, id) in savedState.buffsAppliedToPlayer)
            if (skills.GetValueOrDefault(id) is { } skill) AddToPlayerBuffs(uid, skill);
        foreach (var id in savedState.skillsAppliedToEnemy)
            if (skills.GetValueOrDefault(id) is { } skill) AddSkillToEnemy(skill);
        // The saved entries themselves go on as live ones, once their numbers are turned back into
        // references. One whose skill is missing keeps a null controller and so matches no skill
        // in GetRemainingTurns.
        foreach (var rested in savedState.turnsRemaining) rested.appliedController = skills.GetValueOrDefault(rested.instanceID);
        turnsRemaining.AddRange(savedState.turnsRemaining);
        // InitPlayerSkill searches this list by ownerUUid, so a Zindle that comes back after the
        // load gets its running skill and not a fresh one.
        allCurrentPlayerControllers.AddRange(skills.Values.Where(skill => skill.SkillOwner == SKillOwnerType.PLAYER));
        playerController = skills.GetValueOrDefault(savedState.CurrentPlayerControllerInstanceID);
        enemyController = skills.GetValueOrDefault(savedState.CurrentEnemyControllerInstanceID);
        // A pass of its own, since a skill may look at the tables or at the current controllers,
        // which are all set by now.
        foreach (var skill in skills.Values)
        {
            skill.DoTasksAfterLoading();
            skill.DoSkillSpecificTasksOnLoad();
        }
        (afflictions.EnemyPoison, afflictions.EnemyConfusion) = (savedState.enemyPoison, savedState.enemyConfusion);
        ShowRunning(Combat?.activePlayer?.monster?.monsterUUID ?? "");
        if (Combat?.activeEnemy is { } enemy) savedState.activeEnemyState.UpdateEnemyState(enemy);
    }

    /// <summary>
    /// ConvertAll makes a new list, so adding to or clearing the live one leaves the save alone.
    /// The cast needs Copy to return the same kind as its entry, and throws otherwise.
    /// </summary>
    static List<T> Copy<T>(List<T> list) where T : PZAffliction => list.ConvertAll(entry => (T)entry.Copy());

    /// <summary>
    /// Of the player's skills, only the buff and the nerf of the given Zindle are shown; those of
    /// Zindles off the field stay in their tables unseen.
    /// </summary>
    void ShowRunning(string uid)
    {
        nerfsAppliedToPlayer.GetValueOrDefault(uid)?.RestoreVisual();
        buffsAppliedToPlayer.GetValueOrDefault(uid)?.RestoreVisual();
        foreach (var skill in skillsAppliedToEnemy) skill.RestoreVisual();
    }

    PZSkillController? Read(Com.Sorvik.Proto.SkillType type, string text)
    {
        // This skill is made only to learn its class, and then dropped. NONE passes both side
        // checks in MakeSkill, so CakeDrop, which gives null for PLAYER, still yields its class
        // here.
        if (MakeSkill(type, SKillOwnerType.NONE)?.GetType() is not { } kind) return null;
        // Node.Add makes the skill a component again, which is also how the next SaveSkillsState
        // finds it. A text of "null" gives no skill.
        try { return JsonSerializer.Deserialize(text, kind, fields) is PZSkillController skill ? Node.Add(skill) : null; }
        catch (JsonException error)
        {
            Log.Warn($"A saved skill cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>
    /// Runs for each type the serialiser meets, but trims only skills; the types of their fields
    /// keep their properties. AttributeProvider is a PropertyInfo for a property and a FieldInfo
    /// for a field, which tells them apart. The loop runs backwards because RemoveAt moves later
    /// entries down, and those have been checked already.
    /// </summary>
    static void WithoutProperties(JsonTypeInfo type)
    {
        if (!type.Type.IsAssignableTo(typeof(PZSkillController))) return;
        for (var i = type.Properties.Count - 1; i >= 0; i--)
            if (type.Properties[i].AttributeProvider is System.Reflection.PropertyInfo) type.Properties.RemoveAt(i);
    }
}
