using System.Collections;

namespace Kr.MachineSystem;

// Tools that are attached to the machine and taken off again.
public abstract partial class KrMachine
{
    /// <summary>A cargo hangs on one of the machine's hooks. Set by the hook.</summary>
    public bool hasConnectedHookCargo;

    /// <summary>Attaches a tool's parts at the end of the frame, when nobody walks the machine's lists.</summary>
    public void ConnectComponents(IReadOnlyList<KrMachineComponent> components, Transform? newParent, Vector3 connectedPos,
        Quaternion connectedRot) =>
        StartRoutine(ConnectComponentsEndOfFrame(components, newParent, connectedPos, connectedRot));

    public IEnumerator ConnectComponentsEndOfFrame(IReadOnlyList<KrMachineComponent> components, Transform? newParent,
        Vector3 connectedPos, Quaternion connectedRot)
    {
        yield return Wait.EndOfFrame;
        machineComponents = [.. machineComponents, .. components];
        SetupComponentReferences(initial: false);
        foreach (KrMachineComponent part in components)
        {
            part.OnComponentConnected(newParent, connectedPos, connectedRot);
            part.isDisconnected = false;
            if (part.isInitialized) continue;
            part.PreInitComponet(this);
            part.InitComponent();
            part.PostInitComponent();
        }
    }

    /// <summary>Detaches them again at the end of the frame.</summary>
    public void DisconnectComponents(IReadOnlyList<KrMachineComponent> components)
    {
        if (!IsDestroyed) StartRoutine(DisconnectComponentsEndOfFrame([.. components]));
    }

    public IEnumerator DisconnectComponentsEndOfFrame(IReadOnlyList<KrMachineComponent> components)
    {
        yield return Wait.EndOfFrame;
        foreach (KrMachineComponent part in components)
        {
            part.OnComponentDisconnected();
            part.isDisconnected = true;
            part.isInitialized = false;
        }
        machineComponents = [.. machineComponents.Except(components)];
        SetupComponentReferences(initial: false);
    }
}
