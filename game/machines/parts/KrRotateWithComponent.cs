namespace Kr.MachineSystem;

/// <summary>
/// Turns a link of a four-point linkage so that it stays connected while the other points move. The object is the point C; it is joined
/// to B and D, and both of these to A.
/// </summary>
public sealed class KrRotateWithComponent : KrMachineComponent
{
    private const double Rad2Degree = 57.29577951308232;

    public bool isEnabled = true, updateOnInit;

    public Transform A = null!, B = null!, D = null!;

    /// <summary>Softens the last degree before the linkage is stretched out.</summary>
    [Unused] public bool fixPrecisionProblem;

    /// <summary>Degrees that the link is turned further about its x axis.</summary>
    [Unused] public float offset;

    /// <summary>Hold the link's angle about that axis at 0.</summary>
    [Unused] public bool lockYAxis, lockZAxis;

    /// <summary>
    /// Measured by <see cref="SetInitialDirection"/>: lengths of AB, CB, CD and DA, and the link's up direction in its parent's space.
    /// </summary>
    public double aLength, bLength, cLength, dLength;
    public Vector3 initDirectionCB;

    /// <summary>Degrees: the largest angle of a stretched linkage, and the measured angle at which it is reached.</summary>
    public float acosAngle = 1.5f, lerpAngle = 1.53f;

    private Transform? parentTransform;
    private bool properSetup = true;

    public override void InitComponent()
    {
        CheckSetup();
        if (updateOnInit) CalculateRotation();
    }

    public override void UpdateComponent() => CalculateRotation();

    public override void ResetComponent(ResetObjectType setType) => CalculateRotation();

    public void CheckSetup()
    {
        parentTransform = Transform.Parent;
        properSetup = parentTransform is not null;
        if (!properSetup) Log.Error("RotateWith: This object has no parent transform. Calculation can't be done.", Object);
    }

    /// <summary>Called by the template in the linkage's designed pose.</summary>
    public void SetInitialDirection(bool flipCBRotation = false)
    {
        Vector3 a = A.Position, b = B.Position, c = Transform.Position, d = D.Position, up = a - b;
        Quaternion designed = Turn.Look(b - c, flipCBRotation ? -up : up);
        initDirectionCB = Transform.Parent!.ToLocalDirection(Vector3.Transform(Vector3.UnitY, designed));
        aLength = Magnitude(a - b);
        bLength = Magnitude(c - b);
        cLength = Magnitude(c - d);
        dLength = Magnitude(d - a);
    }

    public void CalculateRotation()
    {
        if (!isEnabled || !properSetup) return;
        Vector3 c = Transform.Position, toA = A.Position - c, toB = B.Position - c;
        double b = Magnitude(toA);
        double alpha = GetAlphaAngle(aLength, b, bLength), beta = GetAlphaAngle(dLength, cLength, b);
        if (double.IsNaN(alpha)) alpha = AngleBetween(toB, toA);
        if (fixPrecisionProblem && b >= aLength + bLength) alpha = acosAngle * KrMath.InverseLerp(0, lerpAngle, AngleBetween(toA, toB));
        if (double.IsNaN(beta)) beta = 0;
        Vector3 up = parentTransform!.ToWorldDirection(initDirectionCB);
        if (Vector3.Dot(A.Position - B.Position, up) <= 0) alpha = -alpha;

        Quaternion along = Quaternion.Inverse(parentTransform.Rotation) * Turn.Look(toB, up);
        if (lockYAxis || lockZAxis)
        {
            Vector3 euler = Turn.ToEuler(along);
            along = Turn.Euler(euler.X, lockYAxis ? 0 : euler.Y, lockZAxis ? 0 : euler.Z);
        }
        Transform.Rotation = parentTransform.Rotation * along * Turn.Euler(offset - (float)(beta + alpha), 0, 0);
    }

    private static float AngleBetween(Vector3 a, Vector3 b) =>
        float.RadiansToDegrees(MathF.Atan2(Vector3.Cross(a, b).Length(), Vector3.Dot(a, b)));

    public static double Magnitude(Vector3 v) => Math.Sqrt((double)v.X * v.X + (double)v.Y * v.Y + (double)v.Z * v.Z);

    /// <summary>Degrees between the sides b and c of a triangle; NaN when the three cannot meet.</summary>
    public static double GetAlphaAngle(double a, double b, double c) => Math.Acos((a * a - b * b - c * c) / (-2 * b * c)) * Rad2Degree;
}
