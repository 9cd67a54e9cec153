namespace Kr;

// Is a point inside a box or an outline? A point on a box's surface is outside.
public partial class KrPositionManager
{
    public static bool CheckPoint(BoxCollider box, Vector3 testPoint) =>
        CheckPoint(box.Transform.ToWorldPoint(box.Center), box.Size, box.Transform.Rotation, testPoint);

    /// <summary>The point is given in the box's frame.</summary>
    public static bool CheckPoint(Vector3 boxSize, Vector3 testPoint)
    {
        Vector3 beyond = Vector3.Abs(testPoint) - boxSize / 2;
        return beyond.X < 0 && beyond.Y < 0 && beyond.Z < 0;
    }

    public static bool CheckPoint(Vector3 boxPosition, Vector3 boxSize, Quaternion boxRotation, Vector3 testPoint) =>
        CheckPoint(boxSize, Vector3.Transform(testPoint - boxPosition, Quaternion.Inverse(boxRotation)));

    /// <summary>The box stands along the world's axes.</summary>
    public static bool CheckPoint(Vector3 boxPosition, Vector3 boxSize, Vector3 testPoint) => CheckPoint(boxSize, testPoint - boxPosition);

    /// <summary>A point level with a corner counts for one of the two edges that meet there.</summary>
    public static bool PolygonContainsPoint(Vector2[] polyPoints, Vector2 p) => KrKDTree.PolygonContainsPoint(polyPoints, p.X, p.Y);
}
