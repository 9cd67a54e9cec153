using System.Numerics;
using System.Runtime.CompilerServices;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Kr.Engine;

/// <summary>
/// A collider made of many small faces, as one entry of the solver's tree. Contacts have the normals of the faces, never of
/// the edges between them, so nothing stumbles over a seam; their number does not grow with the fineness of the faces.
/// </summary>
internal abstract class Surface(Collider owner) : IColliderForm, ISweepTestable, IUpdatableBoundingBox
{
    /// <summary>A point of a shape that lies below a face, in the surface's own space.</summary>
    protected struct Contact { public JVector OnShape, Normal, Corner; public float Depth; }

    protected const int MostCandidates = 64;
    private const float NearlyTheSame = 0.0025f;      // square metres: two contacts within 5 cm are one
    private const float DeepestEdge = 0.25f;

    // Eight directions, a little to the side of a normal.
    private static readonly Vector2[] towardsCorners =
        [.. Enumerable.Range(0, 8).Select(static k => Aside((k + 0.5f) * MathF.PI / 4))];

    private JVector place;                            // relative to the body's centre of mass
    private JQuaternion rotation = JQuaternion.Identity;

    public Collider Owner => owner;

    public ulong Id { get; } = World.RequestId();

    public RigidBody Rigid { get; private set; } = null!;

    public int SetIndex { get; set; } = -1;

    public int NodePtr { get; set; }

    public JVector Velocity => Rigid.Velocity;

    public JBoundingBox WorldBoundingBox { get; private set; }

    public float Volume => 0;

    public Vector3 InertiaAlong(Quaternion rotation) => Vector3.Zero;

    /// <summary>Around the faces, in their own space.</summary>
    protected abstract JBoundingBox LocalBox { get; }

    /// <summary>How deep an edge can have come into the shape that is looked at.</summary>
    protected float Reach { get; private set; } = float.MaxValue;

    protected abstract int Find<T>(in T shape, in JQuaternion rotation, in JVector at, in JBoundingBox box, Span<Contact> found)
        where T : ISupportMappable;

    protected abstract bool Overlaps<T>(in T shape, in JQuaternion rotation, in JVector at, in JBoundingBox box) where T : ISupportMappable;

    protected abstract bool RayCastLocal(in JVector origin, in JVector direction, out JVector normal, out float distance);

    /// <summary>The shape meets the box around the faces between these two distances.</summary>
    protected abstract bool SweepLocal<T>(in T shape, in JQuaternion rotation, in JVector from, in JVector direction, float enter,
        float leave, out JVector point, out JVector normal, out float distance) where T : ISupportMappable;

    public void Place(Vector3 position, Quaternion rotation)
    {
        place = position;
        this.rotation = rotation;
    }

    public void AttachTo(RigidBody rigid)
    {
        Rigid = rigid;
        UpdateWorldBoundingBox();
        Physics.World.DynamicTree.AddProxy(this, active: rigid.MotionType != MotionType.Static);
    }

    public void Detach()
    {
        Physics.ForgetContacts(Owner);
        Physics.World.DynamicTree.RemoveProxy(this);
    }

    /// <summary>Some faces have moved: whoever is there wakes and finds its contacts anew.</summary>
    public void Wake(in JBoundingBox changed)
    {
        Physics.World.DynamicTree.Update(this);
        Physics.WakeWithin(Owner, BoxInWorld(changed));
    }

    private JQuaternion WorldRotation => Rigid.Orientation * rotation;

    private JVector WorldPlace => Rigid.Position + JVector.Transform(place, Rigid.Orientation);

    public void UpdateWorldBoundingBox(float dt = 0) => WorldBoundingBox = BoxInWorld(LocalBox);

