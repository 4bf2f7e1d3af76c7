using System.Text.Json.Serialization;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// One Zindle's skill in a battle. Each kind of skill is a class of its own: <see cref="SetUp"/> says when it does its work, and the operations
/// say what it does. What it knows lies in public fields, which are saved with the battle.
/// </summary>
public abstract partial class PZSkillController : Component
{
    public const string APPLY = "Apply", UPDATE = "Update";

    /// <summary>What a skill is told when its record does not know a property.</summary>
    const float UnknownProperty = 5;

    [JsonIgnore] public PZCombatUnit? ownerUnit;
    [JsonIgnore] public SkillProto skillData = new();

    /// <summary>When it does its work of a turn, and when it ends if no turns are left.</summary>
    public SkillTriggerPoint UpdateSkillTriggerPoint, DisableSkillTriggerPoint;
    public SKillOwnerType SkillOwner;

    /// <summary>Turns left.</summary>
    public int EffectDuration;

    public bool isActive;

    /// <summary>Its side gains no points while it runs.</summary>
    public bool shouldBeLocked;

    /// <summary>A skill of the player that goes on against the next enemy.</summary>
    public bool shouldPersist;

    /// <summary>The player's Zindle that an enemy's skill works on, or that has the skill.</summary>
    public string opponentUUid = "", ownerUUid = "";

    /// <summary>How often it was started, for skills that add up.</summary>
    public int stackUps;
    public int SavedInstanceID, skillID;

    /// <summary>What the banner says when it starts, and when it acts.</summary>
    public string SkillApplyText = "", SkillUpdateText = "";

    /// <summary>Its effect on a fighter.</summary>
    public string Skill_FX_Name = "";

    protected static PZCombatManager? cachedCombatManager => PZCombatManager.instance;
    protected static PZSkillManagerNew? Manager => PZSkillManagerNew.Instance;
    protected static PZCombatUnit? CurrentPlayer => cachedCombatManager?.activePlayer;
    protected static PZCombatUnit? CurrentEnemy => cachedCombatManager?.activeEnemy;

    protected bool IsEnemys => SkillOwner == SKillOwnerType.ENEMY;
    protected PZCombatUnit? Opponent => IsEnemys ? CurrentPlayer : CurrentEnemy;
    protected PZSkillAnimator? OwnerSkillAnimator => IsEnemys ? Manager?.enemySkillAnimator : Manager?.playerSkillAnimator;
    protected TurnIconOwner ownerTurnIcon => IsEnemys ? TurnIconOwner.ENEMY : TurnIconOwner.PLAYER;
    protected TurnIconOwner opponentTurnIcon => IsEnemys ? TurnIconOwner.PLAYER : TurnIconOwner.ENEMY;

    /// <summary>Its own side gains no points now.</summary>
    public bool KeepsMeterShut => isActive && shouldBeLocked;

    /// <param name="isPlayer">Whether the player's Zindle is the one that is hit.</param>
    protected bool OwnerHits(bool isPlayer) => isPlayer == IsEnemys;

    protected bool OwnerIsHit(bool isPlayer) => !OwnerHits(isPlayer);

    // What happens to it

    public virtual IEnumerator<Wait> InitSkill(SkillProto data, SKillOwnerType owner, PZCombatUnit? unit)
    {
        Prepare(data, owner, unit);
        yield return Wait.Frame;
    }

    /// <summary>Its side has spent a full meter on it.</summary>
    public virtual IEnumerator<Wait> SkillApply()
    {
        TQActionManager.Skill.OnSkillApplied?.Invoke(SkillOwner == SKillOwnerType.PLAYER);
        yield return Wait.Frame;
    }

