namespace Kr;

/// <summary>A place with a direction. One at the world's origin stands for "no place".</summary>
public struct KrPoint(Vector3 position, Quaternion rotation) : IEquatable<KrPoint>
{
    private const float SamePlace = 9.999995e-12f, SameTurn = 0.999999f;

    public static readonly KrPoint cachedIdentity = new(Vector3.Zero, Quaternion.Identity);

    public Vector3 position = position;
    public Quaternion rotation = rotation;

    public KrPoint(Transform node) : this(node.Position, node.Rotation) { }

    public readonly bool IsNull() => position.AlmostEquals(Vector3.Zero);

    public readonly bool Equals(KrPoint other) =>
        position.AlmostEquals(other.position) && Quaternion.Dot(rotation, other.rotation) > SameTurn;

    public readonly override bool Equals(object? obj) => obj is KrPoint other && Equals(other);

    // Points that count as equal may differ in their last digits, so only a coarse hash fits.
    public readonly override int GetHashCode() => 0;

    /// <summary>Turned by less than a degree, and nearer than the root of the threshold.</summary>
    public readonly bool AlmostEquals(Vector3 position, Quaternion rotation, float threshold) =>
        this.rotation.AlmostEquals(rotation, 1) && this.position.AlmostEquals(position, threshold);

    [Unused] public readonly bool AlmostEquals(KrPoint other) => AlmostEquals(other.position, other.rotation, SamePlace);

    [Unused] public readonly bool AlmostEquals(Transform node) => AlmostEquals(node.Position, node.Rotation, SamePlace);

    public readonly Vector3 LocalToWorld(Vector3 localPosition) => position + Vector3.Transform(localPosition, rotation);

    public readonly Vector3 WorldToLocal(Vector3 worldPosition) =>
        Vector3.Transform(worldPosition - position, Quaternion.Inverse(rotation));

    [Unused] public readonly Vector3 LocalToWorldDirection(Vector3 direction) => Vector3.Transform(direction, rotation);
}
