/*
 * Sets up an orbiting view that, on becoming active, goes to the farthest zoom, evaluates the tilt
 * without easing and snaps to 130 degrees from ForwardYaw, so nothing swings into place.
 */
using Kr.Localization;

namespace Kr;

/// <summary>Circles around a machine that is on show.</summary>
[Unused]
public class KrCameraTargetVehicleHall : KrCameraTargetOrbit
{
    private const float BeginsAt = 130;

    public KrCameraTargetVehicleHall() => cameraName = KrText.CameraTargetVehicleHall;

    public override bool AllowLookAt => false;

    protected override float VerticalPanFactor => 0.1f;

    public override int GetOrder() => -1;

    public override void SetActive()
    {
        Manager.ZoomDistance = zoomMax;
        Manager.EvalTilt(lerp: false);
        Manager.SnapTo(ForwardYaw + BeginsAt);
    }
}
