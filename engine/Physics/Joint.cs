using System.Numerics;
using Jitter2.Dynamics;

namespace Kr.Engine;

/// <summary>
/// Holds the body of its object to another one, or to the world. The pose in which the two stand when the joint is made, or when its
/// connected body, anchor or axis is set, is the joint's zero; it survives teleports, kinematic switches and deactivation.
/// </summary>
public abstract class Joint : Component
{
    private static readonly List<Joint> waiting = [];    // for one of their bodies to come alive

    private protected readonly JointSettings Settings = new();

    private JointRows? rows;
    private Body? connectedBody, ownBody;                // the own one only while the joint holds
    private Vector3 anchor, axis = Vector3.UnitX, connectedAnchor;
    private bool hasOwnConnectedAnchor, isStale = true;
    private Quaternion ownFrame = Quaternion.Identity, connectedFrame = Quaternion.Identity;  // the joint's axes in the two bodies

    /// <summary>The body at the other end; null joins this one to the world.</summary>
    public Body? ConnectedBody
    {
        get => connectedBody;
        set
        {
            Disconnect();
            connectedBody = value;
            SetZero();
            if (IsLive) Connect();
        }
    }

    /// <summary>The joint's point in the object's own space.</summary>
    public Vector3 Anchor
    {
        get => anchor;
        set
        {
            anchor = value;
            SetZero();
        }
    }

    /// <summary>The same point in the connected body's space, or in the world. Found from the present pose unless it is set.</summary>
    public Vector3 ConnectedAnchor
    {
        get => connectedAnchor;
        set
        {
            connectedAnchor = value;
            hasOwnConnectedAnchor = true;
            PlaceRows();
        }
    }

    /// <summary>The joint's x axis in the object's own space.</summary>
    public Vector3 Axis
    {
        get => axis;
        set
        {
            axis = value;
            SetZero();
        }
    }

    /// <summary>Whether the two bodies may touch each other.</summary>
    public bool BodiesCollide { get; set; }

    /// <summary>A direction that gives the joint's y axis.</summary>
    private protected virtual Vector3 Side => MathF.Abs(axis.Y) < 0.9f * axis.Length() ? Vector3.UnitY : Vector3.UnitZ;

    internal Body? OtherBody(Body one) => ReferenceEquals(one, connectedBody) ? ownBody : connectedBody;

    protected internal override void OnCreate() => SetZero();

    protected internal override void OnEnable()
    {
        Physics.Joints.Add(this);
        Connect();
    }

    protected internal override void OnDisable()
    {
        Disconnect();
        waiting.Remove(this);
        Physics.Joints.Remove(this);
    }

