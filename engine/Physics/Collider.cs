using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// A solid shape, or a trigger that only tells who is inside. It belongs to the nearest body on its object or above it;
/// without one it is part of the world and stands still. Its layer is that of its object; its size follows the object's scale.
/// </summary>
public abstract class Collider : Component
{
    private bool isTrigger, isStale = true;
    private float friction = 0.6f, bounciness;
    private Body? body;
    private IColliderForm? form;                      // its shape inside the solver, while it is there
    private Vector3 place, scale;                     // relative to the body, or in the world
    private Quaternion rotation;

    internal IgnoreList Ignored;

    public bool IsTrigger
    {
        get => isTrigger;
        set { if (isTrigger != value)
        {
            isTrigger = value;
            Reshape();
        } }
    }

    /// <summary>Two touching colliders meet in the middle of their frictions.</summary>
    public float Friction
    {
        get => friction;
        set
        {
            friction = value;
            ForgetContacts();
        }
    }

    /// <summary>Slides along whatever it touches, however rough that is. Set before the first contact.</summary>
    public bool IsSmooth { get; set; }

    /// <summary>0 to 1: how much of an impact's speed comes back.</summary>
    public float Bounciness
    {
        get => bounciness;
        set
        {
            bounciness = value;
            ForgetContacts();
        }
    }

    /// <summary>The body it belongs to, if any.</summary>
    public Body? Body
    {
        get
        {
            Physics.TakeChanges();
            return body;
        }
    }

    /// <summary>A box along the world's axes around the shape as it stands now.</summary>
    public Bounds Bounds
    {
        get
        {
            Physics.TakeChanges();
            return form is null ? new Bounds(Transform.Position, Vector3.Zero) : Bounds.FromMinMax(form.Box.Min, form.Box.Max);
        }
    }

    /// <summary>A ray against this collider alone. The direction need not have length 1.</summary>
    public bool Raycast(Vector3 origin, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity)
    {
        Physics.TakeChanges();
        hit = default;
        if (form is null || direction == Vector3.Zero) return false;
        direction = Vector3.Normalize(direction);
        if (!form.RayCast(origin, direction, out var normal, out float at) || at <= 0 || at > distance) return false;
        hit = new RayHit { Collider = this, Point = origin + direction * at, Normal = normal, Distance = at };
        return true;
    }

    /// <summary>The body as the solver has it now; the game asks for <see cref="Body"/>.</summary>
    internal Body? Owner => body;

    internal IColliderForm? Form => form;

    internal PhysicsNode Node => PhysicsNode.Of(Object);

    /// <summary>Makes the shape, or gives the one made before its present size.</summary>
    private protected abstract IColliderForm Shape(Vector3 scale);

    /// <summary>The middle of the shape in the object's space.</summary>
    private protected virtual Vector3 Middle => Vector3.Zero;

    private protected virtual Quaternion OwnRotation => Quaternion.Identity;

    protected internal override void OnEnable()
    {
        Node.Colliders.Add(this);
        Changed();
    }

    protected internal override void OnDisable()
    {
        Detach();
        Node.Colliders.Remove(this);
    }

    internal void Changed() => Node.Changed();

    /// <summary>Call it when the size or kind of the shape has changed.</summary>
    private protected void Reshape()
    {
        isStale = true;
        if (IsLive) Changed();
    }

    /// <summary>Brings the solver's shape to where the object and its settings want it.</summary>
    internal void Renew()
    {
        Body? owner = PhysicsNode.BodyAbove(Object);
        (Vector3 at, Quaternion newRotation) = Physics.PoseWithin(Transform, owner ? owner.Transform : null, Middle, OwnRotation);
        Vector3 scaled = Transform.WorldScale;
        bool isSamePlace = scaled == scale && Physics.IsSamePose(at, place, newRotation, rotation);
        if (form is not null && ReferenceEquals(owner, body) && !isStale && isSamePlace) return;

        Detach();
        isStale = false;
        body = owner;
        place = at;
        rotation = newRotation;
        scale = scaled;
        form = Shape(scale);
        form.Place(place - BodyCenter, rotation);
        form.AttachTo(body ? body.Rigid! : Physics.Standing);
        if (body) body.Add(this);
        Physics.Remember(this);
    }

    private Vector3 BodyCenter => body ? body.SolverCenter : Vector3.Zero;

    /// <summary>Takes the shape out of the solver; whoever rested on it wakes.</summary>
    internal void Detach()
    {
        if (form is null) return;
        Physics.Forget(this);
        form.Detach();
        form = null;
        if (body) body.Remove(this);
        body = null;
    }

    internal void CenterMoved() => form?.Place(place - BodyCenter, rotation);

    internal void ForgetContacts()
    {
        if (form is not null) Physics.ForgetContacts(this);
    }

    // For the body's distribution of mass, in its own space.
    internal float Volume => form?.Volume ?? 0;

    internal Vector3 LocalCenter => place;

    internal Vector3 UnitInertia => form?.InertiaAlong(rotation) ?? Vector3.Zero;
}
