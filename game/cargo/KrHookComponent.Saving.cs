using Kr.Persistence;

namespace Kr.MachineSystem;

// What hangs on the hook is saved with the machine.
public partial class KrHookComponent
{
    public override void OnStore()
    {
        var record = new KrHookComponentPersistence { isConnected = HasConnectedCargo && ConnectedCargo };
        componentData = record;
        base.OnStore();
        if (record.isConnected) record.Take(ConnectedCargo!.GeneratePersistenceData(isInstantiated: true));
    }

    /// <summary>The load hangs again as it hung, on a rope of the same length.</summary>
    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is not KrHookComponentPersistence { isConnected: true } record || !Manager) return;
        KrCargoObject? cargo = Manager.AddFromPersistence(record.ToCargo(), Manager.CargoParent, isLoaded: false)?.obj;
        if (!cargo) return;
        cargo.ActivateRigidbody();
        SetTriggeredCargo(cargo);
        Connect(cargo);
    }
}
