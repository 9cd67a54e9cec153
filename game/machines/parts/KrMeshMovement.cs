namespace Kr.MachineSystem;

/// <summary>Moves an object between two places as far as a part has moved.</summary>
public sealed class KrMeshMovement : KrMachineComponent
{
    /// <summary>Where the object is at the part's states 0 and 1.</summary>
    public Transform startPosition = null!, endPosition = null!;

    public KrMovementComponent targetComponent = null!;

    public override void InitComponent() => UpdateComponent();

    public override void OnTransportModeChanged(bool enable) => UpdateComponent();

    public override void UpdateComponent() =>
        Transform.Position = Vector3.Lerp(startPosition.Position, endPosition.Position, Math.Clamp(targetComponent.state, 0, 1));

    public override void ResetComponent(ResetObjectType setType) => Transform.Position = startPosition.Position;
}
