/*
 * Stores a link as two values, the connected machine's ID and then that of a coupling component,
 * in one order for reading and writing.
 */
using Kr.MachineSystem;
using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The machine that hangs on a coupling.</summary>
public sealed class KrMachineCouplingPersistence : KrMachineComponentPersistence
{
    public KrMachine.MachineID connectedMachineID;
    public uint connectedCouplingComponentID;

    protected override void Fields(KrRecordFields fields)
    {
        fields.Of(ref connectedMachineID);
        fields.Of(ref connectedCouplingComponentID);
    }
}
