using Engine;

namespace Brindlecove;

/// <summary>Loads the town beside what runs, and shows on a bar how far it is.</summary>
public sealed class TQSceneLoader(TQFillBar progressBar) : Component, IUpdate
{
    SceneLoad? sceneLoadingOperation;

    protected override void OnStart()
    {
        progressBar.fill = 0;
        sceneLoadingOperation = Scenes.Add(TQSceneManager.TownSceneName);
    }

    void IUpdate.Update()
    {
        if (sceneLoadingOperation is { } load) progressBar.fill = load.Progress;
    }
}
