using System.Numerics;
using Jitter2.Dynamics;

namespace Kr.Engine;

// The body inside the solver, which puts a body's position at its centre of mass.
public sealed partial class Body
{
    private static int lastOrder;

    private RigidBody? rigid;
    private Vector3 velocity, angularVelocity;              // until the body is live
    private Vector3 previousPosition, shownPosition;        // of the object's origin
    private Quaternion previousRotation, shownRotation;
    private (Vector3 Position, Quaternion Rotation)? destination;
    private (Vector3 Speed, Vector3 Center)? drawing;       // what hangs on it, while it goes back to where it stood

    internal IgnoreList Ignored;

    /// <summary>Joints that end at this body, on either side.</summary>
    internal readonly List<Joint> Joints = [];

    /// <summary>Metres per second that the body may have after this step, if it stands deep in something; otherwise 0.</summary>
    internal float MostSpeed;

    /// <summary>Metres per second of the fastest thing that is in contact with the body in this step.</summary>
    internal float HitBy;

    /// <summary>Metres per second before this step.</summary>
    internal float SpeedBefore { get; private set; }

    /// <summary>Number of objects above this one: poses are written from the top down.</summary>
    internal int Depth { get; private set; }

    internal readonly int Order = ++lastOrder;

    /// <summary>The object was moved along with one above it.</summary>
    internal bool WasCarried { get; set; }

    internal RigidBody? Rigid => rigid;

    /// <summary>The solver moves the body in its next step, unless it falls asleep before.</summary>
    internal bool IsAwake => rigid is not null && Physics.World.Islands.IsActive(rigid.Island);

    internal Vector3 SolverCenter => centerOfMass;

    internal PhysicsNode Node => PhysicsNode.Of(Object);

    private Vector3 Origin
    {
        get
        {
            ref RigidBodyData data = ref rigid!.Data;
            return data.Position.UnsafeAs<Vector3>() - Vector3.Transform(centerOfMass, data.Orientation.UnsafeAs<Quaternion>());
        }
    }

    protected internal override void OnEnable()
    {
        rigid = Physics.World.CreateRigidBody();
        rigid.Tag = this;
        rigid.DeactivationThreshold = (0.02f, 0.02f); // a slowly moving boom must not fall asleep
        rigid.DeactivationTime = TimeSpan.FromSeconds(0.5);
        rigid.AffectedByGravity = usesGravity;
        rigid.BeginCollide += CollisionReports.OnBegin;
        SetDamping();
        PlaceRigid(Transform.Position, Transform.Rotation);
        SetMotionType();
        Node.Body = this;
        Physics.Add(this);
        PhysicsNode.RenewCollidersBelow(Object);
        hasStaleMass = true;
        ApplyMass();
        Velocity = velocity;
        AngularVelocity = angularVelocity;
        Joint.ConnectWaiting();
    }

    protected internal override void OnDisable()
    {
        velocity = Vector3.Zero;
        angularVelocity = Vector3.Zero;
        Node.Body = null;
        Physics.Remove(this);
        while (colliders.Count > 0)
        {
            Collider last = colliders[^1];
            last.Detach();
            last.Changed();
        }
        while (Joints.Count > 0) Joints[^1].Disconnect();
        Physics.World.Remove(rigid!);
        rigid = null;
    }

    private void SetMotionType()
    {
        destination = null;
        rigid!.MotionType = isKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        if (isKinematic) rigid.Velocity = rigid.AngularVelocity = default;
        else foreach (Joint joint in Joints) joint.Calm(); // between two fixed bodies a joint strains without end
        ClearForces();
    }

    private void SetDamping()
    {
        if (rigid is not null) rigid.Damping = (Math.Clamp(drag * Clock.Step, 0, 1), Math.Clamp(angularDrag * Clock.Step, 0, 1));
    }

    /// <summary>Only gravity acts until the game pushes again. The solver itself would add it one step late.</summary>
    private void ClearForces()
    {
        ref RigidBodyData data = ref rigid!.Data;
        data.DeltaAngularVelocity = default;
        data.DeltaVelocity = !isKinematic && usesGravity ? Physics.Gravity * SubStep : Vector3.Zero;
    }

