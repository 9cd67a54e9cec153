namespace Kr;

/// <summary>
/// Finds from where a view sees some points in the free part of the picture: below the hints, and above the dashboard and the pictures of
/// the levers beside it.
/// </summary>
/// <param name="look">The camera's rotation.</param>
/// <param name="around">A place among the points. The view looks at something that is as far away.</param>
internal struct KrCameraFit(Quaternion look, Vector3 around)
{
    /// <summary>Slopes of the lines of sight along the edges of that part. The whole picture reaches up to 0.58.</summary>
    private const float Upper = 0.27f, Lower = 0.2f;

    /// <summary>The same at its sides, for a picture as wide as high.</summary>
    private const float Aside = 0.48f;

    private readonly Quaternion toView = Quaternion.Conjugate(look);
    private readonly float aside = Aside * Display.Width / Display.Height;

    /// <summary>Where the outermost lines of sight along the four edges pass the place.</summary>
    private float top = float.MinValue, bottom = float.MaxValue, left = float.MaxValue, right = float.MinValue;

    public void Include(Vector3 point)
    {
        Vector3 seen = Vector3.Transform(point - around, toView);
        top = MathF.Max(top, seen.Y - Upper * seen.Z);
        bottom = MathF.Min(bottom, seen.Y + Lower * seen.Z);
        right = MathF.Max(right, seen.X - aside * seen.Z);
        left = MathF.Min(left, seen.X + aside * seen.Z);
    }

    /// <summary>What the view looks at, from the place and as the camera is turned, and from how many metres.</summary>
    /// <param name="nearest">From where the view looks if it can.</param>
    public readonly (Vector3 Middle, float Distance) Find(float nearest)
    {
        float distance = MathF.Max(nearest, MathF.Max((top - bottom) / (Upper + Lower), (right - left) / (2 * aside)));
        return (new((left + right) / 2, (top + bottom + (Lower - Upper) * distance) / 2, 0), distance);
    }
}
