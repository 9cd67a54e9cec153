using Kr.Localization;

namespace Kr;

/// <summary>Circles around the machine and turns with it.</summary>
public class KrCameraTargetOrbitStatic : KrCameraTargetOrbit
{
    /// <summary>Degrees from the machine's heading at the beginning.</summary>
    public int startLookAngle = 90;

    // From the machine's heading, too.
    private float lookAngleStaticOrbit, targetLookAngle;

    public KrCameraTargetOrbitStatic() => cameraName = KrText.CameraTargetOrbitStatic;

    public override bool AllowLookAt => false;

    public override int GetOrder() => 4;

    public override void SetActive()
    {
        lookAngleStaticOrbit = targetLookAngle = startLookAngle;
        SnapTo(ForwardYaw + lookAngleStaticOrbit);
    }

    public override void UpdateCamera(float deltaTime)
    {
        lookAngleStaticOrbit = KrGlide.LerpAngle(lookAngleStaticOrbit, targetLookAngle, lookSmoothing * deltaTime);
        Manager.TargetLookAngle = lookAngleStaticOrbit + ForwardYaw;
        Manager.EvalTilt(lerp: true);
        Manager.SetLookAngle();
        Place(deltaTime);
    }

    protected override void TurnBy(float pan) => targetLookAngle += pan * panSpeed;
}
