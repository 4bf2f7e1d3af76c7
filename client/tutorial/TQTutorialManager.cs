using Engine;

namespace Brindlecove;

[Pending("the tutorials")]
public sealed partial class TQTutorialManager : Component
{
    public static TQTutorialManager? instance;

    public const float enemyEnterJumpHeight = 1, enemyEnterJumpTime = 0.5f;

    public bool inTutorial;

    /// <summary>The player is being shown something, and the game holds back all else.</summary>
    public static bool IsOn => instance is { inTutorial: true };

    /// <summary>The enemies of the first battle have not walked in yet.</summary>
    public bool firstCombat;

    /// <summary>The one cell of the board whose gem may be moved in the first battle; any of them without one.</summary>
    public Vector2Int? GemToMovePos;

    /// <summary>The player has so many moves left, or somebody has fallen.</summary>
    public void TurnHappen(int turnsLeft) { }

    [Pending("the first run: new players go straight into their town")]
    public void StartBeginningTutorial()
    {
        Run(Steps());

        static IEnumerator<Wait> Steps()
        {
            yield return TQBuildingManager.instance!.RunLoadPlayerCity("", fromBeginning: true);
            TQActionManager.Scene.OnCity?.Invoke();
        }
    }

    /// <summary>The player has a name.</summary>
    public void OnUsernameEnter() { }

    /// <summary>The player's state has come anew, under this tag.</summary>
    public void OnStartupReceived(string tagString) { }

    /// <summary>The player's own town stands.</summary>
    public void OnLoadPlayerCityReceived() { }

    protected override void OnCreate()
    {
        instance = this;
        UiInput.Gate = this;
    }

    protected override void OnDestroy()
    {
        if (UiInput.Gate == this) UiInput.Gate = null;
    }
}
