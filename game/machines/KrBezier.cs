using Kr.MachineSystem;

namespace Kr;

/// <summary>
/// A curve from one part of a machine (A) to another (B), for what hangs between them. Its handles follow the parts' movement.
/// Set the points first, then take the path.
/// </summary>
public sealed partial class KrBezier
{
    /// <summary>Poses of a path, at least 2.</summary>
    public int splineSamples = 8;
    public Transform aTransform = null!;
    public KrMovementComponent? aMovementComponent;

    /// <summary>When set, both handles follow the machine's steering.</summary>
    public KrArticulatedComponent? articulatedComponent;

    // Handles in the frame of their own part, for both ends of its movement. B's points away from B into the curve.
    public Vector3 aDirStart = Vector3.UnitZ, aDirEnd = Vector3.UnitZ;
    public Vector3 scale = Vector3.One;
    public Transform bTransform = null!;
    public KrMovementComponent? bMovementComponent;
    public Vector3 bDirStart = new(0, 0, 0.1f), bDirEnd = new(0, 0, 0.1f);

    private readonly Vector3[] points = new Vector3[4];
    private Vector3 line;
    private float ratio;

    /// <summary>Places the curve in the frame of A, without A's scale.</summary>
    public void SetPointsLocal()
    {
        Quaternion toLocal = Quaternion.Inverse(aTransform.Rotation);
        points[0] = Vector3.Zero;
        points[1] = StartHandle;
        points[3] = Vector3.Transform(bTransform.Position - aTransform.Position, toLocal);
        points[2] = points[3] + Vector3.Transform(EndHandle, toLocal * bTransform.Rotation);
        line = points[3];
    }

    private Vector3 StartHandle => Blend(aDirStart, aDirEnd, aMovementComponent);

    private Vector3 EndHandle => Blend(bDirStart, bDirEnd, bMovementComponent);

    private Vector3 Blend(Vector3 start, Vector3 end, KrMovementComponent? part)
    {
        float state = articulatedComponent ? articulatedComponent.SteerState : part!.state;
        return Vector3.Lerp(start, end, Math.Clamp(state, 0, 1));
    }

    /// <summary>Carries the points, not the orientation's reference, into another frame.</summary>
    public void ApplyOffset(KrPoint offset)
    {
        for (int i = 0; i < points.Length; i++) points[i] = offset.LocalToWorld(points[i]);
    }

    /// <summary>Chooses the place that the next questions are about: 0 at A, 1 at B.</summary>
    public void SetRatio(float t) => ratio = t;

    public Vector3 GetPoint()
    {
        float t = ratio, u = 1 - t;
        return points[0] * (u * u * u) + points[1] * (u * u * 3 * t) + points[2] * (u * 3 * (t * t)) + points[3] * (t * t * t);
    }

    /// <summary>The curve's direction; its length is a third of the slope.</summary>
    public Vector3 GetTangent()
    {
        float t = ratio, u = 1 - t;
        return -points[0] * (u * u) + points[1] * (u * u * 3 + u * -2) + points[2] * (t * 2 + t * t * -3) + points[3] * (t * t);
    }

    public Vector3 GetUp(Vector3 point) => Vector3.Cross(line, point);

    public Vector3 GetNormal(Vector3 up, Vector3 tangent) => Vector3.Cross(tangent, Vector3.Cross(up, tangent));

    public Quaternion GetOrientation(Vector3 point)
    {
        Vector3 tangent = GetTangent();
        return Turn.Look(tangent, GetNormal(GetUp(point), tangent));
    }

    /// <summary>Fills a list that the caller keeps.</summary>
    public void GetPathNoAlloc(List<KrPoint> list)
    {
        splineSamples = Math.Max(splineSamples, 2);
        list.Clear();
        list.EnsureCapacity(splineSamples);
        for (int i = 0; i < splineSamples; i++)
        {
            SetRatio(i / (splineSamples - 1f));
            Vector3 point = GetPoint();
            list.Add(new KrPoint(point, GetOrientation(point)));
        }
    }
}
