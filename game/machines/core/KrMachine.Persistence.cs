using Kr.Persistence;

namespace Kr.MachineSystem;

// The machine in saved games.
public abstract partial class KrMachine
{
    /// <summary>Completes the record that the catalogue entry has begun.</summary>
    public virtual void OnStore()
    {
        KrMachinePersistence record = data.persistenceData;
        record.isActive = isActivated && !IsInAutoPilotMode;
        record.mainPosition = Place.Position;
        record.mainRotation = Place.Rotation;
        record.machineState = isActivated ? currentMachineState : lastActiveState;
        record.isInTransportMode = isInTransportMode;
        foreach (KrMachineComponent part in machineComponents)
        {
            if (part.componentUID == 0) continue;
            try { Store(part, record); }
            catch (Exception e) { Log.Error($"Error while serializing {data.machineID}({e.Message})", part); }
        }
    }

    /// <summary>A tool's part refreshes its record too, which the tool's own owner keeps.</summary>
    private static void Store(KrMachineComponent part, KrMachinePersistence record)
    {
        part.OnStore();
        if (part.componentUID >= MAX_MACHINECOMPONENT_UID) return;
        if (!record.componentsData.TryAdd(part.componentUID, part.componentData!))
            throw new ArgumentException($"Component with same UID already stored! {part.GetType().Name}({part.componentUID})");
    }

    /// <summary>Runs when the machine is set up.</summary>
    public virtual void OnRestore(KrMachinePersistence? record)
    {
        if (record is null) return;
        data.persistenceData = record;
        data.OnRestore(record);
        IsInTransportMode = record.isInTransportMode;
        // A machine saved while the player sat in it on a deck was off. It must drive again when it is unloaded.
        lastActiveState = (record.machineState & KrMachineState.Active) != 0 ? record.machineState : DefaultState;
        foreach ((uint uid, KrMachineComponentPersistence partRecord) in record.componentsData)
            if (uid != 0 && GetComponentByUID(uid, ignoreError: false) is { } part && part) part.componentData = partRecord;
        TellParts(static part =>
        {
            if (part.componentUID != 0) part.OnRestore();
        });
    }

    /// <summary>-1 and a warning when no part has the number.</summary>
    public int GetComponentIndexByUID(uint uid)
    {
        int index = Array.FindIndex(machineComponents, part => part.componentUID == uid);
        if (index < 0) Log.Warning($"No Component with UID {uid} found. Machine: {data.machineID}");
        return index;
    }

    public KrMachineComponent? GetComponentByUID(uint uid, bool ignoreError)
    {
        if (ignoreError) return GetMachineComponent(uid);
        int index = GetComponentIndexByUID(uid);
        return index < 0 ? null : machineComponents[index];
    }
}
