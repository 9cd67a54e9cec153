namespace Kr;

/// <summary>
/// Finds from where a view sees some points in the free part of the picture: below the hints, above the dashboard, and above the pictures
/// of the levers to both sides of that.
/// </summary>
/// <param name="look">The camera's rotation.</param>
/// <param name="around">A place among the points. The view looks at something that is as far away.</param>
/// <param name="nearest">Metres from where the view looks if it can.</param>
internal struct KrCameraFit(Quaternion look, Vector3 around, float nearest)
{
    /// <summary>Slopes of the lines of sight along the edges of that part. The whole picture reaches up to 0.58.</summary>
    private const float Upper = 0.27f, OverDashboard = 0.36f, OverLevers = 0.2f;

    /// <summary>
    /// The same at its left side, where the keys are listed, at its right side, and between the levers, for a picture as wide as high.
    /// </summary>
    private const float BesideKeys = 0.31f, Aside = 0.48f, BetweenLevers = 0.2f;

    private readonly Quaternion toView = Quaternion.Conjugate(look);
    private readonly float shape = (float)Display.Width / Display.Height;

    /// <summary>Where the outermost lines of sight along the edges pass the place.</summary>
    private float top = float.MinValue, overDashboard = float.MaxValue, overLevers = float.MaxValue;

    private float left = float.MaxValue, right = float.MinValue;

    public void Include(Vector3 point)
    {
        Vector3 seen = Vector3.Transform(point - around, toView);
        top = MathF.Max(top, seen.Y - Upper * seen.Z);
        right = MathF.Max(right, seen.X - Aside * shape * seen.Z);
        left = MathF.Min(left, seen.X + BesideKeys * shape * seen.Z);
        if (MathF.Abs(seen.X) < BetweenLevers * shape * (seen.Z + nearest))
            overDashboard = MathF.Min(overDashboard, seen.Y + OverDashboard * seen.Z);
        else overLevers = MathF.Min(overLevers, seen.Y + OverLevers * seen.Z);
    }

    /// <summary>What the view looks at, from the place and as the camera is turned, and from how many metres.</summary>
    public readonly (Vector3 Middle, float Distance) Find()
    {
        float distance = MathF.Max(nearest, (right - left) / ((BesideKeys + Aside) * shape));
        distance = MathF.Max(distance, (top - overDashboard) / (Upper + OverDashboard));
        distance = MathF.Max(distance, (top - overLevers) / (Upper + OverLevers));
        float highest = MathF.Min(overDashboard + OverDashboard * distance, overLevers + OverLevers * distance);
        float middle = MathF.Max((left + right) / 2, right - Aside * shape * distance);
        middle = MathF.Min(middle, left + BesideKeys * shape * distance);
        return (new(middle, (top - Upper * distance + highest) / 2, 0), distance);
    }
}
