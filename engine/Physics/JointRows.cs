using Jitter2.Dynamics;
using Jitter2.LinearMath;
using static Kr.Engine.JointSettings;

namespace Kr.Engine;

/// <summary>
/// The solver's side of every joint, between the connected body (a) and the joint's own (b). All rows of a joint are solved together,
/// so that a hinge with a long arm on it needs far fewer iterations than separate constraints would.
/// </summary>
internal sealed partial class JointRows : SolverConstraint
{
    private const int LinearDriveRow = 6, AngularDriveRow = 7, Rows = 8;
    private const float Correction = 0.1f;            // part of a position error removed per step; 0.3 threw a truck off its legs
    private const float MaxCorrectionSpeed = 4;       // m/s or rad/s: a badly posed joint closes, it does not explode
    private const float WatchedDistance = 0.02f;      // a limit nearer than this is in the solver's view

    public JointSettings Settings = null!;

    private JVector anchorA, anchorB;                 // from the centres of mass, in body space
    private JQuaternion frameA, frameB;
    private float twist;                              // the angle about x, counted on past half a turn

    private struct Row
    {
        public JVector Dir, ArmA, ArmB;               // Jacobian: Dir for linear rows, ArmA and ArmB for rotation
        public JVector AngularA, AngularB;            // inverse inertia times ArmA and ArmB
        public double Bias, Gamma, Low, High, Impulse;
    }

    private readonly Row[] rows = new Row[Rows];
    private readonly int[] order = new int[Rows];     // locked rows first, then the bounded ones
    private int locked, count;
    private float massA, massB, rate;
    private bool hasInverse;                          // of a joint without any freedom, for the rest of this step

    public void Place(in JVector ownAnchor, in JVector connectedAnchor, in JQuaternion ownFrame, in JQuaternion connectedFrame)
    {
        anchorB = ownAnchor;
        anchorA = connectedAnchor;
        frameB = ownFrame;
        frameA = connectedFrame;
    }

    /// <summary>To be called before each step: masses may have changed.</summary>
    public void Begin() => hasInverse = false;

    /// <summary>Starts counting the angle anew from within half a turn of the zero.</summary>
    public void ResetTwist() => twist = 0;

    public void GetMotion(out JVector position, out float angleX)
    {
        Measure(ref Body1.Data, ref Body2.Data, out Pose pose);
        position = new JVector(pose.Lx, pose.Ly, pose.Lz);
        angleX = pose.Ax;
    }

    public override void ResetWarmStart()
    {
        for (int i = 0; i < Rows; i++) rows[i].Impulse = 0;
        if (!float.IsFinite(twist)) twist = 0;
    }

    private struct Pose
    {
        public JVector X, Y, Z;                       // joint axes, fixed to the connected body
        public JVector ArmA, ArmB, Offset;            // centre of mass to the own anchor; distance between the anchors
        public float Lx, Ly, Lz, Ax, Ay, Az;
        public readonly float this[int i] => i switch { 0 => Lx, 1 => Ly, 2 => Lz, 3 => Ax, 4 => Ay, _ => Az };
        public readonly JVector Axis(int i) => (i % 3) switch { 0 => X, 1 => Y, _ => Z };
    }

    private void Measure(ref RigidBodyData a, ref RigidBodyData b, out Pose p)
    {
        JQuaternion qa = a.Orientation * frameA, qb = b.Orientation * frameB;
        p.X = qa.GetBasisX();
        p.Y = qa.GetBasisY();
        p.Z = qa.GetBasisZ();
        JVector ra = JVector.Transform(anchorA, a.Orientation);
        p.ArmB = JVector.Transform(anchorB, b.Orientation);
        p.Offset = b.Position - a.Position + p.ArmB - ra; // difference of positions first: keeps precision far from the origin
        p.ArmA = ra + p.Offset;
        p.Lx = p.Offset * p.X;
        p.Ly = p.Offset * p.Y;
        p.Lz = p.Offset * p.Z;

        JQuaternion rotation = qa.Conjugate() * qb;
        float angle = 2f * MathF.Atan2(rotation.X, rotation.W);
        p.Ax = WithinLimits(twist + WrapAngle(angle - twist));
        JVector axis = rotation.GetBasisX();
        p.Ay = -MathF.Asin(Math.Clamp(axis.Z, -1f, 1f));
        p.Az = MathF.Asin(Math.Clamp(axis.Y, -1f, 1f));
    }