    private static float SubStep => Clock.Step / Physics.World.SubstepCount;

    private void Push(Vector3 force, Vector3 torque, ForceMode mode)
    {
        if (rigid is null || isKinematic || force == Vector3.Zero && torque == Vector3.Zero) return;
        Physics.TakeChanges();
        ApplyMass();
        rigid.SetActivationState(true);
        ref RigidBodyData data = ref rigid.Data;
        bool countsMass = mode is ForceMode.Force or ForceMode.Impulse;
        Vector3 linear = countsMass ? force / mass : force;
        Vector3 angular = countsMass ? Jitter2.LinearMath.JVector.Transform(torque, data.InverseInertiaWorld) : torque;
        if (mode is ForceMode.Impulse or ForceMode.VelocityChange)
        {
            data.Velocity += linear;
            data.AngularVelocity += angular;
        }
        else
        {
            data.DeltaVelocity += linear * SubStep;
            data.DeltaAngularVelocity += angular * SubStep;
        }
    }

    /// <summary>Takes over where game code has put the object.</summary>
    internal void TakePose()
    {
        int depth = 0;
        for (Transform? t = Transform.Parent; t is not null; t = t.Parent) depth++;
        if (depth != Depth)
        {
            Depth = depth;
            Physics.SortBodies();
        }
        Vector3 position = Transform.Position;
        Quaternion rotation = Transform.Rotation;
        if (!Physics.IsSamePose(position, shownPosition, rotation, shownRotation)) PlaceRigid(position, rotation);
    }

    private void PlaceRigid(Vector3 position, Quaternion rotation)
    {
        if (!IsFinite(position) || !float.IsFinite(rotation.LengthSquared()))
        {
            Log.Error($"{Object} was put nowhere: {position}, {rotation}.", this);
            WasCarried = true;                        // so that its object is put back to the body
            return;
        }
        rotation = rotation.LengthSquared() < 1e-6f ? Quaternion.Identity : Quaternion.Normalize(rotation);
        destination = null;
        shownPosition = position;
        shownRotation = rotation;
        previousPosition = shownPosition;
        previousRotation = shownRotation;
        rigid!.Data.Orientation = rotation;
        rigid.Position = position + Vector3.Transform(centerOfMass, rotation); // wakes it and renews its boxes
    }

    internal void BeforeStep()
    {
        ApplyMass();
        previousPosition = Origin;
        previousRotation = rigid!.Orientation;
        SpeedBefore = rigid.Data.Velocity.Length();
        HitBy = 0;
        if (!isKinematic) return;
        if (destination is { } goal)
        {
            SetMotionTowards(goal.Position, goal.Rotation);
            return;
        }
        if (drawing is { } along)
        {
            drawing = (along.Speed, rigid.Position);
            SetMotion(along.Speed, Vector3.Zero);
            return;
        }
        Body? carrier = !Stands && Object.Parent ? PhysicsNode.BodyAbove(Object.Parent) : null;
        if (carrier) SetMotion(carrier.VelocityAt(rigid.Position), carrier.AngularVelocity); // what touches it feels the right speed
        else SetMotion(Vector3.Zero, Vector3.Zero);
    }

    private void SetMotionTowards(Vector3 position, Quaternion rotation)
    {
        ref RigidBodyData data = ref rigid!.Data;
        Vector3 center = position + Vector3.Transform(centerOfMass, rotation);
        Quaternion change = rotation * Quaternion.Conjugate(data.Orientation);
        if (change.W < 0) change = -change;
        var axis = new Vector3(change.X, change.Y, change.Z);
        float sin = axis.Length();
        SetMotion((center - (Vector3)data.Position) / Clock.Step,
            sin < 1e-6f ? Vector3.Zero : axis * (2 * MathF.Atan2(sin, change.W) / sin / Clock.Step));
    }

    private void SetMotion(Vector3 velocity, Vector3 angularVelocity)
    {
        if (velocity != (Vector3)rigid!.Velocity) rigid.Velocity = velocity;
        if (angularVelocity != (Vector3)rigid.AngularVelocity) rigid.AngularVelocity = angularVelocity;
    }

