namespace Kr;

// Whether houses hide a crane or what it lifts.
public partial class KrCameraManager
{
    /// <summary>Whether the camera, once it has come to rest in this direction, sees its target and another place.</summary>
    /// <param name="yaw">In degrees.</param>
    internal bool WouldSee(Vector3 place, float yaw)
    {
        if (!collisionCheckActive || !cameraCollision) return true;
        float tilt = HoldTilt(targetTiltAngle + CurrentTarget!.Lean), distance = Distance(zoomDistanceTarget);
        Vector3 eye = ShownPoint - Vector3.Transform(Vector3.UnitZ * distance, Turn.Euler(tilt, yaw, 0));
        return !cameraCollision.IsHidden(place, eye, CurrentTarget.machine) && CameraRise.ShareOfWay(ShownPoint, yaw, tilt, distance) == 1;
    }
}