    /// <summary>The same angle from -π to π; it is rarely outside.</summary>
    private static float WrapAngle(float angle) => MathF.Abs(angle) <= MathF.PI ? angle : MathF.IEEERemainder(angle, MathF.Tau);

    /// <summary>A part that the game has put beyond half a turn has not come there the short way through its limit.</summary>
    private float WithinLimits(float angle)
    {
        const float Beyond = 0.2f;
        if (Settings.Motions[AngularX] != JointMotion.Limited) return angle;
        ref readonly Stop stop = ref Settings.Angular[0];
        if (angle < stop.Low - Beyond && angle + MathF.Tau <= stop.High + 0.01f) return angle + MathF.Tau;
        if (angle > stop.High + Beyond && angle - MathF.Tau >= stop.Low - 0.01f) return angle - MathF.Tau;
        return angle;
    }

    private static void SetRow(ref Row row, int motion, ref RigidBodyData a, ref RigidBodyData b, in Pose p)
    {
        JVector axis = p.Axis(motion);
        if (motion < AngularX) SetLinear(ref row, axis, ref a, ref b, p);
        else SetJacobian(ref row, JVector.Zero, axis, axis, ref a, ref b);
    }

    private static void SetLinear(ref Row row, in JVector dir, ref RigidBodyData a, ref RigidBodyData b, in Pose p) =>
        SetJacobian(ref row, dir, p.ArmA % dir, p.ArmB % dir, ref a, ref b);

    private static void SetJacobian(ref Row row, in JVector dir, in JVector armA, in JVector armB, ref RigidBodyData a, ref RigidBodyData b)
    {
        row.Dir = dir;
        row.ArmA = armA;
        row.ArmB = armB;
        row.AngularA = JVector.Transform(armA, a.InverseInertiaWorld);
        row.AngularB = JVector.Transform(armB, b.InverseInertiaWorld);
        row.Gamma = 0;
        row.Low = double.NegativeInfinity;
        row.High = double.PositiveInfinity;
    }

    private static double Speed(in Row row, ref RigidBodyData a, ref RigidBodyData b) =>
        row.Dir * (b.Velocity - a.Velocity) + row.ArmB * b.AngularVelocity - row.ArmA * a.AngularVelocity;

    public override void Prepare(ref RigidBodyData a, ref RigidBodyData b, float h, float step)
    {
        rate = Correction / step;
        massA = a.InverseMassVector.X;
        massB = b.InverseMassVector.X;
        Measure(ref a, ref b, out Pose pose);
        twist = pose.Ax;

        count = 0;
        uint used = 0;
        for (int m = 0; m < 6; m++)
        {
            if (Settings.Motions[m] != JointMotion.Locked) continue;
            SetRow(ref rows[m], m, ref a, ref b, pose);
            rows[m].Bias = Correct(pose[m]);
            order[count++] = m;
        }
        locked = count;
        AddLinearLimit(ref a, ref b, pose, h);
        for (int m = AngularX; m <= AngularZ; m++) AddAngularLimit(m, ref a, ref b, pose, h);
        AddDrive(LinearDriveRow, LinearX, Settings.LinearDrive, Settings.TargetPosition, Settings.TargetSpeed, ref a, ref b, pose, h);
        AddDrive(AngularDriveRow, AngularX, Settings.AngularDrive, TargetFrom(pose.Ax), Settings.TargetAngularSpeed, ref a, ref b, pose, h);

        for (int i = 0; i < count; i++) used |= 1u << order[i];
        for (int i = 0; i < Rows; i++) if ((used >> i & 1) == 0) rows[i].Impulse = 0;
        FillLanes();
        // Two bodies that can't move against each other turn as one, and what their joint's rows do to each other stays the same.
        if (!hasInverse) Factorise();
        hasInverse = locked == Side;
        WarmStart(ref a, ref b);
    }

    /// <summary>The target angle to which the way from here is shortest, unless a limit lies in between.</summary>
    private float TargetFrom(float angle)
    {
        float target = angle + WrapAngle(Settings.TargetAngle - angle);
        if (Settings.Motions[AngularX] != JointMotion.Limited) return target;
        ref readonly Stop stop = ref Settings.Angular[0];
        if (target > stop.High + 0.01f && target - MathF.Tau >= stop.Low) return target - MathF.Tau;
        if (target < stop.Low - 0.01f && target + MathF.Tau <= stop.High) return target + MathF.Tau;
        return target;
    }

