using Engine;

namespace Brindlecove;

/// <summary>A flip-book: shows one picture after the other on the sprite it is on, backwards for a rate below 0.</summary>
public sealed class TQTextureAnimaiton : Component, IUpdate
{
    public List<Art> frames = [];

    /// <summary>Frames a second.</summary>
    public int framerate = 20;
    public bool ignoreTimeScale = true;

    double mUpdate;
    int mIndex;

    double Now => ignoreTimeScale ? Time.RealNow : Time.Now;

    protected override void OnStart()
    {
        if (framerate >= 1) mUpdate = Now + 1.0 / framerate;
    }

    void IUpdate.Update()
    {
        if (framerate == 0 || frames.Count == 0 || Now <= mUpdate) return;
        mIndex = (mIndex + (framerate > 0 ? 1 : frames.Count - 1)) % frames.Count;
        mUpdate = Now + Math.Abs(1.0 / framerate);
        Node.Get<Sprite>()?.Art = frames[mIndex];
    }
}
