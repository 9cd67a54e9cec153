namespace Kr.MachineSystem;

/// <summary>Stands at the root of a cockpit and brings its parts to life.</summary>
public sealed class KrMachineInteriorLoader : KrBehaviour
{
    public KrMachineInteriorComponent[] interiorComponents = [];

    /// <summary>Colliders of the cockpit, which open the machine's menu.</summary>
    public Collider[] contextMenuCollider { get; private set; } = [];

    public void ActivateInterior(KrMachine machine)
    {
        if (interiorComponents.Length == 0)
        {
            interiorComponents = [.. Object.GetAllInChildren<KrMachineInteriorComponent>(includeInactive: true)];
            Log.Error("Interior Components were not set for this machine!", Object);
            return;
        }
        foreach (KrMachineInteriorComponent part in interiorComponents) if (part) part.Activate(machine);
        contextMenuCollider = [.. Object.GetAllInChildren<Collider>()];
    }

    public void DeactivateInterior()
    {
        foreach (KrMachineInteriorComponent part in interiorComponents) if (part) part.Deactivate();
        contextMenuCollider = [];
    }
}