    private double Correct(float error) => Math.Clamp(rate * error, -MaxCorrectionSpeed, MaxCorrectionSpeed);

    private void AddLinearLimit(ref RigidBodyData a, ref RigidBodyData b, in Pose p, float h)
    {
        JVector off = JVector.Zero;
        int first = -1;
        for (int m = LinearZ; m >= LinearX; m--)
        {
            if (Settings.Motions[m] != JointMotion.Limited) continue;
            first = m;
            off += p[m] * p.Axis(m);
        }
        if (first < 0) return;
        float distance = off.Length();
        if (distance < 1e-5f) return;
        SetLinear(ref rows[first], off * (1f / distance), ref a, ref b, p);
        AddUpperBound(first, distance - Settings.Linear.High, Settings.LinearLimitSpeed, Settings.Linear, ref a, ref b, h);
    }

    private void AddAngularLimit(int m, ref RigidBodyData a, ref RigidBodyData b, in Pose p, float h)
    {
        if (Settings.Motions[m] != JointMotion.Limited) return;
        ref readonly Stop stop = ref Settings.Angular[m - AngularX];
        ref Row row = ref rows[m];
        SetRow(ref row, m, ref a, ref b, p);
        float over = p[m] - stop.High, under = stop.Low - p[m];
        if (under > over)
        {
            row.ArmA = -row.ArmA;
            row.ArmB = -row.ArmB;
            row.AngularA = -row.AngularA;
            row.AngularB = -row.AngularB;
        }
        AddUpperBound(m, MathF.Max(over, under), 0, stop, ref a, ref b, h);
    }

    /// <summary>The row may move on freely until it would pass its bound within this substep.</summary>
    private void AddUpperBound(int index, float over, float boundSpeed, in Stop stop, ref RigidBodyData a, ref RigidBodyData b, float h)
    {
        ref Row row = ref rows[index];
        float speed = (float)Speed(in row, ref a, ref b);
        if (over + 2 * h * MathF.Abs(speed) < -MathF.Max(WatchedDistance, stop.ContactDistance)) return;
        row.High = 0; // it can only pull back
        bool isSoft = stop.Spring.Spring + stop.Spring.Damper > 0;
        if (isSoft && over <= 0) return;
        if (isSoft) SetSpring(ref row, over, 0, stop.Spring.Spring, stop.Spring.Damper, h);
        else row.Bias = (over > 0 ? Correct(over) : over / h) - boundSpeed;
        if (stop.Bounciness > 0 && speed > 0.2f && over + h * speed > 0) row.Bias = Math.Max(row.Bias, stop.Bounciness * speed);
        order[count++] = index;
    }

    private void AddDrive(int index, int motion, in JointDrive drive, float target, float speed, ref RigidBodyData a, ref RigidBodyData b,
        in Pose p, float h)
    {
        if (Settings.Motions[motion] == JointMotion.Locked || drive.MaxForce <= 0 || drive.Spring + drive.Damper <= 0) return;
        ref Row row = ref rows[index];
        SetRow(ref row, motion, ref a, ref b, p);
        SetSpring(ref row, p[motion] - target, speed, drive.Spring, drive.Damper, h);
        row.High = (double)drive.MaxForce * h;
        row.Low = -row.High;
        row.Impulse = Math.Clamp(row.Impulse, row.Low, row.High);
        order[count++] = index;
    }

    /// <summary>Spring and damper taken at the end of the substep, so any stiffness is stable.</summary>
    private void SetSpring(ref Row row, double over, double speed, double spring, double damper, double h)
    {
        if (double.IsInfinity(damper))
        {
            row.Bias = -speed;
            return;
        }
        // A spring stiffer than the solver can follow would overshoot along a chain of joints: it then
        // returns more slowly, but still carries its load with the same deflection.
        double pull = spring / (damper + h * spring);
        row.Gamma = pull > rate ? rate / (h * spring) : 1 / (h * (damper + h * spring));
        row.Bias = Math.Min(pull, rate) * over - row.Gamma * h * damper * speed;
    }
}
