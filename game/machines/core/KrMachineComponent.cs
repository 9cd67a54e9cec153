using Kr.Persistence;

namespace Kr.MachineSystem;

/// <summary>
/// A part of a machine. It never works by itself: its machine sets it up and calls it in each frame and physics step,
/// as long as the machine's states suit it.
/// </summary>
public abstract partial class KrMachineComponent : KrBehaviour
{
    public enum Axis { X = 0, Y = 1, Z = 2 }

    /// <summary>The states in which the part works. Every template must set it.</summary>
    public KrMachineState machineState;

    public KrCouplingState couplingState = KrCouplingState.Always;

    /// <summary>Parts with a lower order are set up and called first. A part must not come before the one it hangs on.</summary>
    public int componentOrder = 25;

    /// <summary>Number of the part's record in saved games, set by the template; 0 keeps nothing.</summary>
    public uint componentUID;

    /// <summary>The machine that the part belongs to, set in the first pass of the set-up.</summary>
    public KrMachine machine = null!;

    /// <summary>What the saved game knows of the part. It belongs to the part from a restore to the next save.</summary>
    public KrMachineComponentPersistence? componentData;

    /// <summary>All passes of the set-up have run.</summary>
    public bool isInitialized;

    /// <summary>The part belongs to a tool that hangs on no machine now.</summary>
    public bool isDisconnected;

    public bool IsMachineActive => machine.IsActive;

    /// <summary>The part works in the machine's present states.</summary>
    public bool IsStateActive =>
        (machineState & machine.currentMachineState) != 0 && (couplingState & machine.currentCouplingState) != 0;

    /// <summary>Second pass of the set-up: the part finds what it needs.</summary>
    public virtual void InitComponent() { }

    public virtual void UpdateComponent() { }

    public virtual void FixedUpdateComponent() { }

    public virtual void LateUpdateComponent() { }

    /// <summary>The part has just been put back to its rest pose.</summary>
    public virtual void ResetComponent(ResetObjectType setType) { }

    /// <summary>Told at every change, also when the part does not work in the new state.</summary>
    public virtual void OnMachineStateChange(KrMachineState lastState, KrMachineState newState) { }

    public virtual void OnSkillTreeChange() { }

    public virtual bool IsConnectable(Transform newParent, Vector3 connectedPos, Quaternion connectedRot) => true;

    public virtual bool CanDisconnect() => true;

    public virtual void OnComponentConnected(Transform? newParent, Vector3 connectedPos, Quaternion connectedRot) { }

    public virtual void OnComponentDisconnected() { }

    public virtual void SetToTransportPosition() { }

    /// <summary>The machine is about to leave the world.</summary>
    public virtual void OnSelfDestruct() { }

    /// <summary>The machine has just been placed.</summary>
    public virtual void OnSetMachine(SetObjectParams setParams, ResetObjectType setType) { }

    /// <summary>The machine is loaded onto a transport deck or taken off it; also told once at the set-up.</summary>
    public virtual void OnTransportModeChanged(bool enable) { }

    /// <summary>
    /// A part with more to keep puts a record of its own class into <see cref="componentData"/>, then calls this, then fills it.
    /// </summary>
    public virtual void OnStore()
    {
        componentData ??= new KrMachineComponentPersistence();
        componentData.uid = componentUID;
    }

    public virtual void OnRestore() => componentData ??= new KrMachineComponentPersistence();

    public void SetMachineState(KrMachineState lastState, KrMachineState newState) => OnMachineStateChange(lastState, newState);

    public void ConnectComponent(KrConnectableMachineComponent connector) => isDisconnected = false;

    public void DisconnectComponent(KrConnectableMachineComponent connector) => isDisconnected = true;
}
