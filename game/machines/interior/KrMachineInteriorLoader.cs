namespace Kr.MachineSystem;

/// <summary>Stands at the root of a cockpit and brings its parts to life.</summary>
public sealed class KrMachineInteriorLoader : KrBehaviour
{
    public KrMachineInteriorComponent[] interiorComponents = [];

    public void ActivateInterior(KrMachine machine)
    {
        foreach (KrMachineInteriorComponent part in interiorComponents) part.Activate(machine);
    }

    public void DeactivateInterior()
    {
        foreach (KrMachineInteriorComponent part in interiorComponents) part.Deactivate();
    }
}
