namespace Kr;

/// <summary>
/// Finds from where a view sees the work in the free part of the picture: below the hints, above the dashboard, and above the pictures
/// of the levers to both sides of that. Of the machine itself, any part may be behind those.
/// </summary>
/// <param name="look">The camera's rotation.</param>
/// <param name="around">A place among the points. The view looks at something that is as far away.</param>
/// <param name="nearest">Metres from where the view looks if it can.</param>
internal struct KrCameraFit(Quaternion look, Vector3 around, float nearest)
{
    /// <summary>Slopes of the lines of sight along the edges of that part. The whole picture reaches a little further.</summary>
    private const float Upper = 0.27f, OverDashboard = 0.36f, OverLevers = 0.2f, Whole = 0.54f;

    /// <summary>The same beside the list of keys, at the right side, and between the levers, for a picture as wide as high.</summary>
    private const float BesideKeys = 0.31f, Aside = 0.48f, BetweenLevers = 0.2f;

    /// <summary>Between which places a view may look to see each point, from no distance, and how they part with each metre.</summary>
    private static readonly List<(Vector2 Least, Vector2 Most, Vector2 RightUp, Vector2 LeftDown)> points = [];

    private readonly Quaternion toView = Quaternion.Conjugate(look);
    private readonly Vector2 shape = new((float)Display.Width / Display.Height, 1);
    private Vector2? subject;

    private readonly Vector3 ToView(Vector3 point) => Vector3.Transform(point - around, toView);

    public readonly void Include(Vector3 point)
    {
        Vector3 seen = ToView(point);
        bool isBetween = MathF.Abs(seen.X) < BetweenLevers * shape.X * (seen.Z + nearest);
        Add(seen, new(Aside, Upper), new(BesideKeys, isBetween ? OverDashboard : OverLevers));
    }

    public readonly void IncludeMachine(Vector3 point) => Add(ToView(point), new(Whole), new(Whole));

    /// <param name="rightUp">Slopes of the lines of sight along the right and the upper edge of where the point may be.</param>
    private readonly void Add(Vector3 seen, Vector2 rightUp, Vector2 leftDown)
    {
        Vector2 place = new(seen.X, seen.Y);
        points.Add((place - rightUp * shape * seen.Z, place + leftDown * shape * seen.Z, rightUp * shape, leftDown * shape));
    }

    /// <summary>The point stands in the middle, as far as all others stay in the picture.</summary>
    public void LookAt(Vector3 point) => subject = new(ToView(point).X, ToView(point).Y);

    /// <summary>What the view looks at, from the place and as the camera is turned, and from how many metres.</summary>
    public readonly (Vector3 Middle, float Distance) Find()
    {
        float distance = nearest;
        foreach (var one in points)
            foreach (var other in points)
            {
                Vector2 needed = (one.Least - other.Most) / (one.RightUp + other.LeftDown);
                distance = MathF.Max(distance, MathF.Max(needed.X, needed.Y));
            }
        Vector2 least = new(float.MinValue), most = new(float.MaxValue);
        foreach (var point in points)
        {
            least = Vector2.Max(least, point.Least - point.RightUp * distance);
            most = Vector2.Min(most, point.Most + point.LeftDown * distance);
        }
        points.Clear();
        Vector2 middle = (least + most) / 2 + (Aside - BesideKeys) / 2 * distance * shape.X * Vector2.UnitX;
        return (new(Vector2.Min(Vector2.Max(subject ?? middle, least), most), 0), distance);
    }
}
