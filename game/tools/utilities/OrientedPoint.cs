namespace Kr.Deprecated;

/// <summary>A place on a curve and the way it faces.</summary>
public readonly record struct OrientedPoint(Vector3 pos, Quaternion rot)
{
    public Vector3 LocalToWorld(Vector3 point) => pos + LocalToWorldDirection(point);

    public Vector3 LocalToWorldDirection(Vector3 direction) => Vector3.Transform(direction, rot);
}