    private JBoundingBox BoxInWorld(in JBoundingBox box)
    {
        JVector half = (box.Max - box.Min) * 0.5f, middle = WorldPlace + JVector.Transform((box.Max + box.Min) * 0.5f, WorldRotation);
        JMatrix m = JMatrix.CreateFromQuaternion(WorldRotation);
        var reach = new JVector(
            MathF.Abs(m.M11) * half.X + MathF.Abs(m.M12) * half.Y + MathF.Abs(m.M13) * half.Z,
            MathF.Abs(m.M21) * half.X + MathF.Abs(m.M22) * half.Y + MathF.Abs(m.M23) * half.Z,
            MathF.Abs(m.M31) * half.X + MathF.Abs(m.M32) * half.Y + MathF.Abs(m.M33) * half.Z);
        return new JBoundingBox(middle - reach, middle + reach);
    }

    /// <summary>Brings a pose from the world into the surface's own space.</summary>
    private void ToLocal(in JQuaternion worldRotation, in JVector worldAt, out JQuaternion localRotation, out JVector at)
    {
        JQuaternion own = WorldRotation;
        localRotation = own.Conjugate() * worldRotation;
        at = JVector.ConjugatedTransform(worldAt - WorldPlace, own);
    }

    /// <summary>Called by the solver for a shape whose box meets this one's.</summary>
    [SkipLocalsInit]
    public void Collide(ConvexForm shape, float mostDepth)
    {
        RigidBody body = shape.RigidBody;
        if (body.MotionType != MotionType.Dynamic || !body.IsActive || Rigid.MotionType == MotionType.Dynamic) return;
        ToLocal(body.Orientation, body.Position, out JQuaternion localRotation, out JVector at);
        shape.CalculateBoundingBox(localRotation, at, out JBoundingBox box);
        Reach = DeepestEdge + body.Velocity.Length() * Clock.Step;
        Span<Contact> candidates = stackalloc Contact[MostCandidates], contacts = stackalloc Contact[4];
        int count = Spread(candidates[..Find(shape, localRotation, at, box, candidates)], contacts);
        JQuaternion own = WorldRotation;
        JVector offset = WorldPlace;
        for (int i = 0; i < count; i++)
        {
            ref Contact t = ref contacts[i];
            if (t.Depth > PairFilter.Deep) VelocityLimiter.NotePenetration(Owner.Owner, shape.Owner.Owner);
            else VelocityLimiter.NoteContact(Owner.Owner, shape.Owner.Owner);
            JVector on = offset + JVector.Transform(t.OnShape, own), normal = JVector.Transform(t.Normal, own);
            Physics.World.RegisterContact(Id, shape.ShapeId, Rigid, body, on + normal * MathF.Min(t.Depth, mostDepth), on, normal);
        }
    }

    public bool Overlaps<T>(in T shape, in JQuaternion worldRotation, in JVector worldAt) where T : ISupportMappable
    {
        ToLocal(worldRotation, worldAt, out JQuaternion localRotation, out JVector at);
        ShapeHelper.CalculateBoundingBox(shape, localRotation, at, out JBoundingBox box);
        return Overlaps(shape, localRotation, at, box);
    }

