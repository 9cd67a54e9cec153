using Kr.MachineSystem;

namespace Kr.Persistence;

/// <summary>The player's machines. Implemented by the machine manager.</summary>
public interface IKrFleet
{
    /// <summary>Every machine that the player has in any way, in the order of the catalogue.</summary>
    IEnumerable<(KrMachine.MachineID MachineID, KrMachineExistence Existence)> Machines => [];
}
