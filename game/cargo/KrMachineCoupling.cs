using Kr.Persistence;

namespace Kr.MachineSystem;

/// <summary>One half of the joint between a machine and what it tows. It sits directly below the body that it belongs to.</summary>
public abstract partial class KrMachineCoupling : KrMachineComponent
{
    public enum KrCouplingType { None = 0, Tractor = 1, Dumper = 2 }

    public enum KrCouplingPosition { Front = 0, Rear = 1 }

    public enum KrCouplingPart { Active = 0, Passive = 1 }

    public KrCouplingType couplingType;

    /// <summary>The end of the machine at which it sits.</summary>
    public KrCouplingPosition couplingPosition;

    /// <summary>The body that it holds.</summary>
    public Body? correspondigRigidbody;

    /// <summary>Place on that body.</summary>
    protected internal Vector3 jointAnchorOffset;

    /// <summary>Held by the towed side while both are joined.</summary>
    protected ConfigurableJoint? jointCoupling;

    /// <summary>The other half, while both are joined.</summary>
    public KrMachineCoupling? ConnectedCoupling { get; protected set; }

    /// <summary>The other half, while it is near enough to be joined.</summary>
    public KrMachineCoupling? TriggeredCoupling { get; internal set; }

    public bool IsConnected => ConnectedCoupling;

    public bool IsTriggered => TriggeredCoupling;

    public abstract KrCouplingPart CouplingPart { get; }

    [Unused] public abstract bool CanConnectCoupling(KrMachineCoupling targetCoupling);

    public abstract bool CanDisconnectCoupling();

    public abstract void SetupConnection(KrMachineCoupling targetCoupling);

    public abstract void ClearConnection(KrMachineCoupling targetCoupling);

    /// <summary>Joins both halves. Only the towed machine's half does it.</summary>
    public abstract bool ConnectCoupling(KrMachineCoupling? targetCoupling);

    /// <summary>False when something speaks against it and the checks are not skipped.</summary>
    public abstract bool DisconnectCoupling(bool skipChecks);

    public override void InitComponent()
    {
        if (!correspondigRigidbody) Log.Error("No rigidbody defined for MachineCoupling!", Object);
        jointAnchorOffset = Transform.LocalPosition;
    }

    /// <summary>How far the coupling lies inside the machine's footprint, along its length.</summary>
    public float TriggerOverlap()
    {
        KrBounds box = machine.GetMachineTriggerBounds(combineWithCoupledMachine: false, backToTheWall: false);
        float place = machine.MainTransform!.ToLocalPoint(Transform.Position).Z - box.center.Z;
        return box.size.Z / 2 + (couplingPosition == KrCouplingPosition.Rear ? place : -place);
    }

    public override void OnStore()
    {
        var record = new KrMachineCouplingPersistence();
        componentData = record;
        base.OnStore();
        if (!ConnectedCoupling) return;
        record.connectedMachineID = ConnectedCoupling.machine.data.machineID;
        record.connectedCouplingComponentID = ConnectedCoupling.componentUID;
    }

    /// <summary>Whichever of the two machines is restored last joins them.</summary>
    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is not KrMachineCouplingPersistence { connectedMachineID: not KrMachine.MachineID.Undefined } record) return;
        KrMachine? other = KrMachineManager.Instance.GetMachine(record.connectedMachineID);
        if (!other) return;
        Log.Info($"{machine.data.machineID} found connected Machine: {record.connectedMachineID}. "
            + $"Connect to ComponentID: {record.connectedCouplingComponentID}");
        if (other.GetMachineComponent(record.connectedCouplingComponentID) is not KrMachineCoupling partner) return;
        if (CouplingPart == KrCouplingPart.Passive) ConnectCoupling(partner);
        else partner.ConnectCoupling(this);
    }
}
