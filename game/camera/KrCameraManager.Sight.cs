namespace Kr;

// Whether houses hide what a crane lifts.
public partial class KrCameraManager
{
    /// <summary>Whether the camera, once it has come to rest in this direction, sees its target and the load.</summary>
    /// <param name="yaw">In degrees.</param>
    internal bool WouldSee(Vector3 load, float yaw)
    {
        if (!collisionCheckActive || !cameraCollision) return true;
        float tilt = HoldTilt(targetTiltAngle + CurrentTarget!.Lean), distance = zoomDistanceTarget + DrawBack;
        Vector3 eye = ShownPoint - Vector3.Transform(Vector3.UnitZ * distance, Turn.Euler(tilt, yaw, 0));
        return cameraCollision.SimpleCollision(load, eye) == 0 && CameraRise.ShareOfWay(ShownPoint, yaw, tilt, distance) == 1;
    }
}
