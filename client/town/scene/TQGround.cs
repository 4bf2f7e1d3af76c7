using Engine;

namespace Brindlecove;

/// <summary>Turns the ground to the camera: what is below it in the tree has its place on the picture, to the side and up as it is seen.</summary>
public sealed class TQGround : Component
{
    protected override void Listen() => Hear(ref TQActionManager.Cam.OnCameraChangeOrientation, FaceCamera);

    protected override void OnStart() => FaceCamera();

    void FaceCamera() => Node.WorldRotation = TQGridManager.instance!.cityCamera!.Node.WorldRotation;
}
