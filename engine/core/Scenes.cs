namespace Engine;

/// <summary>Scenes by name: trees that are built in the background, then added to the running ones or put in their place.</summary>
public static class Scenes
{
    static readonly Dictionary<string, Func<Node>> makers = [];
    static readonly List<Node> loaded = [];

    public static IReadOnlyList<Node> Loaded => loaded;

    /// <summary>The scene that new nodes of the game belong to.</summary>
    public static Node? Current { get; set; }

    /// <summary>Tells how a scene is built. The maker runs on a worker thread and must only build nodes.</summary>
    public static void Define(string name, Func<Node> make) => makers[name] = make;

    /// <summary>Builds a scene in the background and adds it to the running ones.</summary>
    public static SceneLoad Add(string name) => new(name, Make(name), replace: false);

    /// <summary>Builds a scene in the background, then destroys all others and shows it. Scenes still on their way in do not come any more.</summary>
    public static SceneLoad Replace(string name)
    {
        Replacements++;
        return new(name, Make(name), replace: true);
    }

    /// <summary>Builds a scene on the spot; for the first one, which is there before the first frame.</summary>
    public static void Open(string name) => Enter(makers[name](), replace: true);

    public static Node? Find(string name) => loaded.Find(scene => scene.Name == name);

    public static void Unload(Node scene)
    {
        loaded.Remove(scene);
        if (Current == scene) Current = loaded.Count > 0 ? loaded[^1] : null;
        scene.Destroy();
    }

    internal static int Replacements { get; private set; }

    internal static void Enter(Node scene, bool replace)
    {
        if (replace)
            foreach (var old in loaded.ToArray()) Unload(old);
        loaded.Add(scene);
        Current ??= scene;
        Game.Root.Children.Add(scene);
    }

    internal static void Reset()
    {
        loaded.Clear();
        makers.Clear();
        Current = null;
    }

    static Task<Node> Make(string name) =>
        makers.TryGetValue(name, out var make)
            ? Background.Run(make)
            : Task.FromException<Node>(new ArgumentException($"There is no scene called {name}"));
}

/// <summary>A scene on its way in.</summary>
public sealed class SceneLoad
{
    readonly Task<Node> building;

    internal SceneLoad(string name, Task<Node> building, bool replace)
    {
        this.building = building;
        var replacements = Scenes.Replacements;
        building.ContinueWith(task => Game.Post(() =>
        {
            if (task.IsCompletedSuccessfully)
            {
                if (replacements != Scenes.Replacements)
                {
                    task.Result.Destroy();
                    return;
                }
                Scene = task.Result;
                Scenes.Enter(Scene, replace);
            }
            else Log.Error($"The scene {name} could not be built", task.Exception);
            Done = true;
        }), TaskScheduler.Default);
    }

    /// <summary>The scene's root once it is in the tree; none when it could not be built.</summary>
    public Node? Scene { get; private set; }

    public bool Done { get; private set; }

    public float Progress => Done ? 1 : building.IsCompleted ? 0.9f : 0.5f;
}
