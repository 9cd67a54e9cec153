/*
 * Tells receivers of ContextMenu which entry was chosen and on what. The constructor used decides
 * which fields are filled.
 */
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Events;

/// <summary>The chosen entry, with the machine, the piece of cargo or the location whose menu it was in.</summary>
public sealed class KrContextMenuArgs : KrEventArgs
{
    [KrEventParameter(0)] public KrUIContextMenu.ContextMenuFunction function;
    [KrEventParameter(1)] public KrMachine.MachineID machineID;
    [KrEventParameter(2)] public KrLocationType locationType = KrLocationType.Undefined;
    [KrEventParameter(3)] public KrEVOStage evoStage;
    [KrEventParameter(4)] public string cargoID = "";

    /// <summary>
    /// Leaves the cargo and location fields at their initial values.
    /// </summary>
    public KrContextMenuArgs(KrMachine.MachineID machineID, KrUIContextMenu.ContextMenuFunction function) =>
        (this.machineID, this.function) = (machineID, function);

    /// <summary>
    /// For cargo, machineID stays at its default and locationType at Undefined.
    /// </summary>
    public KrContextMenuArgs(string cargoID, KrUIContextMenu.ContextMenuFunction function) =>
        (this.cargoID, this.function) = (cargoID, function);

    /// <summary>
    /// A location is given by its type and stage together, not by a UID.
    /// </summary>
    public KrContextMenuArgs(KrLocationType locationType, KrEVOStage evoStage, KrUIContextMenu.ContextMenuFunction function) =>
        (this.locationType, this.evoStage, this.function) = (locationType, evoStage, function);
}