    /// <summary>A kinematic body that a joint holds to a dynamic one above it, like a leg on the ground.</summary>
    private bool Stands
    {
        get
        {
            foreach (Joint joint in Joints)
            {
                Body? other = joint.OtherBody(this);
                if (other && !other.isKinematic && Transform.IsChildOf(other.Transform)) return true;
            }
            return false;
        }
    }

    /// <summary>Carried by the other body, so that the two must not push each other.</summary>
    internal bool RidesOn(Body other) => isKinematic && !other.isKinematic && Transform.IsChildOf(other.Transform) && !Stands;

    private static bool IsFinite(Vector3 v) => float.IsFinite(v.X + v.Y + v.Z);

    internal void AfterStep()
    {
        ref RigidBodyData data = ref rigid!.Data;
        if (!IsFinite(data.Position) || !IsFinite(data.Velocity) || !IsFinite(data.AngularVelocity)) Recover();
        else if (destination is { } goal)
        {
            destination = null;
            data.Orientation = goal.Rotation;
            data.Position = goal.Position + Vector3.Transform(centerOfMass, goal.Rotation);
            data.Velocity = data.AngularVelocity = default;
        }
        else if (!isKinematic && data.IsActive)
        {
            float speed = data.AngularVelocity.Length();
            if (speed > MaxAngularVelocity) data.AngularVelocity *= MaxAngularVelocity / speed;
        }
        else if (isKinematic && drawing is { } along) data.Position = along.Center;
        drawing = null;
    }

    /// <summary>Impossible forces must not take the whole machine, and then the world, out of existence.</summary>
    private void Recover()
    {
        Log.Error($"{Object} was torn away by the physics and put back.", this);
        ref RigidBodyData data = ref rigid!.Data;
        data.Velocity = data.AngularVelocity = default;
        ClearForces();
        foreach (Joint joint in Joints) joint.Calm();
        PlaceRigid(previousPosition, previousRotation);
    }

    /// <summary>Keeps only a share of the last step's movement, and of the speed.</summary>
    internal void HoldBack(float share)
    {
        ref RigidBodyData data = ref rigid!.Data;
        if (!IsFinite(data.Position)) return;
        Quaternion rotation = Quaternion.Slerp(previousRotation, data.Orientation, share);
        Vector3 origin = Vector3.Lerp(previousPosition, Origin, share);
        data.Velocity *= share;
        data.AngularVelocity *= share;
        data.Orientation = rotation;
        rigid.Position = origin + Vector3.Transform(centerOfMass, rotation);
        rigid.ClearContactCache();
        foreach (Joint joint in Joints) joint.Calm();
    }

    /// <summary>Writes the solver's pose to the object, or one on the way to it.</summary>
    internal void ShowPose(float share)
    {
        if (isKinematic && WasCarried && !Stands)
        {
            FollowCarrier(share == 1);
            return;
        }
        Vector3 position = Origin;
        Quaternion rotation = rigid!.Orientation;
        if (Interpolate && share < 1)
        {
            position = Vector3.Lerp(previousPosition, position, share);
            rotation = Quaternion.Slerp(previousRotation, rotation, share);
        }
        if (!WasCarried && position == shownPosition && rotation == shownRotation) return;
        Transform.SetPose(position, rotation);
        shownPosition = position;
        shownRotation = rotation;
        WasCarried = false;
    }

    private void FollowCarrier(bool isSolved)
    {
        WasCarried = false;
        shownPosition = Transform.Position;
        shownRotation = Transform.Rotation;
        if (!isSolved) return;
        ref RigidBodyData data = ref rigid!.Data;
        data.Orientation = shownRotation;
        data.Position = shownPosition + Vector3.Transform(centerOfMass, shownRotation);
    }

    /// <summary>Drops what the solver remembers of contacts, after a change of who may touch whom.</summary>
    internal void ForgetContacts()
    {
        if (rigid is null) return;
        rigid.ClearContactCache();
        rigid.SetActivationState(true);
    }
}
