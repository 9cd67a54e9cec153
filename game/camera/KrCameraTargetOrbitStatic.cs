using Kr.Localization;

namespace Kr;

/// <summary>Circles around the machine and turns with it.</summary>
public class KrCameraTargetOrbitStatic : KrCameraTargetOrbit
{
    /// <summary>Degrees from the machine's heading at the beginning.</summary>
    public int startLookAngle = 90;

    /// <summary>The highest of these stays in the picture: the view rises and draws back with it.</summary>
    public Transform[] highParts = [];

    /// <summary>Share of the usual distance that is seen above the target, below the instructions.</summary>
    private const float RoomAbove = 0.34f;

    /// <summary>The share of what is missing above that the view rises; for the rest it draws back.</summary>
    private const float Lift = 0.75f;

    /// <summary>Metres of steel above the point that stands for a part.</summary>
    private const float PartSize = 1.2f;

    private Vector3 startPos;
    private float rise;

    // Both are measured from the machine's heading.
    private float lookAngleStaticOrbit, targetLookAngle;

    public KrCameraTargetOrbitStatic() => cameraName = KrText.CameraTargetOrbitStatic;

    public override bool AllowLookAt => false;

    public override int GetOrder() => 4;

    public override float DrawBack => rise * (1 - Lift) / RoomAbove;

    public override void InitComponent() => startPos = Transform.LocalPosition;

    public override void SetActive()
    {
        RiseWithParts();
        lookAngleStaticOrbit = targetLookAngle = startLookAngle;
        SnapTo(ForwardYaw + lookAngleStaticOrbit);
    }

    public override void UpdateCamera(float deltaTime)
    {
        RiseWithParts();
        lookAngleStaticOrbit = KrGlide.LerpAngle(lookAngleStaticOrbit, targetLookAngle, lookSmoothing * deltaTime);
        Manager.TargetLookAngle = lookAngleStaticOrbit + ForwardYaw;
        Manager.EvalTilt(lerp: true);
        Manager.SetLookAngle();
        Place(deltaTime);
    }

    private void RiseWithParts()
    {
        if (highParts.Length == 0) return;
        Transform.LocalPosition = startPos;
        float from = Transform.Position.Y + UsualZoom * RoomAbove - PartSize;
        rise = 0;
        foreach (Transform part in highParts) rise = MathF.Max(rise, part.Position.Y - from);
        Transform.LocalPosition = startPos + Vector3.UnitY * (rise * Lift);
    }

    protected override void TurnBy(float pan) => targetLookAngle += pan * panSpeed;
}