    public virtual IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        EffectDuration--;
        yield return Wait.Frame;
    }

    public virtual IEnumerator<Wait> SkillDeactivate()
    {
        End();
        yield return Wait.Frame;
    }

    /// <summary>The player's Zindle was swapped. What clings to the one that left waits with it.</summary>
    public virtual IEnumerator<Wait> UpdateReferences()
    {
        if (HasFallen) End();
        else if (WaitsWithZindle) Rest();
        // Marks go by the Zindle that fights.
        HideIconEffect(TurnIconOwner.ENEMY);
        if (!WaitsWithZindle) HideIconEffect(TurnIconOwner.PLAYER);
        SetUids();
        if (isActive) RestoreVisual();
        yield return Wait.Frame;
    }

    /// <summary>What becomes of a hit.</summary>
    /// <param name="isPlayer">Whether the player's Zindle is the one that is hit.</param>
    public virtual int ModifyDamage(int damage, bool isPlayer) => damage;

    /// <summary>A gem has left the board, or has become something else.</summary>
    public virtual void GemRemoved(PZGem gem) => specialGems.Remove(gem);

    /// <summary>Shows again what lasts of it, after a swap or when a battle is resumed.</summary>
    public virtual void RestoreVisual() { }

    public virtual void DoSkillSpecificTasksOnLoad() { }

    // What a kind of skill says of itself

    /// <summary>Its points and what else makes this kind.</summary>
    protected virtual void SetUp() { }

    /// <summary>Everything it began is over.</summary>
    protected virtual void End() => isActive = false;

    protected void Points(SkillTriggerPoint update, SkillTriggerPoint disable) => (UpdateSkillTriggerPoint, DisableSkillTriggerPoint) = (update, disable);

    /// <summary>All but the wait of <see cref="InitSkill"/>.</summary>
    public void Prepare(SkillProto data, SKillOwnerType owner, PZCombatUnit? unit)
    {
        SetDefaultValues();
        (ownerUnit, skillData, SkillOwner) = (unit, data, owner);
        SetUids();
        SkillApplyText = MakeReadableText(owner, APPLY);
        SkillUpdateText = MakeReadableText(owner, UPDATE);
        Skill_FX_Name = "skill" + TQUtil.StripExtensions(data.ImgNamePrefix).ToLowerInvariant();
        SetUp();
    }

    public void SetDefaultValues()
    {
        specialGems.Clear();
        isActive = false;
        shouldBeLocked = shouldPersist = true;
        stackUps = 0;
        opponentUUid = "";
        Points(SkillTriggerPoint.NONE, SkillTriggerPoint.NONE);
    }

    public void SetUids()
    {
        if (IsEnemys) opponentUUid = CurrentPlayer?.monster?.monsterUUID ?? "";
    }

    public float GetSkillPropertyValue(string propertyName)
    {
        foreach (var property in skillData.Properties)
            if (property.Name == propertyName) return property.SkillValue;
        return UnknownProperty;
    }

    /// <summary>A property that counts something: its fraction does not matter.</summary>
    protected int Whole(string propertyName) => (int)GetSkillPropertyValue(propertyName);

    // Saved battles

    /// <param name="number">Tells it from the other skills of the battle.</param>
    public void DoTasksBeforeSaving(int number)
    {
        (SavedInstanceID, skillID) = (number, skillData.SkillId);
        specialGemPositions.Clear();
        foreach (var gem in specialGems) specialGemPositions.Add(new(gem.boardX, gem.boardY));
    }

    public void DoTasksAfterLoading()
    {
        ownerUnit = IsEnemys ? CurrentEnemy : CurrentPlayer;
        skillData = TQDataManager.instance.Get<SkillProto>(skillID) ?? skillData;
        specialGems.Clear();
        if (Board is not { } board) return;
        foreach (var (x, y) in specialGemPositions)
            if (x >= 0 && x < board.boardWidth && y >= 0 && y < board.boardHeight && board.board[x, y] is { } gem) specialGems.Add(gem);
    }

    public string MakeReadableText(SKillOwnerType owner, string messageType)
    {
        var text = SkillTexts.Readable(skillData, owner == SKillOwnerType.PLAYER ? skillData.ShortOffDesc : skillData.ShortDefDesc);
        return messageType == UPDATE ? text[(text.LastIndexOf('/') + 1)..] : text;
    }
}
