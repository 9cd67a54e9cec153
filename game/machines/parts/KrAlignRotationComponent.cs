namespace Kr.MachineSystem;

/// <summary>Turns a part in step with a moving one.</summary>
public partial class KrAlignRotationComponent : KrMachineComponent
{
    public KrMovementComponent? movementComponent;
    [Unused] public Axis axis;

    /// <summary>Degrees while the moving part is at one limit and at the other.</summary>
    public float state0, state1 = 90;

    public override void InitComponent() => CalculateRotation();

    public override void UpdateComponent() => CalculateRotation();

    public override void ResetComponent(ResetObjectType setType) => CalculateRotation();

    public override void OnTransportModeChanged(bool enable) => CalculateRotation();

    public override void OnRestore()
    {
        base.OnRestore();
        CalculateRotation();
    }

    public void CalculateRotation()
    {
        if (!movementComponent) return;
        Vector3 turn = axis == Axis.X ? Vector3.UnitX : axis == Axis.Y ? Vector3.UnitY : Vector3.UnitZ;
        Transform.LocalEuler = turn * float.Lerp(state0, state1, movementComponent.state);
    }
}
