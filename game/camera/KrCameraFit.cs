namespace Kr;

/// <summary>
/// Finds how far a view has to rise, and from how far away it has to look, until some points stand in the free part of the picture: below
/// the hints and above the dashboard and the pictures of the levers beside it.
/// </summary>
/// <param name="look">The camera's rotation.</param>
/// <param name="target">What the view circles around.</param>
internal struct KrCameraFit(Quaternion look, Vector3 target)
{
    /// <summary>Slopes of the lines of sight along the edges of that part. The whole picture reaches up to 0.58.</summary>
    private const float Upper = 0.27f, Lower = 0.2f;

    /// <summary>The same at its sides, for a picture as wide as high.</summary>
    private const float Aside = 0.48f;

    private readonly Quaternion toView = Quaternion.Conjugate(look);

    /// <summary>
    /// How high the highest line of sight along the upper edge passes the target, how high the lowest one along the lower edge, and how far
    /// away a camera sees all between the sides.
    /// </summary>
    private float top = float.MinValue, bottom = float.MaxValue, fromSides = 0;

    public void Include(Vector3 point)
    {
        Vector3 seen = Vector3.Transform(point - target, toView);
        top = MathF.Max(top, seen.Y - Upper * seen.Z);
        bottom = MathF.Min(bottom, seen.Y + Lower * seen.Z);
        fromSides = MathF.Max(fromSides, MathF.Abs(seen.X) * Display.Height / (Aside * Display.Width) - seen.Z);
    }

    /// <summary>Metres from the target, and those by which that has to rise; below 0 it sinks.</summary>
    /// <param name="nearest">From where the view looks if it can.</param>
    /// <param name="deepest">Metres by which the target may sink.</param>
    public readonly (float Distance, float Rise) Find(float nearest, float deepest)
    {
        Vector3 up = Vector3.Transform(Vector3.UnitY, toView);
        float risesAtTop = up.Y - Upper * up.Z, risesAtBottom = up.Y + Lower * up.Z;
        float forBoth = (top * risesAtBottom - bottom * risesAtTop) / (Upper * risesAtBottom + Lower * risesAtTop);
        float forBottom = -(bottom + deepest * risesAtBottom) / Lower;
        float distance = MathF.Max(MathF.Max(nearest, fromSides), MathF.Max(forBottom, forBoth));
        float least = (top - Upper * distance) / risesAtTop, most = (bottom + Lower * distance) / risesAtBottom;
        return (distance, MathF.Min(MathF.Max(0, least), most));
    }
}
