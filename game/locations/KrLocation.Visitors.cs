/*
 * Keeps a location's lists of machines and cargo in step with the record that each visitor holds
 * of the locations it is on. Entering and leaving change both sides first and raise the toggle
 * event last, so listeners find the new state. A repeated call for the same visitor returns early
 * and raises nothing. Entering by machine also runs discovery.
 */
using Kr.MachineSystem;

namespace Kr;

// Who comes and goes.
public partial class KrLocation
{
    public List<KrCargoManager.CargoRef> Cargos { get; private set; } = [];

    [Unused] public bool Contains(KrCargoManager.CargoRef cargo) => Cargos.Contains(cargo);

    public void EnterLocation(KrMachine.MachineData machineData)
    {
        if (!machineData.IsInstantiated || machineData.IsOnLocation(uid)) return;
        // Must come before Discover, which sets Discovered and may show the banner itself. On a
        // first visit this test is false, so the banner can't appear twice; on a later one
        // Discover returns at once and the banner comes from here.
        if (Discovered && DisplayNotification && KrAdministration.GameStarted && IsDriven(machineData)) Celebrate();
        Discover(true);
        Machines.AddIfNotContained(machineData);
        machineData.AddToLocation(uid);
        KrEvents.MachineLocationToggle.Fire(KrLocationManager.Instance, new KrMachineLocationToggleArgs(machineData, this, true));
    }

    public void ExitLocation(KrMachine.MachineData machineData)
    {
        // The record is tested first, then the list; if either lacks the other, nothing is changed
        // and no event is raised. Unlike entering, leaving doesn't ask for an instantiated
        // machine.
        if (!machineData.IsOnLocation(uid) || !Machines.Remove(machineData)) return;
        machineData.RemoveFromLocation(uid);
        KrEvents.MachineLocationToggle.Fire(KrLocationManager.Instance, new KrMachineLocationToggleArgs(machineData, this, false));
    }

    private static bool IsDriven(KrMachine.MachineData machineData) =>
        machineData.machineID == KrMachineManager.CurrentMachineID && machineData.type != KrMachineType.Stationary;

    /// <summary>Cargo finds no places: only a machine discovers them.</summary>
    public void EnterLocation(KrCargoManager.CargoRef cargo)
    {
        if (cargo.IsOnLocation(uid)) return;
        cargo.AddToLocation(uid);
        Cargos.AddIfNotContained(cargo);
        KrEvents.CargoLocationToggle.Fire(KrLocationManager.Instance, new KrCargoLocationToggleArgs(cargo, this, true));
    }

    public void ExitLocation(KrCargoManager.CargoRef cargo)
    {
        if (!cargo.IsOnLocation(uid)) return;
        cargo.RemoveFromLocation(uid);
        Cargos.Remove(cargo);
        KrEvents.CargoLocationToggle.Fire(KrLocationManager.Instance, new KrCargoLocationToggleArgs(cargo, this, false));
    }

    /// <summary>All parts of a kind of the machines here.</summary>
    public IEnumerable<T> GetAllMachineComponentsOnLocation<T>() where T : KrMachineComponent => Machines
        .Where(static data => data.IsInstantiated && data.machineInstance)
        .SelectMany(static data => data.machineInstance!.machineComponents.OfType<T>());

    [Unused]
    public T? GetMachineComponentOnLocation<T>() where T : KrMachineComponent => GetAllMachineComponentsOnLocation<T>().FirstOrDefault();
}
