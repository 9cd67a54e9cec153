using System.Numerics;

namespace Kr.Engine;

/// <summary>Told when an object has been moved, itself or through a parent, or put on another layer.</summary>
public interface IObjectListener
{
    void OnPoseChanged();
    void OnLayerChanged();
}

/// <summary>Place, rotation and scale of an object relative to its parent.</summary>
public class Transform
{
    private Vector3 localPosition, localScale = Vector3.One;
    private Quaternion localRotation = Quaternion.Identity;
    private Matrix4x4 localToWorld = Matrix4x4.Identity, worldToLocal;
    private Quaternion rotation = Quaternion.Identity;
    private bool isStale, isInverseStale = true;

    public SceneObject Object { get; internal set; } = null!;

    public Transform? Parent { get; private set; }

    /// <summary>Physics listens here.</summary>
    public IObjectListener? Listener { get; set; }

    /// <summary>Grows with every change of the world pose, so that others need not compare matrices.</summary>
    public int Version { get; private set; }

    public Transform Root => Parent is null ? this : Parent.Root;

    public int ChildCount => Object.Children.Count;

    public Transform GetChild(int index) => Object.Children[index].Transform;

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            localPosition = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = Known(value);
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            MarkMoved();
        }
    }

    public Vector3 LocalEuler { get => Turn.ToEuler(localRotation); set => LocalRotation = Turn.Euler(value); }

    public Vector3 Euler { get => Turn.ToEuler(Rotation); set => Rotation = Turn.Euler(value); }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocalPoint(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return rotation;
        }
        set => LocalRotation = ToLocalRotation(value);
    }

    /// <summary>World scale along the object's own axes; exact while no parent is scaled unevenly and turned.</summary>
    public Vector3 WorldScale => Parent is null ? localScale : Parent.WorldScale * localScale;

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>Sets place and rotation in the world with one notice to listeners.</summary>
    public void SetPose(Vector3 position, Quaternion rotation)
    {
        localPosition = Parent is null ? position : Parent.ToLocalPoint(position);
        localRotation = ToLocalRotation(rotation);
        MarkMoved();
    }

    public void SetLocalPose(Vector3 position, Quaternion rotation)
    {
        localPosition = position;
        localRotation = Known(rotation);
        MarkMoved();
    }

    private Quaternion ToLocalRotation(Quaternion world) =>
        Parent is null ? Known(world) : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * Known(world));

    /// <summary>A rotation that nobody has set is all zeros and means none.</summary>
    private static Quaternion Known(Quaternion rotation) => rotation == default ? Quaternion.Identity : rotation;

    /// <summary>For row vectors, as System.Numerics uses them: world = local × matrix.</summary>
    public Matrix4x4 LocalToWorld
    {
        get
        {
            Refresh();
            return localToWorld;
        }
    }

    public Matrix4x4 WorldToLocal
    {
        get
        {
            Refresh();
            if (!isInverseStale) return worldToLocal;
            Matrix4x4.Invert(localToWorld, out worldToLocal);
            isInverseStale = false;
            return worldToLocal;
        }
    }

    public Vector3 ToWorldPoint(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    public Vector3 ToLocalPoint(Vector3 world) => Vector3.Transform(world, WorldToLocal);

    /// <summary>Turns a direction without scaling it.</summary>
    public Vector3 ToWorldDirection(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 ToLocalDirection(Vector3 world) => Vector3.Transform(world, Quaternion.Inverse(Rotation));

    /// <summary>Turns and scales a vector.</summary>
    public Vector3 ToWorldVector(Vector3 local) => Vector3.TransformNormal(local, LocalToWorld);

    public void Translate(Vector3 by, bool world = false) => Position += world ? by : ToWorldDirection(by);

    public void Rotate(Vector3 euler) => LocalRotation = Quaternion.Normalize(localRotation * Turn.Euler(euler));

    public void LookAt(Vector3 target, Vector3? up = null) => Rotation = Turn.Look(target - Position, up ?? Vector3.UnitY);

    /// <summary>Moves the object under another parent, or to the scene's roots; the last child is drawn on top.</summary>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (ReferenceEquals(parent, Parent) || Object.IsDestroyed) return;
        for (Transform? t = parent; t is not null; t = t.Parent)
            if (ReferenceEquals(t, this))
            {
                Log.Error($"{Object} cannot become a child of its own child {parent!.Object}.", Object);
                return;
            }

        Transform? from = Parent;
        Vector3 position = Position;
        Quaternion turned = Rotation;
        Vector3 scale = WorldScale;
        Object.LeaveParent();
        Parent = parent;
        (parent is null ? Object.Scene.Roots : parent.Object.Children).Add(Object);
        if (parent is not null) AdoptScene(Object, parent.Object.Scene);
        if (keepWorld)
        {
            if (parent is null) localScale = scale;
            else localScale = Divide(scale, parent.WorldScale);
            SetPose(position, turned);
        }
        else MarkMoved();
        OnParentChanged(from, keepWorld);
        Object.RefreshActive();
    }

    private static void AdoptScene(SceneObject target, Scene scene)
    {
        if (target.Scene == scene) return;
        target.Scene = scene;
        foreach (SceneObject child in target.Children) AdoptScene(child, scene);
    }

    private static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? a.X : a.X / b.X, b.Y == 0 ? a.Y : a.Y / b.Y, b.Z == 0 ? a.Z : a.Z / b.Z);

    private List<SceneObject> Siblings => Parent is null ? Object.Scene.Roots : Parent.Object.Children;

    public int SiblingIndex
    {
        get => Siblings.IndexOf(Object);
        set
        {
            List<SceneObject> siblings = Siblings;
            siblings.Remove(Object);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), Object);
            OnOrderChanged();
        }
    }

    public void SetAsFirst() => SiblingIndex = 0;

    public void SetAsLast() => SiblingIndex = int.MaxValue;

    public bool IsChildOf(Transform other)
    {
        for (Transform? t = this; t is not null; t = t.Parent) if (ReferenceEquals(t, other)) return true;
        return false;
    }

    /// <summary>Interface rectangles redraw when their order changes.</summary>
    protected virtual void OnOrderChanged() { }

    /// <summary>Interface rectangles find their place on the new parent.</summary>
    protected virtual void OnParentChanged(Transform? from, bool keepWorld) { }

    /// <summary>The object has been switched on or off, itself or with a parent.</summary>
    protected internal virtual void OnActiveChanged() { }

    /// <summary>Called whenever the pose relative to the world may have changed.</summary>
    protected virtual void OnMoved() { }

    protected void MarkMoved()
    {
        isStale = isInverseStale = true;
        Version++;
        OnMoved();
        Listener?.OnPoseChanged();
        List<SceneObject> children = Object.Children;
        for (int i = 0; i < children.Count; i++) children[i].Transform.MarkMoved();
    }

    private void Refresh()
    {
        if (!isStale) return;
        isStale = false;
        Matrix4x4 m = Matrix4x4.CreateFromQuaternion(localRotation);
        m.M11 *= localScale.X;
        m.M12 *= localScale.X;
        m.M13 *= localScale.X;
        m.M21 *= localScale.Y;
        m.M22 *= localScale.Y;
        m.M23 *= localScale.Y;
        m.M31 *= localScale.Z;
        m.M32 *= localScale.Z;
        m.M33 *= localScale.Z;
        m.Translation = localPosition;
        localToWorld = Parent is null ? m : m * Parent.LocalToWorld;
        rotation = Parent is null ? localRotation : Quaternion.Normalize(Parent.Rotation * localRotation);
    }
}
