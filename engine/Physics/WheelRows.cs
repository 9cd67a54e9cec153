using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Kr.Engine;

/// <summary>
/// The solver's side of a wheel. Suspension, tyre and brake are solved against the body under the wheel instead of pushing from
/// outside, so a braked machine stands still on a slope and stiff springs stay stable.
/// </summary>
internal sealed class WheelRows : SolverConstraint
{
    private const float BumpStop = 20;                // times as stiff as the spring, past the end of the travel
    private const float StopTime = 0.1f;              // a wheel that is driven far into something comes out this slowly, not like a shot
    private const float DeepestStop = 0.1f;
    // times the spring's force at full travel: an edge met at speed gives a jolt, not a wall
    private const float MostLoad = 5;

    public Wheel Wheel = null!;

    private struct Row
    {
        public JVector Dir, ArmA, ArmB, AngularA, AngularB;
        public float Mass, Impulse;
    }

    private const float MostPush = 0.5f;              // metres per second with which a low edge pushes a wheel out again

    private Row normal, forward, side, stop;
    private float gamma, bias, brake, brakeLimit, massA, massB, inverseInertia, grip, sideGamma, mostNormal;
    private bool isSliding;

    public override void Prepare(ref RigidBodyData a, ref RigidBodyData b, float h, float step)
    {
        inverseInertia = 1 / Wheel.Inertia;
        brakeLimit = Wheel.BrakeTorque * h;
        brake = Math.Clamp(brake, -brakeLimit, brakeLimit);
        Wheel.AngularVelocity += (Wheel.DriveTorque * h + brake) * inverseInertia;
        if (!Wheel.IsGrounded)
        {
            normal.Impulse = forward.Impulse = side.Impulse = stop.Impulse = 0;
            Wheel.Compression = Wheel.Load = 0;
            Wheel.TyreForce = Wheel.GroundVelocity = default;
            return;
        }

        massA = a.InverseMassVector.X;
        massB = b.InverseMassVector.X;
        JVector n = Wheel.ContactNormal;
        JQuaternion facing = b.Orientation * (JQuaternion)Wheel.Facing;
        JVector top = b.Position + JVector.Transform(Wheel.Mount - Wheel.Chassis!.SolverCenter, b.Orientation);
        JVector up = facing.GetBasisY();
        float slope = MathF.Max(up * n, 0.2f), length = (top - (JVector)Wheel.ContactPoint) * n / slope;
        Wheel.Compression = Wheel.SuspensionDistance + Wheel.Radius / slope - length;

        JVector point = top - up * length;
        (float sin, float cos) = MathF.SinCos(Wheel.SteerAngle * (MathF.PI / 180));
        JVector heading = JVector.Transform(new JVector(sin, 0, cos), facing), across = JVector.Normalize(n % heading);
        Set(ref normal, n, point, ref a, ref b);
        Set(ref forward, across % n, point, ref a, ref b);
        Set(ref side, across, point, ref a, ref b);
        if (Wheel.StopDepth > 0) Set(ref stop, Wheel.StopNormal, point, ref a, ref b);
        else stop.Impulse = 0;
        SetSpring(h);
        // Without this, wheels that once pushed against each other would go on doing so for ever.
        float stiffness = Wheel.CorneringStiffness * MathF.Max(Wheel.Load, 1);
        sideGamma = MathF.Abs(Wheel.GroundVelocity.Y) / (stiffness * h);

        grip = isSliding ? Wheel.SlidingGrip : 1;
        Wheel.Load = normal.Impulse / h;
        Wheel.TyreForce = new Vector2(side.Impulse, forward.Impulse) / h;
        Apply(in normal, normal.Impulse, ref a, ref b);
        Apply(in forward, forward.Impulse, ref a, ref b);
        Apply(in side, side.Impulse, ref a, ref b);
        if (stop.Impulse > 0) Apply(in stop, stop.Impulse, ref a, ref b);
        Wheel.AngularVelocity -= forward.Impulse * Wheel.Radius * inverseInertia;
    }

    /// <summary>Spring and damper taken at the end of the substep.</summary>
    private void SetSpring(float h)
    {
        float past = Math.Clamp(Wheel.Compression - Wheel.SuspensionDistance, 0, DeepestStop);
        float stop = past > 0 ? Wheel.SpringRate * (BumpStop - 1) : 0;
        float force = Wheel.SpringRate * MathF.Min(Wheel.Compression, Wheel.SuspensionDistance + past) + stop * past
            + Wheel.AddedSpringForce;
        float sum = Wheel.DamperRate + stop * StopTime + h * (Wheel.SpringRate + stop);
        mostNormal = MostLoad * Wheel.SpringRate * Wheel.SuspensionDistance * h;
        gamma = 1 / (h * sum);
        bias = -force / sum;
    }

