using Kr.Persistence;

namespace Kr.MachineSystem;

// The machine in saved games.
public abstract partial class KrMachine
{
    /// <summary>Completes the record that the catalogue entry has begun.</summary>
    public virtual void OnStore() => throw new NotImplementedException();

    /// <summary>Runs when the machine is set up.</summary>
    public virtual void OnRestore(KrMachinePersistence? data) => throw new NotImplementedException();

    /// <summary>-1 and a warning when no part has the number.</summary>
    public int GetComponentIndexByUID(uint uid) => throw new NotImplementedException();

    public KrMachineComponent? GetComponentByUID(uint uid, bool ignoreError) => throw new NotImplementedException();
}
