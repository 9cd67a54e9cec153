namespace Kr.MachineSystem;

/// <summary>Turns a cylinder's barrel about its pivot so that it points at its mount on the part that it pushes.</summary>
public sealed class KrHydraulicComponent : KrMachineComponent
{
    public bool isEnabled = true;

    /// <summary>Frame in which the barrel turns: its parent, unless the template names another one.</summary>
    public Transform? B;
    [Unused] public bool useCustomB;

    /// <summary>The mount on the moving part.</summary>
    public Transform? target;

    /// <summary>Degrees that the barrel is turned further about its x axis.</summary>
    [Unused] public float offset;

    /// <summary>Hold the barrel's angle about that axis at 0.</summary>
    [Unused] public bool lockYAxis, lockZAxis;

    /// <summary>The barrel's up direction in the space of <see cref="B"/>; <see cref="SetInitialDirection"/> finds it.</summary>
    public Vector3 initDirection;

    [Unused] public bool updateOnInit;

    private float BALenght;
    private bool properSetup = true;

    public override void InitComponent()
    {
        CheckSetup();
        if (updateOnInit) CalculateRotation();
    }

    public override void UpdateComponent() => CalculateRotation();

    public override void ResetComponent(ResetObjectType setType) => CalculateRotation();

    public override void OnSetMachine(SetObjectParams setParams, ResetObjectType setType) => CalculateRotation();

    public override void OnTransportModeChanged(bool enable) => CalculateRotation();

    public override void OnRestore()
    {
        base.OnRestore();
        CalculateRotation();
    }

    public void CheckSetup()
    {
        if (!useCustomB) B = Transform.Parent;
        if (B is null) Log.Error("Hydraulic: This object has no parent transform. Calculation can't be done.", Object);
        if (target is null) Log.Error("Hydraulic: No target set.", Object);
        properSetup = B is not null && target is not null;
        if (properSetup) BALenght = Vector3.Distance(Transform.Position, B!.Position);
    }

    /// <summary>Called by the template in the barrel's designed pose.</summary>
    /// <param name="flipRotation">The mount lies below the line to the anchor.</param>
    public void SetInitialDirection(bool flipRotation = false)
    {
        Transform anchor = useCustomB ? B! : Transform.Parent!;
        Vector3 towards = target!.Position - Transform.Position;
        Quaternion designed = Turn.Look(anchor.Position - Transform.Position, flipRotation ? -towards : towards);
        initDirection = anchor.ToLocalDirection(Vector3.Transform(Vector3.UnitY, designed));
    }

    public void CalculateRotation()
    {
        if (!isEnabled || !properSetup || B is null || target is null) return;
        Vector3 pivot = Transform.Position, toTarget = target.Position - pivot;
        Vector3 up = B.ToWorldDirection(initDirection);
        float alpha = GetAlphaAngle(Vector3.Distance(target.Position, B.Position), toTarget.Length(), BALenght);
        if (float.IsNaN(alpha)) alpha = 180;
        Quaternion toAnchor = Quaternion.Inverse(B.Rotation) * Turn.Look(B.Position - pivot, up);
        if (lockYAxis || lockZAxis)
        {
            Vector3 euler = Turn.ToEuler(toAnchor);
            toAnchor = Turn.Euler(euler.X, lockYAxis ? 0 : euler.Y, lockZAxis ? 0 : euler.Z);
        }
        float turn = Vector3.Dot(toTarget, up) < 0 ? 360 - alpha : alpha;
        Transform.Rotation = B.Rotation * toAnchor * Turn.Euler(offset - turn, 0, 0);
    }

    /// <summary>Degrees between the sides b and c of a triangle; NaN when the three cannot meet.</summary>
    public static float GetAlphaAngle(float a, float b, float c) =>
        float.RadiansToDegrees(MathF.Acos((b * b + c * c - a * a) / (2 * b * c)));
}
