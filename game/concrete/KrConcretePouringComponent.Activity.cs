/*
 * Ties the outlet to what its machine does. Coupling, uncoupling and changes of the machine's
 * state all lead to EnableFxParticleSystem, which switches the particles and the regular updates.
 * Storing and restoring carry the flow and the extension over in a record.
 */
using Kr.Persistence;

namespace Kr.MachineSystem;

// What becomes of the outlet when its machine is left, driven, coupled or saved.
public partial class KrConcretePouringComponent
{
    /// <summary>The part begins or ceases to work.</summary>
    public void EnableFxParticleSystem(bool value)
    {
        if (value)
        {
            if (fxParticleSystem) fxParticleSystem.Play();
            UnregisterFromUpdate();
            return;
        }
        // With pouringWhenInactive set, a flow that runs goes on after the part has ceased to
        // work.
        if (!pouringWhenInactive)
        {
            if (IsPouring) EnablePouring(false);
            EnableEmission(false);
            if (fxParticleSystem) fxParticleSystem.Stop();
        }
        // Updates run only while the part is idle, and only for a mixer drum; the other branch
        // ends them.
        if (mixerDrum) RegisterForUpdate(KrMachineManager.Instance);
    }

    public override void OnComponentConnected(Transform? newParent, Vector3 connectedPos, Quaternion connectedRot) =>
        EnableFxParticleSystem(true);

    public override void OnComponentDisconnected() => EnableFxParticleSystem(false);

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        EnableFxParticleSystem(IsStateActive);
        TakeActionBack();
        if (newState != KrMachineState.Drive) return;
        reachedExtendedBoomState = false;
        EnableChuteParticles(IsPouring, lastExtensionState == 1);
    }

    public override void OnStore()
    {
        // The record is filled in before the base stores, and read only after the base has
        // restored.
        componentData = new KrConcretePouringPersistence
        {
            isPouring = IsPouring,
            reachedExtendedBoomState = reachedExtendedBoomState,
            extensionState = Extension.IsAlive() ? Extension.State : 0,
        };
        base.OnStore();
    }

    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is not KrConcretePouringPersistence record) return;
        reachedExtendedBoomState = record.reachedExtendedBoomState;
        // Toggling only from 0 avoids folding in an extension that is already out.
        if (visualStateExtension is { State: 0 } && record.extensionState == 1) visualStateExtension.ToggleExtension();
        // Skipped only if the flow is off both in the record and now.
        if (record.isPouring || IsPouring) EnablePouring(record.isPouring);
    }

    public override void OnSelfDestruct() => UnregisterFromUpdate();
}
