/*
 * Keeps the IDs of the loaded machines behind a flag and a count; an empty loader stores the flag
 * alone.
 */
using Kr.MachineSystem;
using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The machines on a low loader.</summary>
public sealed class KrMachineTransportAreaPersistence : KrMachineComponentPersistence
{
    /// <summary>There are machines on it.</summary>
    public bool machinesFixated;
    public KrMachine.MachineID[] machineIDs = [];

    protected override void Fields(KrRecordFields fields)
    {
        // Derived from the array for writing; when reading, the next line replaces it with the
        // flag from the file.
        machinesFixated = machineIDs.Length > 0;
        fields.Of(ref machinesFixated);
        if (!machinesFixated) return;
        Array.Resize(ref machineIDs, fields.Count(machineIDs.Length));
        foreach (ref KrMachine.MachineID id in machineIDs.AsSpan()) fields.Of(ref id);
    }
}
