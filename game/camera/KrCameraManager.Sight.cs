namespace Kr;

// Whether houses hide what a crane lifts.
public partial class KrCameraManager
{
    /// <summary>Metres below and beside the camera that have to be free: roofs and corners reach further than their solid boxes.</summary>
    private const float FreeBelow = 3, FreeBeside = 2;

    /// <summary>Whether the camera, once it has come to rest in this direction, sees its target and the load.</summary>
    /// <param name="yaw">In degrees.</param>
    internal bool WouldSee(Vector3 load, float yaw)
    {
        if (!collisionCheckActive || !cameraCollision) return true;
        Quaternion turn = Turn.Euler(HoldTilt(targetTiltAngle), yaw, 0);
        Vector3 target = ShownPoint, beside = Vector3.Transform(Vector3.UnitX * FreeBeside, turn);
        Vector3 eye = target - Vector3.Transform(Vector3.UnitZ * (zoomDistanceTarget + CurrentTarget!.DrawBack), turn);
        Vector3 low = eye - Vector3.UnitY * FreeBelow;
        return IsFree(target, low - beside) && IsFree(target, low + beside) && IsFree(load, eye);
    }

    private bool IsFree(Vector3 from, Vector3 to) => cameraCollision!.SimpleCollision(from, to) == 0;
}