    public override void Iterate(ref RigidBodyData a, ref RigidBodyData b)
    {
        if (!Wheel.IsGrounded)
        {
            Brake(Math.Clamp(brake + (Wheel.BrakeTarget - Wheel.AngularVelocity) * Wheel.Inertia, -brakeLimit, brakeLimit) - brake);
            return;
        }

        float old = normal.Impulse;
        normal.Impulse = Math.Clamp(old - (Speed(in normal, ref a, ref b) + bias + gamma * old) / (normal.Mass + gamma), 0, mostNormal);
        Apply(in normal, normal.Impulse - old, ref a, ref b);

        float sideways = Speed(in side, ref a, ref b), along = Speed(in forward, ref a, ref b);
        SolveTyre(along - Wheel.AngularVelocity * Wheel.Radius, sideways, out float newForward, out float newSide, out double brakeMove);
        Apply(in forward, newForward - forward.Impulse, ref a, ref b);
        Apply(in side, newSide - side.Impulse, ref a, ref b);
        Wheel.AngularVelocity -= (newForward - forward.Impulse) * Wheel.Radius * inverseInertia;
        forward.Impulse = newForward;
        side.Impulse = newSide;
        Brake((float)brakeMove);
        if (Wheel.StopDepth > 0) HoldAtStop(ref a, ref b);
        Wheel.GroundVelocity = new Vector2(Speed(in side, ref a, ref b), Speed(in forward, ref a, ref b));
    }

    /// <summary>It only ever pushes outwards, and softly: a machine that was put down in it isn't thrown.</summary>
    private void HoldAtStop(ref RigidBodyData a, ref RigidBodyData b)
    {
        const float Slack = 0.02f, PerSecond = 5;
        float outwards = Math.Clamp((Wheel.StopDepth - Slack) * PerSecond, 0, MostPush), old = stop.Impulse;
        stop.Impulse = MathF.Max(0, old - (Speed(in stop, ref a, ref b) - outwards) / stop.Mass);
        Apply(in stop, stop.Impulse - old, ref a, ref b);
    }

    /// <summary>
    /// Tyre along the heading and brake are solved as a pair: a light wheel between a heavy chassis and a strong brake
    /// would otherwise need hundreds of iterations.
    /// </summary>
    private void SolveTyre(double slip, float sideways, out float newForward, out float newSide, out double brakeMove)
    {
        float r = Wheel.Radius, limit = normal.Impulse * grip;
        float forwardLimit = MathF.Max(limit * Wheel.ForwardGrip, 1e-9f), sideLimit = MathF.Max(limit * Wheel.SidewaysGrip, 1e-9f);
        double k11 = forward.Mass + r * r * inverseInertia, k12 = -r * inverseInertia, k22 = inverseInertia;
        double r1 = -slip, r2 = Wheel.BrakeTarget - Wheel.AngularVelocity, det = k11 * k22 - k12 * k12;
        double f = (k22 * r1 - k12 * r2) / det, t = (k11 * r2 - k12 * r1) / det;
        brakeMove = BrakeWithin(t);
        if (brakeMove != t) f = (r1 - k12 * brakeMove) / k11;
        double tyreMove = Math.Clamp(forward.Impulse + f, -forwardLimit, forwardLimit) - forward.Impulse;
        if (tyreMove != f) brakeMove = BrakeWithin((r2 - k12 * tyreMove) / k22);

        newForward = forward.Impulse + (float)tyreMove;
        newSide = side.Impulse - (sideways + sideGamma * side.Impulse) / (side.Mass + sideGamma);
        isSliding = Used(newForward / forwardLimit, newSide / sideLimit) > 1;
        if (!isSliding) return;
        // Sliding friction points against the slip. One common step for both directions keeps it so;
        // separate ones would favour the sideways grip and a track could not turn on the spot.
        newForward = forward.Impulse - (float)(slip / k11);
        newSide = side.Impulse - (float)(sideways / k11);
        float used = Used(newForward / forwardLimit, newSide / sideLimit);
        if (used > 1)
        {
            newForward /= used;
            newSide /= used;
        }
        brakeMove = BrakeWithin((r2 - k12 * (newForward - forward.Impulse)) / k22);
    }

    private double BrakeWithin(double change) => Math.Clamp(brake + change, -brakeLimit, brakeLimit) - brake;

    private static float Used(float along, float across) => MathF.Sqrt(along * along + across * across);

    private void Brake(float impulse)
    {
        brake += impulse;
        Wheel.AngularVelocity += impulse * inverseInertia;
    }

    private void Set(ref Row row, in JVector dir, in JVector point, ref RigidBodyData a, ref RigidBodyData b)
    {
        row.Dir = dir;
        row.ArmA = (point - a.Position) % dir;
        row.ArmB = (point - b.Position) % dir;
        row.AngularA = JVector.Transform(row.ArmA, a.InverseInertiaWorld);
        row.AngularB = JVector.Transform(row.ArmB, b.InverseInertiaWorld);
        row.Mass = massA + massB + row.ArmA * row.AngularA + row.ArmB * row.AngularB;
    }

    private static float Speed(in Row row, ref RigidBodyData a, ref RigidBodyData b) =>
        row.Dir * (b.Velocity - a.Velocity) + row.ArmB * b.AngularVelocity - row.ArmA * a.AngularVelocity;

    private void Apply(in Row row, float impulse, ref RigidBodyData a, ref RigidBodyData b)
    {
        a.Velocity -= row.Dir * (impulse * massA);
        b.Velocity += row.Dir * (impulse * massB);
        a.AngularVelocity -= row.AngularA * impulse;
        b.AngularVelocity += row.AngularB * impulse;
    }
}
