namespace Kr.MachineSystem;

/// <summary>Keeps an object turned towards another one.</summary>
public sealed class KrLookAtComponent : KrMachineComponent
{
    public Transform targetObject = null!;

    /// <summary>Factors of the object's local Euler angles: 0 holds one at zero.</summary>
    public Vector3 blockedAxes = Vector3.One;

    public override void InitComponent() => SetRotation();

    public override void UpdateComponent() => SetRotation();

    public override void ResetComponent(ResetObjectType setType) => SetRotation();

    public override void OnTransportModeChanged(bool enable) => SetRotation();

    public override void OnRestore()
    {
        base.OnRestore();
        SetRotation();
    }

    public void SetRotation()
    {
        Transform.LookAt(targetObject.Position, Transform.Up);
        if (blockedAxes != Vector3.One) Transform.LocalEuler *= blockedAxes;
    }
}
