using Kr.Localization;
using Kr.MachineSystem;

namespace Kr;

/// <summary>Follows a machine: swings behind it while it drives, and in front of it while it reverses.</summary>
public class KrCameraTargetVehicle : KrCameraTargetOrbit
{
    /// <summary>Seconds after the player's last turn of the view until it swings back.</summary>
    private const float Patience = 1;

    /// <summary>Degrees per second: faster than any machine turns, slow enough to watch.</summary>
    private const float FastestSwing = 120;

    /// <summary>km/h between which the view goes from the side to behind the machine.</summary>
    private const float WorkingSpeed = 18, RoadSpeed = 40;

    /// <summary>Shares of the camera's usual distance: what is enough, and by how much another side must be better.</summary>
    private const float EnoughRoom = 0.8f, MuchBetter = 0.15f;

    /// <summary>Seconds of reversing until the view swings to the front. Who only shunts keeps looking ahead.</summary>
    public float reverseCamStart = 2.5f;

    /// <summary>The body whose speed counts.</summary>
    public Body? targetRigidbody;

    public float drivingLookSmoothing = 5, reverseLerp = 1;

    /// <summary>Degrees per frame that the view leads into a curve at full steering.</summary>
    public float advancedSteerAngle;

    /// <summary>km/h below which the view stays as the player has turned it.</summary>
    public float camAlignAtSpeed = 5;

    /// <summary>
    /// Degrees by which the view looks past the machine's side, where its tool and the ground before it can be seen. On the road, at speed,
    /// the view comes to stand right behind it.
    /// </summary>
    public float fromSide;

    /// <summary>Metres by which the point looked at moves while driving, and how much of it by speed and by distance.</summary>
    public Vector3 pivotDrivingOffset;
    public Curve offsetSpeedImpact = new(), offsetZoomImpact = new();

    private float steerLookAngle;
    private KrVehicleBase? vehicleBase;
    private Vector3 startPos;
    private double lastPan;
    private float reversedFor;

    public KrCameraTargetVehicle()
    {
        cameraName = KrText.CameraTargetVehicle;
        lookSmoothing = 5;
    }

    /// <summary>km/h, negative backwards.</summary>
    public float TargetSpeed => targetRigidbody ? Vector3.Dot(targetRigidbody.Velocity, targetRigidbody.Transform.Forward) * 3.6f : 0;

    /// <summary>Past the side where there is room for the camera: machines are parked with their backs to a wall.</summary>
    protected override float UsualYaw
    {
        get
        {
            float forward = ForwardYaw, best = forward + fromSide, most = Manager.ShareOfRoom(best);
            if (most >= EnoughRoom) return best;
            foreach (float aside in (ReadOnlySpan<float>)[-fromSide, 70, -70, 110, -110])
            {
                float share = Manager.ShareOfRoom(forward + aside);
                if (share <= most + MuchBetter) continue;
                most = share;
                best = forward + aside;
            }
            return best;
        }
    }

    private float Steering => vehicleBase ? vehicleBase.data[KrInputChannel.Steer] * 0.0001f : 0;

    public override int GetOrder() => 0;

    public override void InitComponent()
    {
        vehicleBase = machine.driveType == KrMachineDriveType.Articulated
            ? machine.GetInChildren<KrVehicleBase>() : GetInParents<KrVehicleBase>();
        startPos = Transform.LocalPosition;
    }

    public override void UpdateCamera(float deltaTime)
    {
        Manager.TargetLookAngle = VehicleMovementAlignment(deltaTime);
        ShiftTarget(deltaTime);
        base.UpdateCamera(deltaTime);
    }

    /// <summary>The yaw to look along from now on.</summary>
    private float VehicleMovementAlignment(float deltaTime)
    {
        float yaw = Manager.TargetLookAngle, speed = TargetSpeed;
        if (KrInputManager.SinglePanActive || KrCameraManager.CameraControllActive)
        {
            lastPan = Clock.UnscaledNow;
            return yaw;
        }
        reversedFor = speed < -camAlignAtSpeed ? reversedFor + deltaTime : 0;
        if (MathF.Abs(speed) <= camAlignAtSpeed) return yaw;
        steerLookAngle = KrGlide.Lerp(steerLookAngle, Steering, 2 * deltaTime);
        float share = Math.Clamp((float)(Clock.UnscaledNow - Patience - lastPan), 0, 1);
        float aside = fromSide * (1 - KrMath.InverseLerp(WorkingSpeed, RoadSpeed, speed));
        float heading = reversedFor > reverseCamStart ? ForwardYaw + 180 - aside : ForwardYaw + aside;
        float from = yaw + steerLookAngle * advancedSteerAngle * MathF.Sign(speed);
        float turn = Turn.Difference(from, heading) * Math.Clamp(share * reverseLerp * deltaTime * drivingLookSmoothing, 0, 1);
        return from + Math.Clamp(turn, -FastestSwing * deltaTime, FastestSwing * deltaTime);
    }

    private void ShiftTarget(float deltaTime)
    {
        Vector3 shift = pivotDrivingOffset * offsetZoomImpact.Evaluate(Manager.ZoomDistance);
        Vector3 goal = KrGlide.Lerp(startPos, startPos + shift, offsetSpeedImpact.Evaluate(TargetSpeed));
        Transform.LocalPosition = KrGlide.Lerp(Transform.LocalPosition, goal, deltaTime);
    }
}
