namespace Kr;

/// <summary>Adds to box colliders. Their object's scale is left out.</summary>
public static class BoxShapeExtensions
{
    /// <summary>Whether a place lies in the box, or nearer to it than the radius on every axis.</summary>
    public static bool Contains(this BoxCollider box, Vector3 testPoint, float radius = 0) =>
        BoundsExtensions.Contains(box.Center, box.Size / 2, testPoint, box.Transform.Position, box.Transform.Rotation, radius);

    /// <summary>Radius of a sphere that decides whether the box may be in sight.</summary>
    public static float GetShpereRadius(this BoxCollider box) => (Vector3.Abs(box.Center) + box.Bounds.Extents).GetHighestComponent();
}
