namespace Kr;

/// <summary>Directions on a plane by name.</summary>
[Unused]
public static class Vector2Cached
{
    public static readonly Vector2 zero = Vector2.Zero, one = Vector2.One, up = Vector2.UnitY, down = -Vector2.UnitY,
        right = Vector2.UnitX, left = -Vector2.UnitX;
}

/// <summary>Directions in space by name.</summary>
[Unused]
public static class Vector3Cached
{
    public static readonly Vector3 zero = Vector3.Zero, one = Vector3.One, up = Vector3.UnitY, down = -Vector3.UnitY,
        forward = Vector3.UnitZ, backward = -Vector3.UnitZ, right = Vector3.UnitX, left = -Vector3.UnitX;
}

/// <summary>The rotation that turns nothing.</summary>
[Unused]
public static class QuaternionCached
{
    public static readonly Quaternion identity = Quaternion.Identity;
}
