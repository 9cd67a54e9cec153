namespace Kr.MachineSystem;

/// <summary>Slides a piston rod, or any other object, along one of its axes as far as a part has moved.</summary>
public sealed class KrHydraulicCylinderComponent : KrMachineComponent
{
    public KrMovementComponent? movementComponent;

    /// <summary>The part's states between which the rod slides.</summary>
    public Vector2 stateBorders = Vector2.UnitY;

    public Axis axis = Axis.Z;

    /// <summary>Metres of the whole way.</summary>
    public float maxMovementRange;

    private Vector3 minPosition, maxPosition;

    public override void InitComponent()
    {
        minPosition = Transform.LocalPosition;
        RecaculateMaximumPosition();
        CalculateTranslation();
    }

    public override void UpdateComponent() => CalculateTranslation();

    public override void ResetComponent(ResetObjectType setType) => CalculateTranslation();

    public override void OnRestore()
    {
        base.OnRestore();
        CalculateTranslation();
    }

    /// <summary>Call it when <see cref="maxMovementRange"/> has changed.</summary>
    public void RecaculateMaximumPosition()
    {
        Vector3 along = axis switch { Axis.X => Vector3.UnitX, Axis.Y => Vector3.UnitY, _ => Vector3.UnitZ };
        maxPosition = minPosition + along * maxMovementRange;
    }

    public void CalculateTranslation()
    {
        if (!movementComponent) return;
        float share = KrMath.InverseLerp(stateBorders.X, stateBorders.Y, movementComponent.state);
        Transform.LocalPosition = Vector3.Lerp(minPosition, maxPosition, share);
    }
}
