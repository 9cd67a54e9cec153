using System.Numerics;
using Jitter2.Dynamics;

namespace Kr.Engine;

// Finds the ground under the wheel before each step and ties the wheel to the body that it stands on.
public sealed partial class Wheel
{
    private const float SideRay = 0.6f;               // of the radius, ahead of and behind the axle
    private const float HighestGround = 0.5f;         // of the radius above the travel's top; what is higher is a wall and not ground

    private WheelRows? rows;
    private float turned;                             // degrees that the wheel has rolled, below 360

    /// <summary>The body that the wheel carries.</summary>
    internal Body? Chassis { get; private set; }

    /// <summary>Top of the travel and directions of the wheel in the chassis' space.</summary>
    internal Vector3 Mount { get; private set; }

    internal Quaternion Facing { get; private set; }

    internal float Inertia => 0.5f * Mass * Radius * Radius;

    protected internal override void OnEnable() => Physics.Wheels.Add(this);

    protected internal override void OnDisable()
    {
        Physics.Wheels.Remove(this);
        Release();
        Chassis = null;
        Ground = null;
        Compression = Load = AngularVelocity = 0;
        TyreForce = GroundVelocity = default;
    }

    private void Release()
    {
        if (rows is { IsValid: true }) Physics.World.Remove(rows);
        rows = null;
    }

    internal void BeforeStep()
    {
        Chassis = PhysicsNode.BodyAbove(Object);
        if (!Chassis)
        {
            Release();
            return;
        }
        if (DriveTorque != 0 || BrakeTarget != 0 && BrakeTorque > 0) Chassis.WakeUp();
        if (!Chassis.IsAwake) return;
        (Mount, Facing) = Physics.PoseWithin(Transform, Chassis.Transform, Vector3.Zero, Quaternion.Identity);
        FindGround();
        turned = (turned + AngularVelocity * Clock.Step * (180 / MathF.PI)) % 360;

        RigidBody under = Ground && Ground.Owner && Ground.Owner.Rigid is { } ground ? ground : Physics.Standing;
        if (rows is { IsValid: true } && rows.Body1 == under && rows.Body2 == Chassis.Rigid!) return;
        Release();
        rows = Physics.World.CreateConstraint<WheelRows>(under, Chassis.Rigid!);
        rows.Wheel = this;
    }

    /// <summary>
    /// Three rays stand for the round wheel: it rests on the ground below its axle, or on something higher just ahead or behind,
    /// so that it rolls up a kerb instead of jumping onto it.
    /// </summary>
    private void FindGround()
    {
        Vector3 origin = Chassis!.Position;
        Quaternion turn = Chassis.Rotation, own = turn * Facing * Turn.Euler(0, SteerAngle, 0);
        Vector3 top = origin + Vector3.Transform(Mount, turn), up = Vector3.Transform(Vector3.UnitY, own);
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, own);
        int mask = Physics.LayersMeeting(Object.Layer);
        float height = MathF.Sqrt(1 - SideRay * SideRay) * Radius, lowest = SuspensionDistance;
        Ground = null;
        for (int i = 0; i < 3; i++)
        {
            float offset = i == 0 ? 0 : i == 1 ? SideRay * Radius : -SideRay * Radius, rim = i == 0 ? Radius : height;
            if (!Physics.RaycastFrom(Chassis, top + ahead * offset, -up, lowest + rim, mask, out RayHit hit)) continue;
            float drop = hit.Distance - rim;          // of the axle below the top, if the wheel rests here
            if (i > 0 && drop > lowest - 0.02f * Radius || drop < -HighestGround * Radius) continue;
            lowest = drop;
            Ground = hit.Collider;
            ContactPoint = hit.Point;
            ContactNormal = i == 0 ? hit.Normal : Vector3.Normalize(up * rim - ahead * offset);
        }
    }
}
