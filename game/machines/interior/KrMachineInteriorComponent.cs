namespace Kr.MachineSystem;

/// <summary>
/// Something in a cockpit that moves with what the driver or the machine does. It turns from the pose in which it was built.
/// </summary>
public abstract class KrMachineInteriorComponent : KrBehaviour
{
    private Quaternion initialRotation;

    protected KrMachine Machine { get; private set; } = null!;

    private bool isActivated;

    public void Activate(KrMachine machine)
    {
        if (isActivated) return;
        isActivated = true;
        Machine = machine;
        initialRotation = Transform.LocalRotation;
        OnActivate();
        RegisterForUpdate(KrMachineManager.Instance);
    }

    /// <summary>Goes back to its rest.</summary>
    public void Deactivate()
    {
        if (!isActivated) return;
        isActivated = false;
        UnregisterFromUpdate();
        Transform.LocalRotation = initialRotation;
    }

    /// <summary>The part knows its machine now.</summary>
    protected virtual void OnActivate() { }

    /// <summary>How far the part is turned now, about its own axes.</summary>
    protected abstract Quaternion Turned { get; }

    public sealed override void OnUpdate() => Transform.LocalRotation = initialRotation * Turned;

    protected static float Axis(string name) => name.Length > 0 ? KrInputManager.WorldInput.GetAxis(name) : 0;
}