    public bool RayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        JQuaternion own = WorldRotation;
        bool hit = RayCastLocal(JVector.ConjugatedTransform(origin - WorldPlace, own), JVector.ConjugatedTransform(direction, own),
            out normal, out lambda);
        normal = JVector.Transform(normal, own);
        return hit;
    }

    public bool Sweep<T>(in T support, in JQuaternion orientation, in JVector position, in JVector sweep,
        out JVector pointA, out JVector pointB, out JVector normal, out float lambda) where T : ISupportMappable
    {
        pointA = pointB = normal = default;
        lambda = 0;
        ToLocal(orientation, position, out JQuaternion localRotation, out JVector at);
        JVector direction = JVector.ConjugatedTransform(sweep, WorldRotation);
        ShapeHelper.CalculateBoundingBox(support, localRotation, JVector.Zero, out JBoundingBox box);
        var around = new JBoundingBox(LocalBox.Min - box.Max, LocalBox.Max - box.Min); // a point in here is a shape that meets the box
        float enter = 0, leave = float.MaxValue;
        if (!Clip(at, direction, around, ref enter, ref leave)) return false;
        if (!SweepLocal(support, localRotation, at, direction, enter, leave, out JVector point, out JVector face, out lambda)) return false;
        pointA = pointB = WorldPlace + JVector.Transform(point, WorldRotation);
        normal = JVector.Transform(face, WorldRotation);
        return true;
    }

    protected static bool Clip(in JVector origin, in JVector direction, in JBoundingBox box, ref float enter, ref float leave) =>
        Clip(origin.X, direction.X, box.Min.X, box.Max.X, ref enter, ref leave) &&
        Clip(origin.Y, direction.Y, box.Min.Y, box.Max.Y, ref enter, ref leave) &&
        Clip(origin.Z, direction.Z, box.Min.Z, box.Max.Z, ref enter, ref leave);

    protected static bool Clip(float origin, float direction, float low, float high, ref float enter, ref float leave)
    {
        if (MathF.Abs(direction) < 1e-9f) return origin >= low && origin <= high;
        float a = (low - origin) / direction, b = (high - origin) / direction;
        enter = MathF.Max(enter, MathF.Min(a, b));
        leave = MathF.Min(leave, MathF.Max(a, b));
        return enter <= leave;
    }

    private static Vector2 Aside(float angle)
    {
        (float sin, float cos) = MathF.SinCos(angle);
        return new Vector2(cos * 0.05f, sin * 0.05f);
    }

    /// <summary>The eight outermost points of a shape towards a face, as a flat side has four corners there.</summary>
    protected static void Corners<T>(in T shape, in JQuaternion rotation, in JVector at, in JVector normal, Span<JVector> corners)
        where T : ISupportMappable
    {
        JVector a = rotation.GetBasisX() - normal * (rotation.GetBasisX() * normal);
        a = a.LengthSquared() > 0.01f ? JVector.Normalize(a) : MathHelper.CreateOrthonormal(normal);
        JVector b = normal % a;
        for (int k = 0; k < 8; k++)
        {
            Vector2 aside = towardsCorners[k];
            shape.SupportMap(JVector.ConjugatedTransform(a * aside.X + b * aside.Y - normal, rotation), out JVector corner);
            corners[k] = JVector.Transform(corner, rotation) + at;
        }
    }

    /// <summary>
    /// Adds a contact and gives the new count. Of several faces that a corner is behind it came through the nearest: a car that runs into
    /// a wall is not to be thrown onto its sill.
    /// </summary>
    protected static int Add(Span<Contact> found, int count, in JVector corner, in JVector onShape, in JVector normal, float depth)
    {
        var contact = new Contact { Corner = corner, OnShape = onShape, Normal = normal, Depth = depth };
        for (int i = 0; i < count; i++)
        {
            if ((found[i].Corner - corner).LengthSquared() >= NearlyTheSame) continue;
            if (depth < found[i].Depth) found[i] = contact;
            return count;
        }
        if (count == found.Length) return count;
        found[count] = contact;
        return count + 1;
    }

    /// <summary>Keeps the deepest contact and then those farthest from the ones already kept.</summary>
    private static int Spread(Span<Contact> found, Span<Contact> kept)
    {
        int count = 0;
        while (count < kept.Length && count < found.Length)
        {
            int best = -1;
            float most = NearlyTheSame;
            for (int i = 0; i < found.Length; i++)
            {
                float value = count == 0 ? 1 + found[i].Depth : float.MaxValue;
                for (int k = 0; k < count; k++) value = MathF.Min(value, (kept[k].OnShape - found[i].OnShape).LengthSquared());
                if (value > most)
                {
                    most = value;
                    best = i;
                }
            }
            if (best < 0) break;
            kept[count++] = found[best];
        }
        return count;
    }
}
