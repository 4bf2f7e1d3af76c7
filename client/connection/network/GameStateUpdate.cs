namespace Brindlecove;

/// <summary>
/// A change that the player sees before the server has agreed to it. It belongs to a request: see
/// <see cref="UWSNetworkManager.AddToUnrespondedUpdate"/>.
/// </summary>
public abstract class GameStateUpdate
{
    /// <summary>The tag of the request.</summary>
    public string tag = "";

    public int change;

    public abstract void Undo();
    public abstract void Update();
}

/// <summary>The level follows the player record that the server pushes.</summary>
public sealed class LevelUpdate : GameStateUpdate
{
    public override void Undo() { }
    public override void Update() { }
}

/// <summary>The strength is counted anew whenever something changes it.</summary>
public sealed class StrengthUpdate : GameStateUpdate
{
    public override void Undo() { }
    public override void Update() { }
}