    /// <summary>Makes the present pose the joint's zero.</summary>
    private protected void SetZero()
    {
        if (!IsCreated) return;
        Vector3 x = axis == Vector3.Zero ? Vector3.UnitX : Vector3.Normalize(axis), z = Vector3.Cross(x, Side);
        if (z.LengthSquared() < 1e-8f) z = Vector3.Cross(x, MathF.Abs(x.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitZ);
        z = Vector3.Normalize(z);
        ownFrame = Turn.Look(z, Vector3.Cross(z, x));
        (Vector3 at, Quaternion rotation) = PoseOf(Object);
        Vector3 point = at + Vector3.Transform(anchor * Transform.WorldScale, rotation);
        (Vector3 otherAt, Quaternion otherRotation) = connectedBody ? PoseOf(connectedBody.Object) : (Vector3.Zero, Quaternion.Identity);
        Quaternion back = Quaternion.Conjugate(otherRotation);
        connectedFrame = Quaternion.Normalize(back * rotation * ownFrame);
        if (!hasOwnConnectedAnchor) connectedAnchor = Vector3.Transform(point - otherAt, back) / ScaleOf(connectedBody);
        PlaceRows();
        rows?.ResetTwist();
    }

    private static (Vector3, Quaternion) PoseOf(SceneObject target)
    {
        Body? body = PhysicsNode.Find(target)?.Body;
        return body ? (body.Position, body.Rotation) : (target.Transform.Position, target.Transform.Rotation);
    }

    /// <summary>The joint holds to a place in the world. One whose other body was destroyed holds to nothing.</summary>
    private bool HoldsToWorld => ReferenceEquals(connectedBody, null);

    private static Vector3 ScaleOf(Body? body) => body ? body.Transform.WorldScale : Vector3.One;

    /// <summary>Joins the two bodies if both are alive; otherwise the joint waits for them.</summary>
    private void Connect()
    {
        if (rows is not null) return;
        Body? own = PhysicsNode.Find(Object)?.Body;
        bool isOtherThere = HoldsToWorld || connectedBody && connectedBody.Rigid is not null;
        if (!own || !isOtherThere || ReferenceEquals(own, connectedBody))
        {
            if (!waiting.Contains(this)) waiting.Add(this);
            return;
        }
        RigidBody other = connectedBody ? connectedBody.Rigid! : Physics.Standing;
        rows = Physics.World.CreateConstraint<JointRows>(other, own.Rigid!);
        rows.Settings = Settings;
        ownBody = own;
        own.Add(this);
        if (connectedBody) connectedBody.Add(this);
        PlaceRows();
        if (!BodiesCollide && connectedBody) own.ForgetContacts();
    }

    internal static void ConnectWaiting()
    {
        for (int i = waiting.Count - 1; i >= 0; i--)
        {
            Joint joint = waiting[i];
            joint.Connect();
            if (joint.rows is not null) waiting.RemoveAt(i);
        }
    }

    /// <summary>Lets the bodies go; a live joint takes hold again when both are back.</summary>
    internal void Disconnect()
    {
        if (rows is null) return;
        ownBody!.Remove(this);
        if (connectedBody) connectedBody.Remove(this);
        Physics.World.Remove(rows);
        rows = null;
        ownBody = null;
        if (IsLive && !waiting.Contains(this)) waiting.Add(this);
    }

    internal void CenterMoved() => PlaceRows();

    /// <summary>Forgets the forces with which the joint held last.</summary>
    internal void Calm() => rows?.ResetWarmStart();

    private void PlaceRows()
    {
        if (rows is null) return;
        Vector3 center = connectedBody ? connectedBody.SolverCenter : Vector3.Zero;
        Vector3 other = connectedAnchor * ScaleOf(connectedBody) - center;
        rows.Place(AnchorOn(ownBody!) - ownBody!.SolverCenter, other, ownFrame, connectedFrame);
        ownBody.WakeUp();
    }

    /// <summary>The joint's point in the space of one of its bodies.</summary>
    internal Vector3 AnchorOn(Body body) =>
        ReferenceEquals(body, connectedBody) ? connectedAnchor * ScaleOf(body) : anchor * Transform.WorldScale;

    /// <summary>Call it when a setting has changed; the solver takes it over before its next step.</summary>
    private protected void Changed()
    {
        isStale = true;
        if (rows is not null) ownBody!.WakeUp();
    }

    /// <summary>Translates the joint's settings into the solver's.</summary>
    private protected abstract void Fill(JointSettings settings);

    internal virtual void BeforeStep()
    {
        if (rows is null) return;
        rows.Begin();
        if (isStale) Fill(Settings);
        isStale = false;
        if (Settings.IsMoving) ownBody!.WakeUp(); // the solver would let a slow motor fall asleep
    }

    /// <summary>How the body has moved from the joint's zero, along the joint's axes and about x.</summary>
    private protected (Vector3 Position, float AngleX) Motion
    {
        get
        {
            if (rows is null) return default;
            Physics.TakeChanges();
            rows.GetMotion(out var position, out float angle);
            return (position, angle * (180 / MathF.PI));
        }
    }
}
