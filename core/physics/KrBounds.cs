namespace Kr;

/// <summary>A box in the frame of an object.</summary>
public struct KrBounds(Vector3 size, Vector3 center) : IEquatable<KrBounds>
{
    public static readonly KrBounds cachedIdentity = new(Vector3.One, Vector3.Zero);

    public Vector3 size = size, center = center;

    public KrBounds(BoxCollider box) : this(box.Size, box.Center) { }

    public readonly bool Equals(KrBounds other) => size.AlmostEquals(other.size) && center.AlmostEquals(other.center);

    [Unused] public readonly bool Equals(BoxCollider box) => Equals(new KrBounds(box));

    public readonly override bool Equals(object? obj) => obj is KrBounds other && Equals(other);

    // Boxes that count as equal may differ in their last digits, so only a coarse hash fits.
    public readonly override int GetHashCode() => 0;
}
