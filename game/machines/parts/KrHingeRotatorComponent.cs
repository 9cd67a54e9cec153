/*
 * Bends a hinge by moving the target of its spring, so that physics turns the part instead of the
 * code. InitComponent checks the setup, and if that fails, the later steps leave the hinge alone.
 * Physics steps and resets pass the moving part's state through the curve to an angle between the
 * joint's limits.
 */
using Kr.Persistence;

namespace Kr.MachineSystem;

/// <summary>Bends a hinge as far as a part has moved.</summary>
public sealed class KrHingeRotatorComponent : KrMachineComponent
{
    public KrMovementComponent? targetComp;

    /// <summary>Share of the hinge's range at each state of the part.</summary>
    public Curve curve = Curve.Linear(0, 0, 1, 1);

    private HingeJoint? joint;
    /// <summary>
    /// Starts outside the states from 0 to 1, so the first call sets an angle.
    /// </summary>
    private float oldState = -1;
    private bool initalized;

    public override void InitComponent()
    {
        joint = Get<HingeJoint>();
        oldState = -1;
        string? problem = FindProblem();
        initalized = problem is null;
        if (!initalized) Log.Error($"{nameof(KrHingeRotatorComponent)} is setup wrong: {problem}", Object);
    }

    private string? FindProblem()
    {
        if (!targetComp) return "Target MovementComponent is null!";
        if (!joint) return "Can't find HingeJoint!";
        if (!joint.UseLimits || !joint.UseSpring) return "Joint uses wrong settings!";
        return joint.Limits is { Min: 0, Max: 0 } ? "Joint limits are not setup!" : null;
    }

    public override void FixedUpdateComponent() => SetTargetRotation();

    public override void ResetComponent(ResetObjectType setType) => SetTargetRotation();

    public void SetTargetRotation()
    {
        if (!initalized || MathF.Abs(targetComp!.state - oldState) < 1e-6f) return;
        oldState = targetComp.state;
        HingeLimits limits = joint!.Limits;
        // With limits of 0 and 90 and the straight curve, a state of 0.5 gives 45 degrees. The
        // clamp keeps a curve that overshoots within the limits.
        SetAngle(float.Lerp(limits.Min, limits.Max, Math.Clamp(curve.Evaluate(oldState), 0, 1)));
    }

    /// <summary>
    /// Changes the target alone and keeps the spring's other values.
    /// </summary>
    private void SetAngle(float angle) => joint!.Spring = joint.Spring with { TargetPosition = angle };

    public override void OnStore()
    {
        var record = new KrHingeRotatorPersistence();
        if (initalized)
        {
            record.rotation = Transform.Rotation;
            record.targetAngle = joint!.Spring.TargetPosition;
        }
        componentData = record;
        base.OnStore();
    }

    public override void OnRestore()
    {
        base.OnRestore();
        if (!initalized || componentData is not KrHingeRotatorPersistence record) return;
        Transform.Rotation = record.rotation;
        SetAngle(record.targetAngle);
    }
}
