namespace Kr;

// Whether houses hide a crane or what it lifts.
public partial class KrCameraManager
{
    /// <summary>Whether the camera, once it has come to rest in this direction, sees its target and another place.</summary>
    /// <param name="yaw">In degrees.</param>
    /// <param name="turned">Degrees from the direction for which the target was placed.</param>
    internal bool WouldSee(Vector3 place, float yaw, float turned)
    {
        if (!collisionCheckActive || !cameraCollision) return true;
        cameraCollision.SeesThrough = false;
        float tilt = HoldTilt(targetTiltAngle + CurrentTarget!.Lean), distance = Distance(zoomDistanceTarget);
        Vector3 shown = OverEarth(CurrentTarget.Middle + Vector3.Transform(WayBack * lookBack, Turn.Euler(0, turned, 0)));
        Vector3 eye = shown - Vector3.Transform(Vector3.UnitZ * distance, Turn.Euler(tilt, yaw, 0));
        return !cameraCollision.IsHidden(place, eye, CurrentTarget.machine) && CameraRise.ShareOfWay(shown, yaw, tilt, distance) == 1;
    }
}
